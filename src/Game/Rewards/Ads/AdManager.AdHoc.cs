/*
 * Draws one special offer, asks the player whether to watch a film for it, and grants its bonus.
 * PresentAdHocAd keeps the drawn offer in m_pendingAdHocBonus; once the film has been watched,
 * ProcessAdReward calls GrantAdHocBonus, which consumes that offer and pays it. The name of the
 * bonus in force and the lobby it helps are saved in the player's profile, while the applied
 * effects and the flag that watches for the end live only in memory. EndExpiredBonuses and
 * ProcessOfflineDone later clear what has run out.
 */
namespace Quillfen;

/// <summary>Special offers beside the candidate: one of several, drawn anew each time.</summary>
public sealed partial class AdManager
{
    const string SUPER_STACK = "AdHocSuperStack";
    const string SUPER_LOBBY = "AdHocSuperLobby";
    const string GOLD_BARS = "AdHocGoldBars";
    const string EVENT_RESOURCE = "AdHocEventResource";

    /// <summary>Of a hundred draws so many bring the bonus that pays gold.</summary>
    const int PREMIUM_CHANCE = 10;

    /// <summary>
    /// Holds what ApplyEffect returned, because RemoveEffect is handed those same objects to take
    /// the bonus off again.
    /// </summary>
    readonly List<BaseEffect> appliedAdHocEffects = [];

    /// <summary>It was given, and its end is watched for.</summary>
    bool isAdHocBonusActive;

    /// <summary>Offered, and not yet taken or refused.</summary>
    AdHocBonusConfig? m_pendingAdHocBonus;

    static LocalizationManager texts => LocalizationManager.instance;

    public bool CanDisplayAdHocAds() => config is { adHocAdsEnabled: true } && CandidateManager.instance.GetCandidateLevel() >= config.adHocMinimumLevel;

    /// <summary>
    /// An empty name stands for no bonus and is not looked up. A missing config, or a name that it
    /// doesn't list, gives null as well.
    /// </summary>
    public AdHocBonusConfig? GetAdHocBonusConfigWithName(string name) => name == "" ? null : config?.adHocAdBonuses.Find(bonus => bonus.name == name);

    public AdHocBonusConfig? GetActiveAdHocBonusConfig() => GetAdHocBonusConfigWithName(GetActiveAdHocBonus());

    /// <summary>The special offer was taken for this lobby, and its bonus still runs.</summary>
    public bool IsActiveSuperLobby(string investmentName) =>
        investmentName != "" && GetAdHocSuperLobbyBonusTarget() == investmentName && GetActiveAdHocBonus() == SUPER_LOBBY && IsBonusActive(AdType.AdHoc);

    /// <summary>Only the effects; what a bonus pays at once it pays when it is given.</summary>
    public void ApplyAdHocBonuses()
    {
        // Goes by the saved name and not by the time left, so GrantAdHocBonus can apply the
        // effects before it writes the start time.
        if (GetActiveAdHocBonusConfig() is { } bonus && bonus.HaveDurationEffects())
            bonus.effects!.ForEach(effect => Apply(effect, "Ads_AdHoc-", appliedAdHocEffects));
    }

    public void RemoveAdHocBonuses() => Remove(appliedAdHocEffects);

    public void RefreshAdHocBonuses()
    {
        // Removal comes first, or effects already in force would be applied and listed a second
        // time.
        RemoveAdHocBonuses();
        ApplyAdHocBonuses();
    }

    /// <summary>The last bonus of the list is never drawn, unless it is the one that pays gold.</summary>
    public void SelectAdHocBonus()
    {
        // With five bonuses this draws 0 to 3; with a single one, Draw(0) gives 0, which is still
        // a valid index. An empty list would fail at the lookup below, so PresentAdHocAd checks
        // for that beforehand.
        var index = Draw(config!.adHocAdBonuses.Count - 1);
        var premium = config.GetAdHocBonusIndexWithPremiumInstantRewards();
        // Draw(100) gives 0 to 99, so the ten values from 90 up replace the first draw. A negative
        // index leaves it as it was.
        if (premium >= 0 && Draw(100) >= 100 - PREMIUM_CHANCE)
            index = premium;
        m_pendingAdHocBonus = config.adHocAdBonuses[index];
    }

