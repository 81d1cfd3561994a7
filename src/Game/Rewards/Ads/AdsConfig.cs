namespace Quillfen;

/// <summary>When sponsors' films are offered and what they pay. Times are seconds unless they say otherwise.</summary>
public sealed class AdsConfig
{
    public int maxFailedAlerts;
    public bool errorAlertEnabled;

    public string? offerWallBadgeIcon;
    public int offerWallPollingInterval;
    public int offerWallPromoBonus;
    public List<Parameters>? offerWallPromoPrereqs;

    // The bonus that grows longer with each film.
    public int maxStackableAds;
    public int stackableAdsDuration;
    public int stackableAdsGracePeriod;
    /// <summary>Which of the effects below it has.</summary>
    public List<string> effectsToApply = [];
    public List<EffectConfig> effects = [];

    // A bonus is 100 percent divided by its divisor.
    public bool electionAdsEnabled;
    public int electionAdMinimumLevel;
    public int electionAdDivisor;
    public int electionGoldDivisor;

    public bool adHocAdsEnabled;
    public int adHocMinimumLevel;
    public int adHocAdsCooldown;
    public List<AdHocBonusConfig> adHocAdBonuses = [];

    public bool welcomeBackAdsEnabled;
    public int welcomeBackAdsCooldown;
    public int welcomeBackAdDivisor;
    public int welcomeBackGoldDivisor;

    public bool gachaBoxFreePullAdsEnabled;
    public int gachaBoxFreePullAdsCooldown;

    public bool incentivizedEngagementEnabled;
    /// <summary>One for each film of the growing bonus.</summary>
    public List<RewardConfig> engagementRewards = [];
    public int incentivizedEngagementCooldown;

    public int interstitialAmountSpent;
    public int interstitialAmountSinceLastWatchedAd;
    public int interstitialAmountSinceLastForcedAd;
    /// <summary>In milliseconds.</summary>
    public int interstitialGracePeriod;

    /// <summary>-1 without one.</summary>
    public int GetAdHocBonusIndexWithPremiumInstantRewards() => adHocAdBonuses.FindIndex(bonus => bonus.HavePremiumInstantRewards());
}

public sealed class AdHocBonusConfig
{
    public string name = "";
    /// <summary>They work for the duration; the rewards are paid at once.</summary>
    public List<EffectConfig>? effects;
    public List<RewardConfig>? rewards;
    public int duration;

    public bool HaveDurationEffects() => effects is { Count: > 0 } && duration > 0;

    public bool HaveInstantRewards() => rewards is { Count: > 0 };

    public bool HavePremiumInstantRewards() => RewardHelper.ContainsResourceRewardType(rewards, ResourceType.PREMIUM);
}
