/*
 * Builds one flat dictionary of facts about the player from many managers and keeps a JSON copy of
 * it in LocalStorage under a single key. GetCommonProps is the way in: when GameManager is ready,
 * Describe gathers fresh values, which are saved at once; otherwise the saved copy is read back.
 * Describe starts the dictionary and hands it on to the helpers for the event, the bank, the
 * boards and the politician, which add their keys in place. The quality of the device is set last,
 * on fresh and saved values alike.
 */
using System.Text.Json;

namespace Quillfen;

/// <summary>
/// What every event of analytics tells of the player besides its own values. While the game starts or restarts nobody could say it anew, so the last one
/// stands in; this device keeps it.
/// </summary>
public static class MarravistaCommonPropsHelper
{
    const string COMMON_PROPS = "commonProps";
    const string DEVICE_QUALITY = "device_quality";

    /// <summary>
    /// The order counts: the index plus one becomes the tier number in the key, so the first entry
    /// goes out as ascension_currency_t1_balance.
    /// </summary>
    static readonly string[] s_ascensionResources =
        [ResourceType.ASCENSION_TIER_1, ResourceType.ASCENSION_TIER_2, ResourceType.ASCENSION_TIER_3, ResourceType.ASCENSION_TIER_4];

    static ResourceManager resources => ResourceManager.instance;

    public static Parameters GetCommonProps()
    {
        Parameters? props;
        // Describe reaches into many managers, so it runs only once the game is ready. Its result
        // is saved before the quality is added, which is asked for at each call anyway.
        if (GameManager.IsReady())
            SetCommonPropsInPlayerPrefs(props = Describe());
        else
            props = GetCommonPropsFromPlayerPrefs();
        // Without a readable copy the answer holds nothing but the quality of the device; it is
        // never null.
        props ??= [];
        props[DEVICE_QUALITY] = (int)QualitySettingsHelper.GetCurrentDeviceQuality();
        return props;
    }

    public static void SetCommonPropsInPlayerPrefs(Parameters props) => LocalStorage.Set(COMMON_PROPS, JsonUtil.Serialize(props));

    /// <summary>Null without any, or if they can't be read.</summary>
    public static Parameters? GetCommonPropsFromPlayerPrefs()
    {
        if (LocalStorage.Get(COMMON_PROPS, "") is not { Length: > 0 } text)
            return null;
        // Broken JSON is logged and counts as no copy, so GetCommonProps goes on with an empty
        // dictionary.
        try
        {
            return JsonUtil.DeserializeDictionary(text);
        }
        catch (JsonException e)
        {
            Log.Exception(e, COMMON_PROPS);
            return null;
        }
    }

    /// <summary>
    /// While the game isn't ready this writes the old copy back with the present quality. When it
    /// is, the values that GetCommonProps has just saved are saved again, now with the quality in
    /// them.
    /// </summary>
    public static void RefreshCommonPropsInPlayerPrefs() => SetCommonPropsInPlayerPrefs(GetCommonProps());

    static Parameters Describe()
    {
        var (users, candidates, endorsements) = (UserManager.instance, CandidateManager.instance, EndorsementManager.instance);
        var props = new Parameters
        {
            ["game_mode"] = GameManager.instance.GetGameModeCommonProps(),
            ["playfab_id"] = PlayFabManager.instance.playFabId,
            ["hard_currency_balance"] = AmountOf(ResourceType.PREMIUM),
            ["soft_currency_2_balance"] = AmountOf(ResourceType.PRESTIGE),
            ["soft_currency_3_balance"] = endorsements.GetAvailablePoints(),
            ["soft_currency_3_spent"] = endorsements.spentPoints,
            ["soft_currency_3_earned"] = endorsements.totalPoints,
            ["num_endorsement"] = endorsements.GetAllEndorsementAmounts(),
            ["candidate_alignment"] = candidates.GetAlignment(),
            ["candidate_gender"] = candidates.GetGender(),
            ["candidate_level"] = candidates.GetCandidateLevel(),
            ["candidate_level_regular"] = candidates.GetAlltimeMaxCandidateLevel(GameMode.Default),
            ["candidate_level_curasc"] = candidates.GetLifetimeMaxCandidateLevel(GameMode.Default),
            ["ab_test_active"] = ExperimentManager.instance.GetActiveExperimentsTag(),
            ["ab_test"] = users.GetTag("AB_TRACKING_DATA", "", GameMode.None),
            ["num_prestige"] = Whole(users.GetSavedStatAllValue(StatConstants.STAT_RETIRE, GameMode.None)),
            ["num_prestige_curasc"] = Whole(users.GetSavedStatLifeValue(StatConstants.STAT_RETIRE, GameMode.None)),
            ["ascension_level"] = Whole(users.GetSavedStatAllValue(StatConstants.STAT_ASCEND, GameMode.Default)),
            ["event_badges_earned"] = ItemManager.instance.eventBadgesCount,
            ["epic_points_earned"] = AmountOf(ResourceType.EPIC),
            ["epic_badges_earned"] = ItemManager.instance.GetItems(GameMode.Default)?.GetValueOrDefault("EpicBadge") ?? 0,
            ["hard_currency_earned"] = Whole(resources.GetResourceAllTimeEarned(ResourceType.PREMIUM)),
            ["hard_currency_spent"] = Whole(resources.GetResourceAllTimeSpent(ResourceType.PREMIUM)),
        };
        DescribeEvent(props);
        var hasAscended = AscensionManager.instance.GetAscensionLevel(GameMode.Default) >= 1;
        // Before the first ascension the keys are still there, but with null, so that it can be
        // told apart from a balance of 0.
        for (var tier = 0; tier < s_ascensionResources.Length; tier++)
            props[$"ascension_currency_t{tier + 1}_balance"] = hasAscended ? AmountOf(s_ascensionResources[tier]) : null;
        DescribeBank(props);
        DescribeBoards(props);
        DescribePolitician(props);
        return props;
    }

