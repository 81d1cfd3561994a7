namespace Bandwagon.Engine;

/// <summary>How a text looks. Colours are names of the theme; widths and distances are stage units.</summary>
internal sealed record TextStyle
{
    /// <summary>"black", "bold" or "regular".</summary>
    public string Font { get; set; } = "bold";

    public float Size { get; set; } = 16;

    /// <summary>One colour, or "upper lower" for a gradient over the height of the text.</summary>
    public string Color { get; set; } = "#FFFFFF";

    /// <summary>Outlines from the outermost to the innermost: "colour width", separated by commas. The width is what shows around the letters.</summary>
    public string Outline { get; set; } = "";

    /// <summary>How far the outermost outline (or the text, without one) is drawn a second time below itself.</summary>
    public float Drop { get; set; }

    /// <summary>Colour of the drop; without it that of the outline.</summary>
    public string DropColor { get; set; } = "";

    /// <summary>Where "top", "bottom", "lip" and "outline" come from when they stand for colours.</summary>
    public string Palette { get; set; } = "blue";

    public bool Upper { get; set; }

    /// <summary>Extra room between letters.</summary>
    public float Spacing { get; set; }

    /// <summary>Height of a line as a share of the font's own.</summary>
    public float Line { get; set; } = 1;
}
