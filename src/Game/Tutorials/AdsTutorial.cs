namespace Quillfen;

/// <summary>Shows the sponsors' button in the top bar, until it is used or the player turns to something else: who wants no films has heard of them once.</summary>
public sealed class AdsTutorial : PointerGuidedNarratorTutorial
{
    bool m_isTold;

    bool isInView => DialogGrid.instance != null && DialogGrid.instance.IsSelectedDialog(config?.selectedDialogName ?? "");

    public override Steps Initialize()
    {
        AdButton.Events.OnAdButtonClick.Add(FinishOnButtonClick);
        yield return StartStep(base.Initialize());
    }

    protected override bool CheckCanInitalize() => true;

    protected override bool CheckIsFinished() =>
        (m_isTold && !isInView) || UserManager.instance.GetGameLogsByType(StatConstants.LOG_ADS, GameMode.Default) is { Count: > 0 };

    protected override SceneObject? GetButtonPointerTarget() =>
        (m_isTold || isSpeaking) && !IdleManager.instance.isGreeting && PointsPanel.instance != null ? PointsPanel.instance.adContainer : null;

    protected override void OnNarratorDialogClose() => m_isTold = true;

    protected override void OnDestroy()
    {
        AdButton.Events.OnAdButtonClick.Remove(FinishOnButtonClick);
        base.OnDestroy();
    }

    void FinishOnButtonClick() => OnFinished(true);
}
