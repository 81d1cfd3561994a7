/*
 * Maps each prerequisite type to a test of the player's state and, for many, to the words of its
 * description. Prerequisite finds the kind in All, lets Terms check the needed keys and only then
 * calls isMet; words and variant are called without that check. Logical connectors go back through
 * PrerequisiteHelper for their children, so conditions can be nested. Stat also serves
 * ObjectiveKind, which passes the objective's own game mode where the table here passes
 * GameMode.None.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>
/// One kind of prerequisite: the keys it needs, its test, and the words of its description; a variant is appended to the description's text key.
/// The table holds them all, by the name that content uses.
/// </summary>
sealed record PrerequisiteKind(
    string needed,
    Func<Terms, bool> isMet,
    Func<Terms, Dictionary<string, string>>? words = null,
    Func<Terms, string>? variant = null)
{
    /// <summary>
    /// Relational signs bind tighter than ==, so "a &gt;= b == t.expected" compares first and then
    /// matches the outcome with the wanted one: a counter of 3 against 5 gives false, which meets
    /// an expected false. Start and end both include their own second. A null on the left, as for a
    /// trophy without an entry, makes the test false whatever is wanted. Empty words mark a
    /// description that takes no values; where words is null, Describe logs a warning.
    /// </summary>
    public static readonly Dictionary<string, PrerequisiteKind> All = new()
    {
        // The time, the platform and the profile
        [PrerequisiteType.START] = new("date", t => now >= t.date, t => []),
        [PrerequisiteType.END] = new("date", t => t.date >= now, t => []),
        [PrerequisiteType.DAY_OF_THE_WEEK] = new("int bool", t => (int)TimeHelper.GetServerDateTime().DayOfWeek == t.number == t.expected),
        [PrerequisiteType.DISABLED] = new("bool", t => !t.expected, t => []),
        [PrerequisiteType.PLATFORM] = new("list", t => t.list?.Contains(SystemInfoHelper.platform) == true, t => []),
        [PrerequisiteType.REQUIRES_DLC] = new("bool", t => DownloadManager.instance.AllBundlesLoaded == t.expected),
        [PrerequisiteType.GAME_MODE] = new("string", t => IsGameMode(t.text)),
        [PrerequisiteType.COUNTER] = new("string int bool", t => user.GetCounter(t.text, t.gameMode) >= t.number == t.expected),
        [PrerequisiteType.FLAG] = new("string bool", t => user.GetFlag(t.text, t.gameMode) == t.expected, t => []),
        [PrerequisiteType.TAG] = new("string tagValue", t => user.GetTag(t.text, null, t.gameMode) == t.tagValue),
        [PrerequisiteType.TIMER] = new("string int bool", t => HasRunOut(user.GetTimer(t.text, 0, t.gameMode), t.number) == t.expected, t => []),
        [PrerequisiteType.STAT_VALUE] = new("bigInt statType statName", t => ComparisonUtil.Compare(Stat(t, GameMode.None), t.amount, t.comparison), t => []),

        // The campaign
        [PrerequisiteType.HAS_UPGRADE] = new("string", t => UpgradeManager.instance.HasCompletedUpgrade(t.text),
            t => new() { ["upgrade"] = Text("upgrade_title_" + t.text) }),
        [PrerequisiteType.BOUGHT_ALL_UPGRADES] = new("bool", t => UpgradeManager.instance.BoughtAllUpgrades() == t.expected),
        [PrerequisiteType.HAS_ALIGNMENT] = new("string",
            t => t.text == AlignmentUtil.ANY_ALIGNMENT ? CandidateManager.instance.HasAnyAlignment() : CandidateManager.instance.HasAlignment(t.text),
            t => new() { ["alignment"] = AlignmentUtil.GetLocalizedAlignmentName(t.text) }),
        [PrerequisiteType.CANDIDATE_LEVEL] = new("int", t => CandidateManager.instance.GetCandidateLevel() >= t.number, t => new()
        {
            ["seatName"] = CandidateManager.instance.GetSeatNameLocalized(t.number),
            ["seatNumber"] = t.number.ToString(CultureInfo.InvariantCulture),
        }),
        [PrerequisiteType.CANDIDATE_GENDER] = new("string", t => CandidateManager.instance.GetGender() == t.text,
            t => new() { ["gender"] = Text("gender_name_" + t.text) }),
        [PrerequisiteType.UNLOCK_INVESTMENT] = new("investment", t => InvestmentManager.instance.IsInvestmentUnlocked(t.investment),
            t => new() { ["investment"] = InvestmentManager.instance.GetLocalizedName(t.investment) }),
        [PrerequisiteType.INVESTMENT_AMOUNT] = new("investment int", t => InvestmentManager.instance.GetInvestmentAmount(t.investment) >= t.number,
            t => new() { ["investment"] = InvestmentManager.instance.GetLocalizedName(t.investment), ["amount"] = Grouped(t.number) }),
        [PrerequisiteType.ALIGNMENT_INVESTMENT_AMOUNT] = new("string int", t => CountInvestments(t.text) >= t.number,
            t => t.text == AlignmentUtil.ALL_ALIGNMENTS
                ? new() { ["amount"] = Grouped(t.number) }
                : new() { ["alignment"] = AlignmentUtil.GetLocalizedAlignmentName(t.text), ["amount"] = Grouped(t.number) },
            t => t.text == AlignmentUtil.ALL_ALIGNMENTS ? "_all" : ""),
        [PrerequisiteType.INVESTMENT_SPEED_BOOST_UNLOCKED] = new("bool", t => InvestmentSpeedBoostManager.instance.IsEnabledAndUnlocked() == t.expected),
        [PrerequisiteType.STAFFER_AMOUNT] = new("bigInt",
            t => GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_STAFFERS) >= t.amount, Amount),
        [PrerequisiteType.ENDORSEMENT_AMOUNT] = new("string int", t => EndorsementManager.instance.GetEndorsementAmount(t.text) >= t.number,
            t => new() { ["endorsement"] = Text("endorsement_name_" + t.text), ["amount"] = Grouped(t.number) },
            t => t.number == 1 ? "_singular" : "_plural"),

        // What the player has gathered and reached
        [PrerequisiteType.ITEM_COUNT] = new("string int",
            t => t.text != "" && t.number >= 0 && ComparisonUtil.Compare(ItemManager.instance.GetItemCount(t.text), t.number, t.comparison),
            t => new() { ["item"] = LocalizationManager.instance.GetItemName(t.text), ["count"] = Grouped(t.number) }),
        [PrerequisiteType.PRESTIGE_AMOUNT] = new("bigInt", t => ResourceManager.instance.HasResourceAmount(ResourceType.PRESTIGE, t.amount), Amount),
        [PrerequisiteType.ASCENSION_LEVEL] = new("int",
            t => ComparisonUtil.Compare(AscensionManager.instance.GetAscensionLevel(t.gameMode), t.number, t.comparison),
            t => new() { ["count"] = Grouped(t.number) }),
        [PrerequisiteType.TROPHY_AMOUNT] = new("int string", t => TrophyManager.instance.GetCurrentTrophyCount(t.text) >= t.number,
            t => new() { ["amount"] = Grouped(t.number) }),
        [PrerequisiteType.TROPHY_CLAIMED] = new("string int", t => TrophyManager.instance.GetTrophyEntry(t.text)?.GetClaimedTier() >= t.number),

        // The shop, the boxes and the live events
        [PrerequisiteType.IAP_BUNDLE_ACTIVE] = new("string bool", t => t.text != "" && IsBundleActive(t.text) == t.expected),
        [PrerequisiteType.REAL_MONEY_VALUE_OF_PURCHASES] = new("int", t => ComparisonUtil.Compare(IAPManager.instance.realMoneyValue, t.number, t.comparison)),
        [PrerequisiteType.GAME_SALE_ACTIVE] = new("string bool", t => t.text != "" && GameSalesManager.instance.IsSaleActive(t.text) == t.expected),
        [PrerequisiteType.PULL_AMOUNT] = new("int string", t => ComparisonUtil.Compare(CountPulls(t.text), t.number, t.comparison)),
        [PrerequisiteType.EVENT_TYPE] = new("string", t => IsEventType(t.text)),
        [PrerequisiteType.EVENT_ELIGIBLE_TEMPLATE_NAME] = new("string bool", IsEventTemplate),
        [PrerequisiteType.ELEGIBLE_EVENT_MAIN_GACHA_COMPLETE] = new("bool",
            t => GachaBoxManager.instance.TryGetElegibleEventMainGachaBox(out var box) && box?.completed == t.expected),
        [PrerequisiteType.ANNOUNCEMENT_LAST_EXECUTION] = new("string int",
            t => AllowsAnnouncement(t.text, shown => now - shown.lastExecution >= t.number)),
        [PrerequisiteType.ANNOUNCEMENT_EXECUTION_AMOUNT] = new("string int",
            t => AllowsAnnouncement(t.text, shown => ComparisonUtil.Compare(shown.executionAmount, t.number, t.comparison))),

        // Several in one
        [PrerequisiteType.LOGICAL_CONNECTOR] = new("", IsConnectionMet),
    };

    /// <summary>
    /// Whole seconds, on the same scale as the content's dates. It is a property because the table
    /// is built once, but each test must see the time at which it runs.
    /// </summary>
    static int now => TimeManager.instance.serverTime;
    static UserManager user => UserManager.instance;

    /// <summary>A gameplay stat or one of the counters of a saved one; zero for what nobody counted yet.</summary>
    public static BigInteger Stat(Terms t, GameMode gameMode) => t.statType == StatConstants.TYPE_GAMEPLAY
        ? GameplayStatManager.instance.GetGameplayStatValue(t.statName)
        : user.GetSavedStatValue(t.statType, t.statName, gameMode);

    /// <summary>
    /// A start of 1000 with 60 seconds has run out from 1060 on. A start of zero or less never
    /// counts as run out, so a timer prerequisite that expects false is met by it. The cast to long
    /// keeps a late start plus a long duration from overflowing an int.
    /// </summary>
    static bool HasRunOut(int startedAt, int seconds) => startedAt > 0 && now >= (long)startedAt + seconds;

    static bool IsGameMode(string name)
    {
        // TryParse minds upper and lower case, so a name in the wrong case ends in the error
        // below; a number written as text parses as well.
        if (Enum.TryParse<GameMode>(name, out var mode))
            return mode == GameManager.instance.gameMode;
        Log.Error($"Caught exception in CheckGameMode: there is no game mode \"{name}\"");
        return false;
    }

    /// <summary>
    /// Takes only what the manager returns for this one alignment; neutral investments are not
    /// added, as they are for the smallest amount in ObjectiveKind. Without investments the sum is
    /// 0, and Sum throws if it overflows an int.
    /// </summary>
    static int CountInvestments(string alignment) => alignment == AlignmentUtil.ALL_ALIGNMENTS
        ? InvestmentManager.instance.GetAllInvestmentsAmount()
        : InvestmentManager.instance.GetInvestmentConfigsByAlignment([alignment])
            .Sum(investment => InvestmentManager.instance.GetInvestmentAmount(investment.name));

    /// <summary>
    /// A name without a config counts as not active, so a prerequisite that expects false is met by
    /// it. The table turns an empty name away before it gets here.
    /// </summary>
    static bool IsBundleActive(string name) => IAPManager.instance.GetBundleConfig(name) is { } bundle && IAPManager.instance.IsBundleActive(bundle);

    // Read from the profile itself, as the boxes' manager would make a record where there is none.
    static int CountPulls(string boxName) => user.GetUser(GameMode.None)?.gachaBoxes?.GetValueOrDefault(boxName) is { } box
        ? box.pulledItemsRewardCount + box.pulledResourcesRewardCount
        : 0;

    /// <summary>An event is named after the one feature that it adds to the boxes.</summary>
    static bool IsEventType(string type)
    {
        // Without a current template, or without a config for it, no type matches.
        if (UserEventManager.instance.GetCurrentTemplateName() is not { } name || UserEventManager.instance.GetTemplateConfig(name) is not { } template)
            return false;
        // A template can have both, and then it matches "enchantment" as well as "politician".
        var (enchants, hasPoliticians) = (!string.IsNullOrEmpty(template.enchantment), !string.IsNullOrEmpty(template.politicians));
        // Only boxes without either feature make a "gacha" event: boxes with an enchantment count
        // as "enchantment" alone. An unknown type gives false without a log entry.
        return type switch
        {
            "enchantment" => enchants,
            "politician" => hasPoliticians,
            "gacha" => !string.IsNullOrEmpty(template.gachaBoxes) && !enchants && !hasPoliticians,
            _ => false,
        };
    }

    static bool IsEventTemplate(Terms t)
    {
        // The activated template goes first; the eligible one is asked for only when there is
        // none. With neither, null equals no name, so the test is met if t.expected is false. An
        // empty name never gets that far and is unmet whatever is expected.
        if (t.text != "")
            return (UserEventManager.instance.GetActivatedTemplateName() ?? UserEventManager.instance.GetEligibleTemplateName(false)) == t.text == t.expected;
        Log.Info("Unable to check current event name prereq. Null or empty string parameter");
        return false;
    }

    /// <summary>What was never shown may be shown.</summary>
    static bool AllowsAnnouncement(string name, Func<AnnouncementModel, bool> allows)
    {
        // Turned away first, as an empty name without a record would otherwise pass as an
        // announcement never shown.
        if (name == "")
            return false;
        // The callback runs only with a record, so it need not handle null. Without a record the
        // result is true, whatever comparison the content asks for; if the announcements cannot be
        // had at all, it is false.
        if (user.TryGetImportantAnnouncements(out var announcements))
            return announcements.GetValueOrDefault(name) is not { } shown || allows(shown);
        Log.Info("Unable to check announcement prereq. Fail trying to get announcement model");
        return false;
    }

    static bool IsConnectionMet(Terms t)
    {
        var connector = t.Word("operator");
        // An empty list has to stop here, as CheckPrerequisites would pass it under "and".
        if (t.Children("prerequisites") is not { Count: > 0 } children)
            return false;
        switch (connector)
        {
            case OperatorType.AND:
                // Stops at the first child that fails. A null child is skipped here, while under
                // "or" it counts as unmet.
                return PrerequisiteHelper.CheckPrerequisites(children);
            case OperatorType.OR:
                return children.Exists(PrerequisiteHelper.CheckPrerequisite);
            // An unknown operator leaves the condition unmet, so what depends on it stays closed.
            default:
                Log.Error("Unhandled logic operator type");
                return false;
        }
    }

    /// <summary>
    /// Shared by the staffer and prestige kinds. The text follows the player's notation: 2500000 is
    /// cut to 2.500, its zeros are trimmed, and M or e6 is added.
    /// </summary>
    static Dictionary<string, string> Amount(Terms t) => new() { ["amount"] = BigIntegerUtil.Abbreviate(t.amount) };

    static string Text(string key) => LocalizationManager.instance.GetText(key);

    /// <summary>With commas; 0 is left out.</summary>
    static string Grouped(int number) => number.ToString("#,###,###", CultureInfo.InvariantCulture);
}
