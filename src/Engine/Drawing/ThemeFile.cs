namespace Bandwagon.Engine;

/// <summary>What theme.json holds, or a livery that lies over it.</summary>
internal sealed class ThemeFile
{
    public Dictionary<string, string> Colors { get; set; } = [];

    public Dictionary<string, string[]> Palettes { get; set; } = [];

    public Dictionary<string, TextStyle> Texts { get; set; } = [];

    public Dictionary<string, ShapeStyle> Shapes { get; set; } = [];

    /// <summary>Pictures that take the place of others, by the names of those.</summary>
    public Dictionary<string, string> Sprites { get; set; } = [];

    /// <summary>A livery lies over it.</summary>
    internal bool IsDressed { get; private set; }

    /// <summary>Everything that the other one names looks as it says.</summary>
    public ThemeFile Wear(ThemeFile livery)
    {
        Lay(livery.Colors, Colors);
        Lay(livery.Palettes, Palettes);
        Lay(livery.Texts, Texts);
        Lay(livery.Shapes, Shapes);
        Lay(livery.Sprites, Sprites);
        IsDressed = true;
        return this;
    }

    private static void Lay<T>(Dictionary<string, T> over, Dictionary<string, T> under)
    {
        foreach (var (name, look) in over)
            under[name] = look;
    }
}
