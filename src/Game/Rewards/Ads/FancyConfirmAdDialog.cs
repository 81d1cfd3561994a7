namespace Quillfen;

/// <summary>The narrator invites to another film, and tells how long the bonus of the last ones goes on. When there is none left, one can only continue.</summary>
public sealed class FancyConfirmAdDialog : FancyConfirmDialog
{
    public Text timerText = null!;
    public Button continueButton = null!;

    /// <summary>How much the film pays on top.</summary>
    public Text iconBadge = null!;

    bool m_initialized;

    public void Populate(Options options, ZararOdaState state, bool showContinueButton)
    {
        Populate(options, state);
        acceptButton.Object.SetActive(!showContinueButton);
        cancelButton.Object.SetActive(!showContinueButton);
        continueButton.Object.SetActive(showContinueButton);
        iconBadge.Value = options.iconBadgeAmount;
        iconBadge.Object.SetActive(options.iconBadgeAmount != "");
        RefreshTimerText();
        m_initialized = true;
    }

    public void RefreshTimerText()
    {
        var seconds = AdManager.instance.GetBonusTimeRemaining(AdType.Stackable);
        timerText.Value = seconds < 1
            ? ""
            : LocalizationManager.instance.GetText("BonusTimeRemaining", new() { ["formattedTime"] = TimeUtil.FormatTime(seconds, 3, true) });
        timerText.Object.SetActive(seconds > 0);
    }

    public void OnContinueButtonClick() => OnCloseButtonClick();

    protected override void Update()
    {
        if (m_initialized)
            RefreshTimerText();
    }
}
