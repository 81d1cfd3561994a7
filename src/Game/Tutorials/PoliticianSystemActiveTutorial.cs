namespace Quillfen;

/// <summary>Announces that there are politicians from now on. It counts as finished as soon as it has begun; what the offices so far owe is given then.</summary>
public class PoliticianSystemActiveTutorial : ScriptedTutorial
{
    protected virtual string textPrefix => "politician_system_active_tutorial_step";

    protected override Steps Play()
    {
        yield return StartStep(WaitForActivation());
        NarratePages(textPrefix, OnNarratorDialogClose);
        End();
    }

    protected virtual Steps WaitForActivation()
    {
        yield return Wait.Until(() => IsDue() && IsInView(CandidateDialog.instance) && isCalm);
    }

    protected bool IsDue() => PoliticianManager.instance.IsSystemActive() && HasPrerequisites();

    void OnNarratorDialogClose()
    {
        PoliticianEvents.RetirementClaim();
        End();
    }

    void End()
    {
        OnFinished(true);
        PoliticianEvents.PoliticianSystemActiveTutorialEnd();
    }
}
