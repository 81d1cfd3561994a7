namespace Bandwagon.Engine;

/// <summary>What theme.json holds.</summary>
internal sealed class ThemeFile
{
    public Dictionary<string, string> Colors { get; set; } = [];

    public Dictionary<string, string[]> Palettes { get; set; } = [];

    public Dictionary<string, TextStyle> Texts { get; set; } = [];

    public Dictionary<string, ShapeStyle> Shapes { get; set; } = [];
}
