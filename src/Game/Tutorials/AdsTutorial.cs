namespace Quillfen;

/// <summary>Shows the sponsors' button in the top bar until it is used.</summary>
public sealed class AdsTutorial : PointerGuidedNarratorTutorial
{
    public override Steps Initialize()
    {
        AdButton.Events.OnAdButtonClick.Add(FinishOnButtonClick);
        yield return StartStep(base.Initialize());
    }

    protected override bool CheckCanInitalize() => true;

    protected override bool CheckIsFinished() => UserManager.instance.GetGameLogsByType(StatConstants.LOG_ADS, GameMode.Default) is { Count: > 0 };

    protected override SceneObject? GetButtonPointerTarget() => PointsPanel.instance == null ? null : PointsPanel.instance.adContainer;

    void FinishOnButtonClick() => OnFinished(true);
}