    public void PresentAdHocAd()
    {
        if (config is not { adHocAdBonuses.Count: > 0 })
            return;
        SelectAdHocBonus();
        // The callbacks below use this local, since GrantAdHocBonus clears the field before the
        // film's callback runs.
        var bonus = m_pendingAdHocBonus!;
        TrackAdHocOffer(bonus, AnalyticsHelper.NAV_ACTION_IMPRESSION);
        // Cancelling and closing both end here; clearing the field leaves nothing for a later
        // grant to pay.
        void Decline()
        {
            TrackAdHocAdImpression(false, bonus);
            m_pendingAdHocBonus = null;
        }
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetText($"AdHocAds_{bonus.name}_present", DescribeAdHocBonus(bonus)),
            acceptButtonBackgroundSprite = "button-violet",
            acceptButtonIconSprite = "white-video",
            acceptButtonText = texts.GetText("watchAdConfirmationButton"),
            acceptButtonCallback = () => AcceptAdHocAd(bonus),
            cancelButtonCallback = Decline,
            closeButtonCallback = Decline,
            forceClose = true,
        }, ZararOdaState.Aggressive_Idle);
    }

    public void AdHocAdViewSuccess(AdHocBonusConfig bonus)
    {
        // After a film this runs when the grant is done, so the text can name the lobby that was
        // just drawn. SUPER_STACK is tracked without a dialog.
        if (bonus.name != SUPER_STACK)
            DialogHelper.DisplayFancyAlert(ZararOdaState.Aggressive_Idle, texts.GetText($"AdHocAds_{bonus.name}_confirm", DescribeAdHocBonus(bonus)), null);
        TrackAdHocAdImpression(true, bonus);
    }

    public void TrackAdHocAdImpression(bool offerAccepted, AdHocBonusConfig bonus)
    {
        TrackAdHocOffer(bonus, offerAccepted ? AnalyticsHelper.NAV_ACTION_CLICKED : AnalyticsHelper.NAV_ACTION_DISMISSED);
        PlayFabManager.instance.WritePlayerEvent("player_viewed_adhoc_ad", new() { ["offerAccepted"] = offerAccepted, ["adHocBonusConfig"] = bonus }, default);
    }

    static void TrackAdHocOffer(AdHocBonusConfig bonus, string result) =>
        AnalyticsHelper.TrackNavActionEvent(nameof(AdManager), "AdHoc Offer", bonus.name, result, null);

    /// <summary>A number below the count, each as likely as the others.</summary>
    static int Draw(int count) => Math.Clamp((int)(Chance.Roll() * count), 0, Math.Max(count - 1, 0));

    /// <summary>
    /// Null means that no payment event is sent: for other names, for EVENT_RESOURCE outside a user
    /// event, and when no schedule is activated.
    /// </summary>
    static EconomyAnalyticsEvent? MakeAdHocPayment(AdHocBonusConfig bonus)
    {
        var context = bonus.name switch
        {
            GOLD_BARS => "Ad Hoc Ad",
            EVENT_RESOURCE when GameManager.instance.gameMode == GameMode.UserEvent => UserEventManager.instance.activatedSchedule?.name,
            _ => null,
        };
        return context == null ? null : new() { type = bonus.name, summary = RewardHelper.SummarizeRewards(bonus.rewards), context = context };
    }

    void AcceptAdHocAd(AdHocBonusConfig bonus)
    {
        if (IsVideoAdAvailable())
        {
            PlayVideoAd(AdType.AdHoc, success =>
            {
                if (success)
                    AdHocAdViewSuccess(bonus);
            });
            return;
        }
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, texts.GetText("AlertMessage_AdsUnavailable"), null);
        ProcessAdReward(AdType.AdHoc);
        CaptureAdFailEvent(AdType.AdHoc);
    }

    string? GrantAdHocBonus()
    {
        if (m_pendingAdHocBonus is not { } bonus)
        {
            Log.Warning("Unable to process ad hoc ad reward, pending ad hoc bonus is null");
            return null;
        }
        // Cleared before anything is paid, so that one offer can't be granted twice.
        m_pendingAdHocBonus = null;
        // Must precede RefreshAdHocBonuses, which finds the bonus by this saved name.
        SetActiveAdHocBonus(bonus.name);
        if (bonus.name == SUPER_LOBBY)
        {
            var lobbies = InvestmentManager.instance.GetActiveInvestmentNames();
            // Who has none yet will begin with the first one.
            SetAdHocSuperLobbyBonusTarget(lobbies.ElementAtOrDefault(Draw(lobbies.Count)) ?? InvestmentManager.instance.GetAllInvestmentNames()[0]);
        }
        var payment = MakeAdHocPayment(bonus);
        RefreshAdHocBonuses();
        RewardHelper.ApplyRewards(bonus.rewards, 1, 0, true, null);
        // A bonus without lasting effects has been paid by ApplyRewards, so its name is cleared
        // again and nothing watches for its end. For the others the start time written here, plus
        // the duration, decides when they end.
        isAdHocBonusActive = bonus.HaveDurationEffects();
        if (isAdHocBonusActive)
            SetLastAdHocBonusPeriodStartTime(now);
        else
            SetActiveAdHocBonus("");
        if (payment != null)
            AnalyticsHelper.TrackEvent(payment);
        // EndVideo passes this on as the reward in the film's success event.
        return bonus.name;
    }

    Dictionary<string, string> DescribeAdHocBonus(AdHocBonusConfig bonus)
    {
        // The first reward alone sets the amount, for gold bars and event resource alike; without
        // one it is 0.
        var amount = BigIntegerUtil.Abbreviate(RewardHelper.GetResourceRewardAmount(bonus.rewards?.FirstOrDefault()) ?? 0);
        return new()
        {
            ["lobbyName"] = texts.GetText(GetAdHocSuperLobbyBonusTarget() + "_name"),
            ["goldBarAmount"] = amount,
            ["resourceName"] = texts.GetResourceName(ResourceType.EVENT),
            ["resourceAmount"] = amount,
            ["rewards"] = RewardHelper.LocalizeRewards(bonus.rewards),
            ["multiplier"] = AdInvestmentBonusEffect.GetMultiplier(bonus.effects ?? []),
        };
    }

    /// <summary>
    /// Writes only where something is saved, so calling it without a bonus changes nothing.
    /// </summary>
    void ForgetAdHocBonus()
    {
        if (GetActiveAdHocBonus() != "")
            SetActiveAdHocBonus("");
        if (GetAdHocSuperLobbyBonusTarget() != "")
            SetAdHocSuperLobbyBonusTarget("");
    }
}
