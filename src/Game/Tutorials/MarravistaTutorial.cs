namespace Quillfen;

/// <summary>Says what an account is good for, and then shows how to get one.</summary>
public sealed class MarravistaTutorial : NarratorTutorial
{
    public override void OnFinished(bool track)
    {
        base.OnFinished(track);
        MarravistaManager.instance.ShowRegistrationBox();
    }
}
