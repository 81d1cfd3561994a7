using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Hears whether the film was watched to its end.</summary>
public delegate void RewardVideoViewComplete(bool success);

/// <summary>
/// A film from the wish to see it to what it pays. One at a time: what belongs to it is forgotten before anybody hears how it ended, so that nothing is left for
/// the next one, which may begin at once.
/// </summary>
public sealed partial class AdManager : IAdsListener
{
    /// <summary>Frames after a film's end in which its reward may still be reported.</summary>
    const int REWARD_FRAMES = 20;

    /// <summary>Raised with the kind of each film that was watched to its end, before it pays.</summary>
    public static readonly Callbacks<AdType> OnAdViewSuccess = new();

    public static readonly Callbacks<AdType> OnRewardVideoFailedToShow = new();

    readonly IAds m_ads = AdScreen.MakeAds();
    RewardVideoViewComplete? m_callback;

    /// <summary>Whose game it was promised in. It pays there or not at all.</summary>
    UserModel? m_viewer;
    bool m_rewardVideoSuccessful;
    bool m_videoAdInProgress;

    /// <summary>The film that is under way.</summary>
    public AdType m_type { get; private set; }

    public bool IsVideoAdAvailable() => m_ads.IsVideoAvailable;

    /// <summary>There is a film, and the growing bonus has room for it.</summary>
    public bool CanPlayVideoAd() => IsVideoAdAvailable() && NumRemainingStackableAds() > 0;

    /// <summary>The callback always hears how it ended, and what this kind of film pays by itself is there by then. Without one nothing is paid.</summary>
    public void PlayVideoAd(AdType type, RewardVideoViewComplete? callback)
    {
        if (m_type != AdType.None)
        {
            Log.Warning($"There is a film already: {m_type}, not {type}");
            callback?.Invoke(false);
            return;
        }
        (m_type, m_callback, m_viewer) = (type, callback, users.GetUser(GameMode.None));
        if (!m_adAgentInitialized)
        {
            FailVideo(null);
            return;
        }
        UserConsentMessagingManager.CheckUserConsentStatus(_ =>
        {
            m_ads.SetConsent(UserConsentMessagingManager.HasUserGrantedConsent());
            m_ads.ShowVideo();
        });
    }

    /// <summary>Pays what this kind of film pays by itself, and tells analytics what that was.</summary>
    public string? ProcessAdReward(AdType type)
    {
        UserManager.instance.AddAdGameLog(type);
        var reward = type switch
        {
            AdType.AdHoc => GrantAdHocBonus(),
            AdType.Stackable => GrantStackableAd(),
            _ => null,
        };
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        return reward;
    }

    public void SimulateVideoAdReward(AdType type) => ProcessAdReward(type);

    /// <summary>Ad events that come by name.</summary>
    public void MarravistaAdsEventHandler(string eventName)
    {
        Log.Info("MarravistaAdsEventHandler::" + eventName);
        switch (eventName)
        {
            case "adOpened":
                TellOfVideo();
                break;
            case "adCompleted":
                EndVideo(success: true);
                break;
            case "adAbandoned":
                EndVideo(success: false);
                break;
        }
    }

    void IAdsListener.OnVideoOpened()
    {
        LogManager.instance.AddBreadcrumb("AdManager:RewardedVideoAdOpenedEvent:" + m_type);
        TellOfVideo();
        m_videoAdInProgress = true;
    }

    void IAdsListener.OnVideoEnded() => RestoreSound();

    void IAdsListener.OnVideoRewarded()
    {
        LogManager.instance.AddBreadcrumb("AdManager:RewardedVideoAdRewardedEvent:" + m_type);
        // Too late for its film is too late: it mustn't pay for another one.
        m_rewardVideoSuccessful = m_videoAdInProgress;
    }

    void IAdsListener.OnVideoClosed()
    {
        LogManager.instance.AddBreadcrumb("AdManager:RewardedVideoAdClosedEvent:" + m_type);
        StartStep(WaitForReward());
    }

    void IAdsListener.OnVideoShowFailed(AdsError error)
    {
        SendErrorLog("RewardedVideo", "RewardedVideoShowFailEvent", error);
        FailVideo(m_videoAdInProgress ? error : null);
    }

    void TellOfVideo()
    {
        CaptureAdStartEvent("incentivized", isOptional: true, GetTrackingContext(m_type));
        MarravistaManager.instance.SendToken(MarravistaManager.instance.adjustRewardVideo);
    }

    Steps WaitForReward()
    {
        for (var frame = 0; frame < REWARD_FRAMES && !m_rewardVideoSuccessful; frame++)
            yield return Wait.EndOfFrame;
        EndVideo(m_rewardVideoSuccessful);
    }

    void EndVideo(bool success)
    {
        var isHere = m_viewer == users.GetUser(GameMode.None);
        var (type, callback) = ForgetVideo();
        if (callback == null)
            return;
        if (!success || !isHere)
        {
            callback(false);
            return;
        }
        // What the film pays by itself and what the callback gives reach the disk together.
        SessionManager.instance.SaveAfter(() =>
        {
            OnAdViewSuccess.Raise(type);
            CaptureAdSuccessEvent(type, ProcessAdReward(type));
            callback(true);
        }, null);
    }

    void FailVideo(AdsError? error)
    {
        var (type, callback) = ForgetVideo();
        if (error != null && config is { errorAlertEnabled: true })
            DialogHelper.DisplayAlert("VideoAdError", new() { ["code"] = $"{error.Code}", ["message"] = error.Description }, null);
        OnRewardVideoFailedToShow.Raise(type);
        callback?.Invoke(false);
    }

    (AdType Type, RewardVideoViewComplete? Callback) ForgetVideo()
    {
        RestoreSound();
        var video = (m_type, m_callback);
        (m_type, m_callback, m_viewer) = (AdType.None, null, null);
        m_rewardVideoSuccessful = m_videoAdInProgress = false;
        return video;
    }
}
