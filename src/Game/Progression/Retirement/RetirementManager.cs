using System.Globalization;

namespace Quillfen;

/// <summary>
/// Beginning anew with a larger following. The more money a campaign makes, the more followers wait in the bank; a retirement takes them and leaves the
/// campaign behind. They can also be had without it, for gold.
/// </summary>
public sealed partial class RetirementManager : ManagerSingleton<RetirementManager>
{
    public const string STAT_POINTS_GAINED = StatConstants.PRE_RESOURCE + ResourceType.POINTS;
    public const string STAT_PRESTIGE_GAINED = StatConstants.PRE_RESOURCE + ResourceType.PRESTIGE;
    public const float UPDATE_INTERVAL = 1;
    public const string PLAYER_FIRST_RETIREMENT = "playerFirstRetirement";

    const string MAX_RETIREMENT_LEVEL = "maxRetirementLevel";

    /// <summary>Raised when the followers came without a retirement.</summary>
    public readonly Callbacks bankedPrestigeAppliedCallbacks = new();

    /// <summary>Raised when the player has bought them.</summary>
    public readonly Callbacks OnRetireByClaim = new();

    // Worked out anew only when the following changes.
    BigInteger m_cachedPrestigeCount = 0;
    BigInteger m_cachedPrestigePlusOne = 1;
    BigInteger m_cachedPrestigePlusOneSq = 1;
    readonly Interval m_updates = new(UPDATE_INTERVAL);

    public static class Events
    {
        /// <summary>The campaign of the mode that is played is about to end. What listeners change is saved with the retirement.</summary>
        public static readonly Callbacks OnRetire = new();

        public static void Retire() => OnRetire.Raise();
    }

    public RetirementConfig? config { get; private set; }

    /// <summary>From the call until the next campaign is saved.</summary>
    public bool retiring { get; private set; }

    /// <summary>The followers that a retirement now would bring.</summary>
    public BigInteger prestigeInBank { get; private set; } = 0;

    public override Steps PreInitialize()
    {
        config = ConfigManager.instance.GetConfig<RetirementConfig>("config", "retirement");
        yield return Wait.Frame;
    }

    protected override void SetUp() => ComputeBankedPrestige();

    protected override string alreadyInitialized => "RetirementManager is alread initialized.";

