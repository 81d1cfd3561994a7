namespace Bandwagon.Engine;

/// <summary>What stands around the picture of a badge.</summary>
public enum BadgeFrame
{
    /// <summary>Nothing: the picture alone.</summary>
    None,
    Square,
    Round,
}

/// <summary>A picture on a badge: ink frame and gradient tile with sunrays, with a rim in another palette if it has one.</summary>
internal abstract class BadgeSprite(string name, Vector2 size, string colors, BadgeFrame frame, string rim = "") : Sprite(name, size)
{
    protected string Colors => colors;

    protected BadgeFrame Frame => frame;

    /// <summary>The same badge with a rim.</summary>
    public abstract Sprite WithRim(string palette);

    /// <summary>What is on the badge, without it: to be put on a card.</summary>
    public abstract Sprite Bare();

    protected static float Border(float side) => Math.Min(3, side * 0.055f);

    /// <summary>The tile within the frame, all of the canvas that a picture may cover.</summary>
    protected SKRoundRect Face(float side)
    {
        var edge = Border(side);
        return new SKRoundRect(SKRect.Create(edge, edge, side - (2 * edge), side - (2 * edge)), Radius(side) - edge);
    }

    /// <summary>Leaves the canvas where the badge goes inside its rim, and returns what is left of the side.</summary>
    protected float PaintTile(SKCanvas canvas, float side)
    {
        if (rim != "")
            side = PaintRim(canvas, side);
        using var ink = new SKPaint { IsAntialias = true, Color = Theme.Color("trough") };
        canvas.DrawRoundRect(SKRect.Create(side, side), Radius(side), Radius(side), ink);
        using var face = Face(side);
        var tile = face.Rect;
        using var fill = Brush.Vertical(colors.Contains(' ') ? colors : "top bottom", colors, tile.Top, tile.Bottom);
        canvas.DrawRoundRect(face, fill);
        canvas.Save();
        canvas.ClipRoundRect(face, antialias: true);
        using var light = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(38) };
        Sunrays.Draw(canvas, tile, new SKPoint(tile.MidX, tile.MidY), 6, 0, light);
        canvas.Restore();
        return side;
    }

    private float PaintRim(SKCanvas canvas, float side)
    {
        var width = side * 0.075f;
        var radius = side * (frame == BadgeFrame.Round ? 0.5f : 0.29f);
        using var paint = Brush.Vertical("top bottom", rim, 0, side);
        canvas.DrawRoundRect(SKRect.Create(side, side), radius, radius, paint);
        canvas.Translate(width, width);
        return side - (2 * width);
    }

    private float Radius(float side) => side * (frame == BadgeFrame.Round ? 0.5f : 0.255f);
}
