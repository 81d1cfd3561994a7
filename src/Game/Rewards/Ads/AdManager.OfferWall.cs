using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Films that nobody asked for, and the wall of offers that pays gold. What an offer has earned stays with the sponsors until the player's profile has it.</summary>
public sealed partial class AdManager
{
    readonly Queue<AdsCredit> m_OfferCreditQueue = [];

    /// <summary>The player is being told of these; they are paid as soon as the dialog is gone, whatever took it away.</summary>
    readonly List<(AdsCredit Credit, FancyAlertDialog? Dialog)> m_shownCredits = [];

    int m_lastOfferwallPoll;
    int m_failedAlertsDisplayed;
    bool m_offerInProgress;

    /// <summary>Sponsors have offers that pay in gold.</summary>
    public bool m_offerwallAvailable { get; private set; }

    // ---- Films between two chapters ----

    /// <summary>Never for who has bought something, and long after the last film, whether wished for or not.</summary>
    public bool IsElegibleForInterstitial() => config != null
        && !IAPManager.instance.GetIsPayer(GameMode.Default)
        && now - (GetLastBonusPeriodStartTime() + GetStackableAdsDuration() * GetStackedAdsCount()) >= config.interstitialAmountSinceLastWatchedAd
        && now - GetLastForcedAdStartTime() >= config.interstitialAmountSinceLastForcedAd
        && TimeHelper.GetTimeSinceGameStart() >= config.interstitialGracePeriod;

    public bool IsInterstitialAdAvailable() => m_ads.IsInterstitialReady;

    /// <summary>The origin is what the player was doing.</summary>
    public void PlayInterstitialAd(string origin)
    {
        if (m_type != AdType.None || !IsInterstitialAdAvailable())
            return;
        LogManager.instance.AddBreadcrumb("AdManager:PlayInterstitialAd:" + origin);
        m_type = AdType.Interstitial;
        SetLastForcedAdStartTime(now);
        StartStep(ShowInterstitial());
    }

    void IAdsListener.OnInterstitialReady() => Log.Info("AdsManager:: Received InterstitialAdReadyEvent");

    void IAdsListener.OnInterstitialShown()
    {
        Log.Info("AdsManager:: Received InterstitialAdShowSucceededEvent");
        LogManager.instance.AddBreadcrumb("AdManager:InterstitialAdShowSucceededEvent:" + m_type);
        CaptureAdStartEvent("interstitial", isOptional: false, GetTrackingContext(AdType.Interstitial));
    }

    void IAdsListener.OnInterstitialClosed()
    {
        RestoreSound();
        m_type = AdType.None;
        m_ads.LoadInterstitial();
    }

    /// <summary>The film covers everything, and so does the question before the first one. What comes along into the next campaign is read before.</summary>
    Steps ShowInterstitial()
    {
        if (RetirementManager.instance.retiring || AscensionManager.instance.ascending)
            yield return Wait.Until(GameManager.IsReady);
        UserConsentMessagingManager.CheckUserConsentStatus(_ =>
        {
            m_ads.SetConsent(UserConsentMessagingManager.HasUserGrantedConsent());
            if (IsInterstitialAdAvailable())
                m_ads.ShowInterstitial();
            else
                m_type = AdType.None;
        });
    }

    // ---- The wall of offers ----

    public bool IsOfferWallAvailable() => m_offerwallAvailable;

    /// <summary>The shop item, if the wall was opened with one, is only noted.</summary>
    public void DisplayOfferWall(ShopItemConfig? shopItem)
    {
        LogManager.instance.AddBreadcrumb("AdManager:DisplayOfferWall:" + shopItem?.name);
        m_ads.SetConsent(UserConsentMessagingManager.HasUserGrantedConsent());
        m_ads.ShowOfferWall(users.payerNote);
    }

    public void PollOfferwallForCredits()
    {
        m_lastOfferwallPoll = now;
        m_ads.RequestCredits();
    }

    public bool IsOfferWallPromoActive() =>
        m_offerwallAvailable && GetOfferWallPromoBonus() > 0 && PrerequisiteHelper.CheckPrerequisites(config!.offerWallPromoPrereqs);

    /// <summary>The offer as it pays now.</summary>
    public AdOffer WithPromo(AdOffer offer) => IsOfferWallPromoActive() ? offer with { Credits = offer.Credits * (100 + GetOfferWallPromoBonus()) / 100 } : offer;

    /// <summary>Percent that all offers pay on top while a promotion runs.</summary>
    public int GetOfferWallPromoBonus() => config?.offerWallPromoBonus ?? 0;

