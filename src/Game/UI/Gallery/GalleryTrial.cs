namespace Quillfen;

/// <summary>A sample that is made anew from its line whenever the player chooses another value for one of its keys.</summary>
public sealed class GalleryTrial : Component
{
    public GallerySample sample = null!;

    /// <summary>The template text without the keys that can be chosen.</summary>
    public string Line = "";

    public void Refresh()
    {
        var choices = Object.GetComponentsInChildren<GalleryChoice>(includeInactive: true).ToList();
        var rig = choices.Find(c => c.Key == "rig") is { } figure ? FigureRig.Get(figure.Value) : null;
        choices.ForEach(c => c.Fill(rig));
        sample.Make(Line + string.Concat(choices.Where(c => c.Value != "").Select(c => $" {c.Key}={c.Value}")));
    }

    protected override void OnStart() => Refresh();

    /// <summary>An effect that is over begins again.</summary>
    protected override void Update()
    {
        if (sample.Object.GetComponentInChildren<ParticleSystem>() is { IsPlaying: false } effect)
            effect.Play();
    }
}
