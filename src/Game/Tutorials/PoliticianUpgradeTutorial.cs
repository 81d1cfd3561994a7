namespace Quillfen;

/// <summary>Explains promotions when the player first looks at a politician.</summary>
public sealed class PoliticianUpgradeTutorial : ScriptedTutorial
{
    protected override Steps Play()
    {
        do
            yield return StartStep(Until(PoliticianEvents.OnPoliticianDialogOpen));
        while (!HasPrerequisites() || !PoliticianManager.instance.IsSystemActive());
        yield return Explain("politician_upgrade_tutorial_step");
        OnFinished(true);
    }
}