    /// <summary>Seconds between two questions for what was earned there.</summary>
    public int GetOfferWallPollingInterval() => config?.offerWallPollingInterval ?? 0;

    /// <summary>So often a run the player hears that the wall has trouble.</summary>
    public int GetMaxFailedAlerts() => config?.maxFailedAlerts ?? 0;

    public string GetOfferWallIcon() => config?.offerWallBadgeIcon ?? "";

    /// <summary>Seconds until the promotion ends; 0 if it has no end.</summary>
    public int GetOfferWallPromoTimeLeft() =>
        DictParserUtil.ParseDate(PrerequisiteHelper.GetPrerequisites(config?.offerWallPromoPrereqs, "end")?.FirstOrDefault()) is > 0 and var end ? end - now : 0;

    void IAdsListener.OnOfferWallOpened()
    {
        CaptureAdStartEvent("offerwall", isOptional: true, nameof(ShopDialog));
        MarravistaManager.instance.SendToken(MarravistaManager.instance.adjustOfferwall);
        m_offerInProgress = true;
    }

    void IAdsListener.OnOfferWallClosed()
    {
        RestoreSound();
        if (m_offerInProgress && m_OfferCreditQueue.Count == 0)
            Tell("AlertMessage_OfferWallCreditDelay");
        m_offerInProgress = false;
    }

    void IAdsListener.OnOfferWallShowFailed(AdsError error)
    {
        TellOfFailure("AlertMessage_OfferWallUnavailable");
        SendErrorLog("OfferWall", "OfferwallShowFailEvent", error);
        m_offerInProgress = false;
    }

    void IAdsListener.OnCreditRequestFailed(AdsError error)
    {
        TellOfFailure("AlertMessage_OfferWallCreditFailed");
        SendErrorLog("OfferWall", "GetOfferwallCreditsFailEvent", error);
    }

    void IAdsListener.OnOfferWallCredited(AdsCredit credit)
    {
        if (credit.Credits <= 0 || users.HasReceived(credit.Id))
            m_ads.FinishCredit(credit.Id);
        else if (!m_OfferCreditQueue.Contains(credit) && !m_shownCredits.Exists(shown => shown.Credit == credit))
            m_OfferCreditQueue.Enqueue(credit);
    }

    static FancyAlertDialog? Tell(string key, Dictionary<string, string>? words = null) =>
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, texts.GetText(key, words), null);

    void TellOfFailure(string key)
    {
        if (m_failedAlertsDisplayed >= GetMaxFailedAlerts())
            return;
        m_failedAlertsDisplayed++;
        Tell(key);
    }

    void ProcessOfferwall()
    {
        if (m_offerInProgress)
            return;
        if (now - m_lastOfferwallPoll > GetOfferWallPollingInterval())
            PollOfferwallForCredits();
        foreach (var shown in m_shownCredits.FindAll(shown => shown.Dialog == null))
        {
            m_shownCredits.Remove(shown);
            GrantCredit(shown.Credit);
        }
        if (m_OfferCreditQueue.TryDequeue(out var credit) && UserManager.IsPayer(credit.Note))
            ProcessOfferwallCredit(credit);
    }

    void ProcessOfferwallCredit(AdsCredit credit) =>
        m_shownCredits.Add((credit, Tell("AlertMessage_OfferWallCreditComplete", new() { ["premiumCount"] = $"{credit.Credits}" })));

    /// <summary>Somebody else may have signed in while it was being told. Then the sponsors keep it for who has earned it.</summary>
    void GrantCredit(AdsCredit credit)
    {
        if (!UserManager.IsPayer(credit.Note))
            return;
        List<RewardConfig> rewards =
        [
            new() { type = RewardType.Resource, parameters = new() { ["resourceType"] = ResourceType.PREMIUM, ["resourceAmount"] = (long)credit.Credits } },
        ];
        var payment = new EconomyAnalyticsEvent { type = "ShopItem", summary = RewardHelper.SummarizeRewards(rewards), context = "ShopDialog_OfferWall" };
        if (!RewardHelper.ApplyRewards(rewards, 1, 0, true, null))
            return; // The sponsors keep it for another time.
        users.NoteReceived(credit.Id);
        SessionManager.instance.SaveUserImmediately(() => m_ads.FinishCredit(credit.Id), forceSave: false, forceUpdate: false);
        AnalyticsHelper.TrackEvent(payment);
        TrackAdEnd("player_credited_offerwall", "offerwall", JsonUtil.Serialize(rewards), nameof(ShopDialog));
    }
}
