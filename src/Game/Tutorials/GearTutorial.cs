namespace Quillfen;

/// <summary>Explains the wardrobe when it is first opened.</summary>
public sealed class GearTutorial : ScriptedTutorial
{
    protected override Steps Play()
    {
        yield return StartStep(Until(GearSystemButton.Events.OnClick));
        yield return Explain("gear_tutorial_step");
        OnFinished(true);
    }
}
