namespace Quillfen;

/// <summary>
/// Explains the ranking of an event when the player first looks at it, and waits until the prizes have been seen, too. The ranking itself points at them meanwhile.
/// </summary>
public sealed class EventLeaderboardTutorial : ScriptedTutorial
{
    const string HAS_SPOKEN = "TutorialStepEnded_EventLeaderboardTutorial_ShowSanDialog";

    protected override Steps Play()
    {
        yield return StartStep(Until(EventLeaderboardDialog.Events.OnDialogPopulated));
        if (!UserManager.instance.GetFlag(HAS_SPOKEN, GameMode.Default))
            yield return Explain("eventLeaderboard_tutorial_step");
        UserManager.instance.SetFlag(HAS_SPOKEN, true, GameMode.Default);
        yield return StartStep(Until(EventLeaderboardRewardsDialog.Events.OnDialogPopulated));
        OnFinished(true);
    }
}
