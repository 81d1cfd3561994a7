namespace Quillfen;

/// <summary>The bonus of the button in the top bar: every film makes it last longer, up to a limit.</summary>
public sealed partial class AdManager
{
    readonly List<BaseEffect> appliedStackableEffects = [];

    /// <summary>It was given, and its end is watched for.</summary>
    bool isStackableBonusActive;

    /// <summary>Server time at which the running bonus of this kind ends; 0 without one.</summary>
    public int GetBonusExpirationTime(AdType adType) => adType switch
    {
        AdType.Stackable when GetLastBonusPeriodStartTime() > 0 => GetLastBonusPeriodStartTime() + GetStackedAdsCount() * GetStackableAdsDuration(),
        AdType.AdHoc when GetLastAdHocBonusPeriodStartTime() > 0 && GetActiveAdHocBonusConfig() is { duration: > 0 } bonus =>
            GetLastAdHocBonusPeriodStartTime() + bonus.duration,
        _ => 0,
    };

    /// <summary>Seconds; negative once it has passed.</summary>
    public int GetBonusTimeRemaining(AdType adType) => GetBonusExpirationTime(adType) is > 0 and var end ? end - now : 0;

    public bool IsBonusActive(AdType adType) => adType switch
    {
        AdType.Stackable => GetStackedAdsCount() * GetStackableAdsDuration() > 0 && GetBonusTimeRemaining(adType) > 0,
        AdType.AdHoc => GetBonusTimeRemaining(adType) > 0 && GetActiveAdHocBonusConfig()?.HaveDurationEffects() == true,
        _ => false,
    };

    /// <summary>Films that the bonus can still grow by.</summary>
    public int NumRemainingStackableAds() =>
        IsBonusActive(AdType.Stackable) ? Math.Max(GetMaxStackableAds() - GetStackedAdsCount(), 0) : GetMaxStackableAds();

    /// <summary>When a bonus of all films ends.</summary>
    public int GetAdBonusPeriodEndTime() => GetLastBonusPeriodStartTime() + GetMaxStackableAds() * GetStackableAdsDuration();

    /// <summary>A full bonus is about to end, so that the next film may begin a new one.</summary>
    public bool WithinStackableAdsGracePeriod() => GetAdBonusPeriodEndTime() - now is >= 1 and var left && left <= config?.stackableAdsGracePeriod;

    public List<string>? GetActiveEffectNames() => IsBonusActive(AdType.Stackable) ? config?.effectsToApply : null;

    public EffectConfig? GetEffectConfig(string effectName) => config?.effects.Find(effect => effect.effectType == effectName);

    /// <summary>Times as much as before all lobbies pay for a film.</summary>
    public string GetStackableMultiplier() => AdInvestmentBonusEffect.GetMultiplier((config?.effectsToApply ?? []).Select(GetEffectConfig));

    public void ApplyStackableBonuses(bool forceApply)
    {
        foreach (var name in (forceApply ? config?.effectsToApply : GetActiveEffectNames()) ?? [])
            Apply(GetEffectConfig(name), "Ads_Stackable-", appliedStackableEffects);
    }

    public void RemoveStackableBonuses() => Remove(appliedStackableEffects);

    /// <summary>Gives the bonus of watched films anew, as its strength may have changed.</summary>
    public void RefreshStackableBonuses()
    {
        RemoveStackableBonuses();
        ApplyStackableBonuses(forceApply: false);
    }

    public bool IncentivizedEngagementEnabled() => config is { incentivizedEngagementEnabled: true };

    /// <summary>What the next film pays on top, if anything.</summary>
    public RewardConfig? GetEngagementReward()
    {
        var position = GetMaxStackableAds() - NumRemainingStackableAds();
        if (!IncentivizedEngagementEnabled() || config!.engagementRewards.ElementAtOrDefault(position) is not { } reward
            || RewardHelper.GetResourceRewardAmount(reward) is not { } amount || amount <= 0)
            return null;
        var last = GetLastIncentivizedEngagementTimestamp();
        return (position == 0 ? now - last > config.incentivizedEngagementCooldown : last > 0) ? reward : null;
    }

    /// <summary>The time away is paid: bonuses that ended in it can be forgotten.</summary>
    public void ProcessOfflineDone()
    {
        if (!IsBonusActive(AdType.Stackable) && GetStackedAdsCount() != 0)
            SetStackedAdsCount(0);
        if (!IsBonusActive(AdType.AdHoc))
            ForgetAdHocBonus();
    }

    static void Apply(EffectConfig? effect, string idPrefix, List<BaseEffect> applied)
    {
        if (effect != null && EffectManager.instance.ApplyEffect(effect, idPrefix + effect.effectType, 0) is { } given)
            applied.Add(given);
    }

    static void Remove(List<BaseEffect> applied)
    {
        applied.ForEach(EffectManager.instance.RemoveEffect);
        applied.Clear();
    }

    string? GrantStackableAd()
    {
        var restarts = NumRemainingStackableAds() == 0 && WithinStackableAdsGracePeriod();
        if (restarts)
            SetStackedAdsCount(0);
        var count = GetStackedAdsCount();
        var reward = restarts ? null : GetEngagementReward();
        if (count == 0)
            SetLastBonusPeriodStartTime(now);
        if (reward != null)
            GrantEngagementReward(reward, isFirst: count == 0);
        SetStackedAdsCount(count + 1);
        if (count + 1 == 5)
            AnalyticsHelper.TrackCPEEvent("ADJUST_PLAYER_WATCHES_5_STACKED_ADS");
        RefreshStackableBonuses();
        isStackableBonusActive = true;
        return JsonUtil.Serialize(GetActiveEffectNames());
    }

    void GrantEngagementReward(RewardConfig reward, bool isFirst)
    {
        var payment = new EconomyAnalyticsEvent { type = "StackableAd", summary = RewardHelper.SummarizeReward(reward) ?? "", context = "Incentivized Engagement" };
        if (!RewardHelper.ApplyReward(reward, 1, 0, true, null))
            return;
        AnalyticsHelper.TrackEvent(payment);
        if (isFirst)
            SetLastIncentivizedEngagementTimestamp(now);
    }

    void EndExpiredBonuses()
    {
        var (stackableEnds, adHocEnds) = (isStackableBonusActive && !IsBonusActive(AdType.Stackable), isAdHocBonusActive && !IsBonusActive(AdType.AdHoc));
        if (stackableEnds)
        {
            isStackableBonusActive = false;
            RemoveStackableBonuses();
            SetStackedAdsCount(0);
        }
        if (adHocEnds)
        {
            isAdHocBonusActive = false;
            RemoveAdHocBonuses();
            ForgetAdHocBonus();
        }
        if (stackableEnds || adHocEnds)
            SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
    }
}
