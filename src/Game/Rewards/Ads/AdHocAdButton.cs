namespace Quillfen;

/// <summary>Offers a special bonus for a sponsor's film. The page it stands on decides when it shows.</summary>
public sealed class AdHocAdButton : Component
{
    /// <summary>Server time of the last press; 0 lets the button show at once.</summary>
    public int lastButtonClickTime;

    public Text timerText = null!;
    public Animator? animator;

    public void OnClick()
    {
        Track(AnalyticsHelper.NAV_ACTION_CLICKED);
        lastButtonClickTime = TimeManager.instance.serverTime;
        AdManager.instance.SetAdHocLastPresentedTimestamp(lastButtonClickTime);
        if (AdManager.instance.IsBonusActive(AdType.AdHoc))
            DisplayCheckBackLaterDialog();
        else
            AdManager.instance.PresentAdHocAd();
    }

    public void DisplayCheckBackLaterDialog() =>
        DialogHelper.DisplayFancyAlert(ZararOdaState.Aggressive_Idle, LocalizationManager.instance.GetText("AdHocAds_wait"), null);

    protected override void OnCreate() => Update();

    protected override void OnEnable()
    {
        lastButtonClickTime = AdManager.instance.GetAdHocLastPresentedTimestamp();
        Track(AnalyticsHelper.NAV_ACTION_IMPRESSION);
    }

    protected override void Update()
    {
        if (!GameManager.IsReady())
            return;
        var seconds = AdManager.instance.GetBonusTimeRemaining(AdType.AdHoc);
        timerText.Value = seconds < 1 ? "" : TimeUtil.FormatTime(seconds, 2, true);
        if (animator != null)
            animator.SetBool(AnimatorParameterNames.AD_ACTIVATED, seconds > 0);
    }

    static void Track(string result) => AnalyticsHelper.TrackNavActionEvent(nameof(AdHocAdButton), "AdHoc Ad Button", null, result, null);
}
