using SkiaSharp;

namespace Quillfen;

/// <summary>Fills its object with a cell for everything of one kind.</summary>
public sealed class GalleryList : Component
{
    /// <summary>One of the kinds of <see cref="GalleryNames"/>.</summary>
    public string Of = "";

    /// <summary>The template text that makes one, with NAME in place of its name.</summary>
    public string Line = "";

    public Template Cell = null!;

    /// <summary>What the samples stand on.</summary>
    public SKColor Ground;

    protected override void OnCreate()
    {
        foreach (var name in GalleryNames.Of(Of))
        {
            var sample = Cell.Build<GallerySample>(Object);
            sample.Make(Line.Replace("NAME", name));
            if (sample.Ground != null)
                sample.Ground.Color = Of == "texts" && IsDark(Theme.TextColor(name)) ? Theme.Color("paper") : Ground; // Dark texts are for paper.
        }
    }

    static bool IsDark(SKColor color) => color.Red + color.Green + color.Blue < 400;
}
