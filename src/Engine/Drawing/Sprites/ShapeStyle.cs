namespace Bandwagon.Engine;

/// <summary>The recipe of a shape: boxes with round corners, painted one over the other.</summary>
internal sealed record ShapeStyle
{
    /// <summary>Makes one sprite for each of these palettes, named "shape-palette"; without any there is one, named like the shape.</summary>
    public string[] Palettes { get; set; } = [];

    /// <summary>Natural size.</summary>
    public float[] Size { get; set; } = [100, 50];

    public float Radius { get; set; }

    /// <summary>How far the layers that sink go down when it is pressed.</summary>
    public float Sink { get; set; }

    /// <summary>The shape that takes its place on a control that is switched off.</summary>
    public string Off { get; set; } = "";

    public ShapeLayer[] Layers { get; set; } = [];
}

internal sealed record ShapeLayer
{
    /// <summary>One colour, or "upper lower" for a gradient; "top", "bottom" and "lip" are those of the sprite's palette.</summary>
    public string Fill { get; set; } = "#FFFFFF";

    /// <summary>Margins to the box: all, or left, top, right, bottom. Negative ones reach out of it.</summary>
    public float[] Inset { get; set; } = [0];

    /// <summary>How much of the remaining height it takes, from the top.</summary>
    public float Share { get; set; } = 1;

    /// <summary>Own corner radius; without it the shape's, less the inset. Half the height is the most, so a huge one makes a pill.</summary>
    public float? Radius { get; set; }

    /// <summary>Its lower corners are square, as it stands on something.</summary>
    public bool Stands { get; set; }

    /// <summary>Softness, for shadows.</summary>
    public float Blur { get; set; }

    /// <summary>Only an outline of this width, within the box.</summary>
    public float Line { get; set; }

    public bool Sinks { get; set; }

    /// <summary>Sunrays instead of a full box.</summary>
    public bool Rays { get; set; }

    /// <summary>A glyph of the icon package, as large as fits, instead of a box.</summary>
    public string Glyph { get; set; } = "";

    /// <summary>Looks the same all along the middle, so that a short picture of it serves every width.</summary>
    internal bool IsEven => !Rays && Glyph == "";
}
