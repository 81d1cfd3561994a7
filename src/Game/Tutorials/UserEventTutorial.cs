namespace Quillfen;

/// <summary>The narrator welcomes the player to a live event, or congratulates on having won it, in the words of that event. An event without any needs no welcome.</summary>
public sealed class UserEventTutorial : NarratorTutorial
{
    public override Steps Initialize()
    {
        initialized = true;
        if (!GameManager.IsReady())
            yield return Wait.Until(() => isQuiet);
        var template = UserEventManager.instance.GetActivatedTemplateName();
        var key = name == TutorialName.USER_EVENT_INTRO
            ? $"ftue_event_intro_{template}_{CandidateManager.instance.GetAlignment()}"
            : "ftue_event_complete_" + template;
        if (string.IsNullOrEmpty(template) || !LocalizationManager.instance.HasText(key + "_1"))
            OnFinished(false);
        else
            DisplayNarratorDialog(key, null);
        yield return Wait.Frame;
    }
}