    static void DescribeEvent(Parameters props)
    {
        props["candidate_level_event"] = UserEventManager.instance.HasEligibleEvent() ? CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.UserEvent) : null;
        var isEvent = GameManager.instance.gameMode == GameMode.UserEvent;
        foreach (var resource in new[] { ResourceType.EVENT, ResourceType.EVENT_UNCOMMON, ResourceType.EVENT_RARE })
        {
            // The key is the stem of three names: EVENT_UNCOMMON gives event_currency_2, and so
            // event_currency_2_balance, _spent and _earned. Outside the event mode all three are
            // null.
            var key = AnalyticsHelper.GetStatKeyForResourceType(resource);
            props[key + "_balance"] = isEvent ? AmountOf(resource) : null;
            props[key + "_spent"] = isEvent ? Whole(resources.GetResourceAllTimeSpent(resource)) : null;
            props[key + "_earned"] = isEvent ? Whole(resources.GetResourceAllTimeEarned(resource)) : null;
        }
    }

    static void DescribeBank(Parameters props)
    {
        var bank = BankManager.instance;
        // With the bank switched off the key is left out; with it on but no active account, the
        // key is there with null.
        if (bank.IsEnabled())
        {
            props["banked_premium_bank_balance"] = bank.GetBankAccountConfig("banked_premium") is { } account && account.IsActive()
                ? Whole(bank.GetBankAccountAmount(account))
                : null;
        }
    }

    static void DescribeBoards(Parameters props)
    {
        var (progression, ascension) = (ProgressionLeaderboardManager.instance, AscensionLeaderboardManager.instance);
        // One is added, so Position 0 is told as place 1. Without an entry the null carries
        // through the addition, and the tier below becomes null, too.
        var place = progression.initialized ? progression.GetLoggedInUserLeaderboardEntry()?.Position + 1 : null;
        props["progression_leaderboard_position"] = place;
        props["progression_leaderboard_tier"] = place is { } position ? progression.GetTierIndexFromPosition(position) : null;
        props["ascension_leaderboard_position"] = ascension.initialized ? ascension.GetLoggedInUserLeaderboardEntry()?.Position + 1 : null;
    }

    static void DescribePolitician(Parameters props)
    {
        // Without a chosen politician these keys are left out rather than set to null.
        if (!PoliticianManager.instance.IsSystemActive() || PoliticianManager.instance.GetSelectedPolitician() is not { } politician)
            return;
        props["candidate_name"] = politician.ItemConfig.name;
        props["candidate_rarity"] = politician.ItemConfig.rarity;
        props["candidate_rank"] = politician.GetLevel();
        props["candidate_rank_max"] = politician.GetMaxLevel();
    }

    /// <summary>
    /// Whole caps the amount: a balance of 3,000,000,000 is told as 2,147,483,647.
    /// </summary>
    static int AmountOf(string resource) => Whole(resources.GetResourceAmount(resource));

    /// <summary>The tables have no room for more.</summary>
    static int Whole(BigInteger amount) => amount > int.MaxValue ? int.MaxValue : BigInteger.ToInt32(amount);
}
