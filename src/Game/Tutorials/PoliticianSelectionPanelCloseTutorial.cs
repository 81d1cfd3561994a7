namespace Quillfen;

/// <summary>Says something when the collection of politicians has been open for the first time.</summary>
public sealed class PoliticianSelectionPanelCloseTutorial : ScriptedTutorial
{
    protected override Steps Play()
    {
        yield return Wait.Until(() => PoliticianManager.instance.IsSystemActive() && CandidateDialog.instance.IsPoliticianContainerActive());
        yield return Wait.Until(() => PoliticianManager.instance.IsSystemActive() && !CandidateDialog.instance.IsPoliticianContainerActive() && isCalm);
        yield return Explain("politician_selection_panel_close_tutorial_step");
        OnFinished(true);
    }
}