    /// <summary>
    /// The n-th follower costs n times the gain rate. Those that the money of this campaign pays for, counted on from the following that the player has, and
    /// without those that came in it already.
    /// </summary>
    public void ComputeBankedPrestige()
    {
        var users = UserManager.instance;
        var prestige = ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE);
        if (prestige != m_cachedPrestigeCount)
        {
            m_cachedPrestigePlusOne = 2 * prestige + 1;
            m_cachedPrestigePlusOneSq = m_cachedPrestigePlusOne * m_cachedPrestigePlusOne;
            m_cachedPrestigeCount = prestige;
        }
        var (earned, rate) = (users.GetSavedStatGameValue(STAT_POINTS_GAINED, GameMode.None), GetPrestigeGainRate());
        var paid = earned == 0 || rate == 0 ? 0 : 8 * earned / rate;
        var followers = (MathBigInteger.Sqrt(m_cachedPrestigePlusOneSq + paid) - m_cachedPrestigePlusOne) / 2
            - users.GetSavedStatGameValue(STAT_PRESTIGE_GAINED, GameMode.None);
        prestigeInBank = followers < 0 ? 0 : followers;
    }

    public BigInteger GetPrestigeInBank() => prestigeInBank;

    /// <summary>The money that the first follower costs.</summary>
    public BigInteger GetPrestigeGainRate() =>
        config?.postAscensionPrestigeGainRate is { } rate && rate > 0 && AscensionManager.instance.IsPostAscension() ? rate : config?.prestigeGainRate ?? 0;

    public BigInteger GetPrestigeRedDotMinium() =>
        config?.postAscensionPrestigeRedDotMinimum is { } minimum && AscensionManager.instance.IsPostAscension() ? minimum : config?.prestigeRedDotMinimum ?? 0;

    public BigInteger GetPrestigeRedDotMultiplier() => config?.prestigeRedDotMultiplier ?? 0;

    /// <summary>The money still missing to the very first follower; negative once there is one.</summary>
    public BigInteger GetProgressToFirstPrestige() => GetPrestigeGainRate() - UserManager.instance.GetSavedStatGameValue(STAT_POINTS_GAINED, GameMode.None);

    /// <summary>A retirement now would be worth it.</summary>
    public bool ShowRetireRedDot() => config != null && prestigeInBank >= GetWorthwhilePrestige();

    /// <summary>So many followers make a retirement worth it.</summary>
    public BigInteger GetWorthwhilePrestige()
    {
        var prestige = ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE);
        return prestige == 0 ? GetPrestigeRedDotMinium() : prestige * GetPrestigeRedDotMultiplier();
    }

    /// <summary>By how many percent those in the bank raise what the player earns with the followers of today. Much is rounded, to be read as "x7".</summary>
    public BigInteger GetBankBonus()
    {
        var bonus = GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT);
        var before = GameManager.GetDefaultGameStatDenominator() + bonus * ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE);
        var percent = 100 * bonus * prestigeInBank / before;
        return percent < 100 ? percent : (percent + 5) / 10 * 10;
    }

    /// <summary>
    /// Seconds until as many followers wait again, if those in the bank came now and the campaign went on, without short boosts. It has to make more money
    /// for that than a new one.
    /// </summary>
    public BigInteger GetWaitAfterClaim()
    {
        var users = UserManager.instance;
        var before = ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE);
        var after = before + prestigeInBank;
        var next = users.GetSavedStatGameValue(STAT_PRESTIGE_GAINED, GameMode.None) + 2 * prestigeInBank;
        var missing = next * (2 * after + 1 + next) * GetPrestigeGainRate() / 2 - users.GetSavedStatGameValue(STAT_POINTS_GAINED, GameMode.None);
        var one = GameManager.GetDefaultGameStatDenominator();
        var bonus = GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT);
        var income = IdleManager.instance.GetLastingIncome() * (one + bonus * after) / (one + bonus * before) / 3600;
        return missing / (income > 0 ? income : 1);
    }

    /// <summary>Gives the followers in the bank without a retirement, and answers whether there were any.</summary>
    public bool ApplyBankedPrestige()
    {
        ComputeBankedPrestige();
        var came = prestigeInBank > 0 && TakeBankedPrestige();
        AchievementManager.instance.NotifyPrestigeCurrencyUpdated(ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE));
        EndorsementManager.instance.OnPrestigeCurrencyChanged();
        bankedPrestigeAppliedCallbacks.Raise();
        return came;
    }

    /// <summary>Ends the campaign and begins the next one. False while something else is under way that must end before.</summary>
    public bool Retire()
    {
        if (retiring)
        {
            Log.Warning("Retirement already in progress");
            return false;
        }
        ComputeBankedPrestige(); // It is up to a second old, and what a second ago was another game's is gone.
        StartStep(NextCampaign.Lead(nameof(Retire), isUnderWay => retiring = isUnderWay, TellWhatComesAlong, LeaveCampaign, Celebrate));
        if (retiring && AdManager.instance.IsElegibleForInterstitial())
            AdManager.instance.PlayInterstitialAd("Retire");
        return retiring;
    }

    /// <summary>Remembers the highest office that the player has retired from.</summary>
    public void SaveMaxRetirementLevel()
    {
        if (GameManager.instance.gameMode == GameMode.UserEvent)
            return;
        var level = CandidateManager.instance.GetCandidateLevel();
        if (level >= UserManager.instance.GetCounter(MAX_RETIREMENT_LEVEL, GameMode.Default))
            UserManager.instance.SetCounter(MAX_RETIREMENT_LEVEL, level, GameMode.Default);
    }

    protected override void Update()
    {
        if (initialized && GameManager.IsReady() && m_updates.IsOver())
            ComputeBankedPrestige();
    }

    void TellWhatComesAlong()
    {
        ComputeBankedPrestige(); // What the last second has brought comes along.
        Report();
        CampaignNews.TellOfRetirement(prestigeInBank, EndorsementManager.instance.potentialPoints);
    }

    static Steps Celebrate()
    {
        AchievementManager.instance.NotifyPrestigeCurrencyUpdated(ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE));
        AchievementManager.instance.NotifyOnRetire();
        EventBus.instance.DispatchEvent("PostRetire");
        yield break;
    }

    void Report()
    {
        AnalyticsHelper.TrackEvent(new PlayPrestigeAnalyticsEvent
        {
            type = "prestige",
            prestigeCurrencyChange = prestigeInBank > int.MaxValue ? int.MaxValue : BigInteger.ToInt32(prestigeInBank),
        });
        if (LocalStorage.Get(PLAYER_FIRST_RETIREMENT, true))
        {
            AnalyticsHelper.TrackCPEEvent("ADJUST_PLAYER_PRESTIGE");
            LocalStorage.Set(PLAYER_FIRST_RETIREMENT, false);
        }
        PlayFabManager.instance.WritePlayerEvent("player_retired_game", new()
        {
            ["gameMode"] = GameManager.instance.GetGameModeCommonProps(),
            ["candidateLevel"] = CandidateManager.instance.GetCandidateLevel().ToString(CultureInfo.InvariantCulture),
            ["prestigeInBank"] = prestigeInBank.ToString(),
        }, default);
    }

    /// <summary>All that a retirement changes.</summary>
    void LeaveCampaign(UserModel user)
    {
        NextCampaign.CountLastElection();
        Events.Retire();
        EndorsementManager.instance.OnRetire();
        UserManager.instance.ModifySavedStat(StatConstants.STAT_RETIRE, 1, GameMode.None);
        TakeBankedPrestige();
        if (user.resources?.ContainsKey(ResourceType.POINTS) == true)
            user.resources[ResourceType.POINTS] = 0;
        NextCampaign.GiveStartingResources(user, trouble => Log.Error("RetireInternal: " + trouble));
        user.upgrades = (user.upgrades ?? []).Where(upgrade => UpgradeManager.instance.IsPermanent(upgrade.Key)).ToDictionary();
        SaveMaxRetirementLevel();
        var enchantments = EnchantmentManager.instance;
        if (enchantments.IsEnabled() && enchantments.equipedItem != null && enchantments.OnRetire is { } takeOff)
            Guard(nameof(enchantments.OnRetire), takeOff);
        NextCampaign.ClearCampaign(user);
    }

    bool TakeBankedPrestige()
    {
        var came = ResourceManager.instance.ModifyResource(ResourceType.PRESTIGE, prestigeInBank);
        prestigeInBank = 0;
        return came;
    }
}
