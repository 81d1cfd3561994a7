namespace Quillfen;

/// <summary>A hand on the button of the live event when there is first one to visit.</summary>
public sealed class FTUEUserEvent : ScriptedTutorial
{
    const float INTERVAL = 0.5f;

    protected override Steps Play()
    {
        while (!CanVisitEvent())
            yield return Wait.Seconds(INTERVAL);
        aim = AimAtEvent;
        yield return StartStep(Until(UserEventInfoButton.Events.OnClick));
        OnFinished(true);
    }

    /// <summary>The button can be in view long before it opens anything.</summary>
    bool CanVisitEvent() => AimAtEvent() != null && HasPrerequisites() && UserManager.instance.GetFlag(TutorialName.FTUE, GameMode.None);

    /// <summary>The hand comes from the side: the buttons below would cover it.</summary>
    static TutorialAim? AimAtEvent()
    {
        var panel = FeatureHUDButtonsPanel.instance;
        var button = panel == null ? null : panel.GetFeatureButton(typeof(UserEventInfoButton)) as UserEventInfoButton;
        return button is { Object.IsActive: true, currentState: BehaviouralStatesButton.STATES.UNLOCKED } ? new(button.Object, null, new(-16, 0)) { rotation = 85 } : null;
    }
}
