namespace Quillfen;

/// <summary>A hand on the button of the live event when there is first one to visit.</summary>
public sealed class FTUEUserEvent : ScriptedTutorial
{
    protected override Steps Play()
    {
        do
            yield return StartStep(Until(UserEventInfoButton.Events.OnActiveButton));
        while (!HasPrerequisites() || !UserManager.instance.GetFlag(TutorialName.FTUE, GameMode.None));
        aim = AimAtEvent;
        yield return StartStep(Until(UserEventInfoButton.Events.OnClick));
        OnFinished(true);
    }

    static TutorialAim? AimAtEvent() =>
        FeatureHUDButtonsPanel.instance != null && FeatureHUDButtonsPanel.instance.GetFeatureButton(typeof(UserEventInfoButton)) is { } button
            ? new(button.Object, null)
            : null;
}
