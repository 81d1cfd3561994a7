namespace Bandwagon.Engine;

/// <summary>
/// A figure as it stands in assets/figures/NAME.json. What it doesn't say comes from its <see cref="Base"/>; tables are joined, its own entries win.
/// All drawings share one space, x = 0 in the middle of the figure; a bone's place is the point that its parts turn about.
/// </summary>
internal sealed class RigFile
{
    public string? Base { get; set; }

    /// <summary>Files of assets/figures/wardrobe with more colours, drawings and limbs.</summary>
    public string[] Wardrobe { get; set; } = [];

    /// <summary>What of the space is shown: left, top, width, height. Below it the figure is cut, above and beside it may reach out.</summary>
    public Dictionary<string, float[]> Views { get; set; } = [];

    /// <summary>"name parent x y angle bend"; parents come first.</summary>
    public string[] Bones { get; set; } = [];

    /// <summary>
    /// "part bone", in drawing order. "part:other" wears what the other one wears, "a&gt;b" is a limb.
    /// "local" is drawn from the bone's place, "flip" mirrored, "framed" only within the view.
    /// </summary>
    public string[] Parts { get; set; } = [];

    /// <summary>By "part/variant". "part/variant@back", or "part/*@back" for all variants, is how that looks from behind; [] can't be seen from there.
    /// "part/variant@hat" is how it looks under any hat that covers the hair, and "part/variant@crown" together with that hat alone.</summary>
    public Dictionary<string, string[]> Drawings { get; set; } = [];

    /// <summary>Limbs by "part/variant": tubes "paint from to width width" along the way from bone to bone.</summary>
    public Dictionary<string, string[]> Limbs { get; set; } = [];

    public Dictionary<string, string> Colors { get; set; } = [];

    /// <summary>"part=variant" and "colour:colour", apart by spaces; they change the skin "Original".</summary>
    public Dictionary<string, string> Skins { get; set; } = [];

    /// <summary>What people made up by chance choose from: "hair=bob,curls skin:light,tan".</summary>
    public string Crowd { get; set; } = "";

    /// <summary>Expressions, in the words of skins.</summary>
    public Dictionary<string, string> Faces { get; set; } = [];

    public Dictionary<string, MoveFile> Moves { get; set; } = [];

    /// <summary>Adds what another file has and this one has not.</summary>
    public void Inherit(RigFile other)
    {
        Bones = Joined(other.Bones, Bones);
        if (Parts.Length == 0)
            Parts = other.Parts;
        if (Crowd == "")
            Crowd = other.Crowd;
        Join(Views, other.Views);
        Join(Drawings, other.Drawings);
        Join(Limbs, other.Limbs);
        Join(Colors, other.Colors);
        Join(Faces, other.Faces);
        Join(Moves, other.Moves);
        var original = $"{other.Skins.GetValueOrDefault(FigureRig.Original)} {Skins.GetValueOrDefault(FigureRig.Original)}";
        Join(Skins, other.Skins);
        Skins[FigureRig.Original] = original;
    }

    private static void Join<T>(Dictionary<string, T> own, Dictionary<string, T> other)
    {
        foreach (var (name, value) in other)
            own.TryAdd(name, value);
    }

    /// <summary>Bones keep their order, so that parents stay before their children.</summary>
    private static string[] Joined(string[] other, string[] own)
    {
        static string Name(string bone) => bone.Split(' ')[0];
        var replaced = own.ToDictionary(Name);
        return [.. other.Select(b => replaced.Remove(Name(b), out var mine) ? mine : b), .. own.Where(b => replaced.ContainsKey(Name(b)))];
    }
}

/// <summary>
/// A move: for "bone.x", "bone.angle" and so on "time value" pairs apart by commas, added to the rest pose (or "=value" in its place);
/// for a part's name the variants that it shows.
/// </summary>
internal sealed class MoveFile
{
    public float Seconds { get; set; } = 1;

    /// <summary>Pictures a second while it loops: 15 are enough for breathing, which moves parts by a fraction of a pixel.</summary>
    public int Frames { get; set; } = 20;

    public Dictionary<string, string> Tracks { get; set; } = [];
}
