namespace Quillfen;

/// <summary>The narrator welcomes the player to a live event, or congratulates on having won it, in the words of that event.</summary>
public sealed class UserEventTutorial : NarratorTutorial
{
    public override Steps Initialize()
    {
        initialized = true;
        if (UserEventManager.instance.GetActivatedTemplateName() is not { Length: > 0 } template)
            OnFinished(false);
        else if (name == TutorialName.USER_EVENT_INTRO)
            DisplayNarratorDialog($"ftue_event_intro_{template}_{CandidateManager.instance.GetAlignment()}", null);
        else
            DisplayNarratorDialog("ftue_event_complete_" + template, null);
        yield return Wait.Frame;
    }
}
