namespace Quillfen;

/// <summary>What the player's profile keeps of the sponsors' bonuses. Each mode has its own; only forced films are counted over all of them.</summary>
public sealed partial class AdManager
{
    public const string BONUS_PERIOD_START_TIME_KEY = "BonusPeriodStartTime";
    public const string STACKABLE_ADS_PERIOD_COUNT_KEY = "StackableAdsPeriodCount";
    public const string LAST_INCENTIVIZED_ENGAGEMENT_TIMESTAMP = "LastIncentivizedEngagementTimestamp";
    public const string AD_HOC_ACTIVE_BONUS_KEY = "AdHocActiveBonus";
    public const string AD_HOC_BONUS_START_TIME_KEY = "AdHocBonusStartTime";
    public const string AD_HOC_SUPER_LOBBY_BONUS_TARGET_KEY = "AdHocSuperLobbyBonusTarget";
    public const string AD_HOC_LAST_PRESENTED_TIMESTAMP = "AdHocLastPresentedTimestamp";
    public const string FORCED_AD_START_TIME_KEY = "LastForcedAdTimestamp";

    static UserManager users => UserManager.instance;

    static int now => TimeManager.instance.serverTime;

    /// <summary>0 when there never was one.</summary>
    public int GetLastBonusPeriodStartTime() => users.GetTimer(BONUS_PERIOD_START_TIME_KEY, 0, GameMode.None);

    public void SetLastBonusPeriodStartTime(int time) => users.SetTimer(BONUS_PERIOD_START_TIME_KEY, time, GameMode.None);

    /// <summary>Films that the running bonus has grown by.</summary>
    public int GetStackedAdsCount() => users.GetCounter(STACKABLE_ADS_PERIOD_COUNT_KEY, GameMode.None);

    public void SetStackedAdsCount(int count) => users.SetCounter(STACKABLE_ADS_PERIOD_COUNT_KEY, count, GameMode.None);

    public int GetLastIncentivizedEngagementTimestamp() => users.GetTimer(LAST_INCENTIVIZED_ENGAGEMENT_TIMESTAMP, 0, GameMode.None);

    public void SetLastIncentivizedEngagementTimestamp(int time) => users.SetTimer(LAST_INCENTIVIZED_ENGAGEMENT_TIMESTAMP, time, GameMode.None);

    /// <summary>Name of the special offer in force, or "".</summary>
    public string GetActiveAdHocBonus() => users.GetTag(AD_HOC_ACTIVE_BONUS_KEY, "", GameMode.None) ?? "";

    public void SetActiveAdHocBonus(string name) => users.SetTag(AD_HOC_ACTIVE_BONUS_KEY, name, GameMode.None);

    public int GetLastAdHocBonusPeriodStartTime() => users.GetTimer(AD_HOC_BONUS_START_TIME_KEY, 0, GameMode.None);

    public void SetLastAdHocBonusPeriodStartTime(int time) => users.SetTimer(AD_HOC_BONUS_START_TIME_KEY, time, GameMode.None);

    /// <summary>The lobby that the special offer helps, or "".</summary>
    public string GetAdHocSuperLobbyBonusTarget() => users.GetTag(AD_HOC_SUPER_LOBBY_BONUS_TARGET_KEY, "", GameMode.None) ?? "";

    public void SetAdHocSuperLobbyBonusTarget(string investmentName) => users.SetTag(AD_HOC_SUPER_LOBBY_BONUS_TARGET_KEY, investmentName, GameMode.None);

    /// <summary>When the button of the special offers was last pressed.</summary>
    public int GetAdHocLastPresentedTimestamp() => users.GetTimer(AD_HOC_LAST_PRESENTED_TIMESTAMP, 0, GameMode.None);

    public void SetAdHocLastPresentedTimestamp(int time) => users.SetTimer(AD_HOC_LAST_PRESENTED_TIMESTAMP, time, GameMode.None);

    public int GetLastForcedAdStartTime() => users.GetTimer(FORCED_AD_START_TIME_KEY, 0, GameMode.Default);

    public void SetLastForcedAdStartTime(int time) => users.SetTimer(FORCED_AD_START_TIME_KEY, time, GameMode.Default);
}
