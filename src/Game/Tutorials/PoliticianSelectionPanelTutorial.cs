namespace Quillfen;

/// <summary>Explains the collection of politicians when it is first open.</summary>
public sealed class PoliticianSelectionPanelTutorial : ScriptedTutorial
{
    protected override Steps Play()
    {
        yield return Wait.Until(() => PoliticianManager.instance.IsSystemActive() && IsInView(CandidateDialog.instance) && HasPrerequisites()
            && CandidateDialog.instance.IsPoliticianContainerActive() && isQuiet);
        yield return Explain("politician_selection_panel_tutorial_step");
        OnFinished(true);
    }
}
