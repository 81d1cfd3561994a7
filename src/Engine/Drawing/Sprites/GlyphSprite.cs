namespace Bandwagon.Engine;

/// <summary>What stands around a glyph.</summary>
internal enum GlyphFrame
{
    /// <summary>Nothing: the glyph alone, in its colour.</summary>
    None,
    Square,
    Round,
}

/// <summary>
/// A glyph of the icon package, alone or as a badge: ink frame, gradient tile with sunrays, white glyph with a drop. Several glyphs stand in a pile, and
/// a badge can have a rim in another palette.
/// </summary>
internal sealed class GlyphSprite : Sprite
{
    private readonly GlyphFrame _frame;
    private readonly string _colors;
    private readonly string _glyph;
    private readonly int _count;
    private readonly string _rim;

    public GlyphSprite(string name, string glyph, string colors, GlyphFrame frame, int count = 1, string rim = "")
        : base(name, frame == GlyphFrame.None ? new Vector2(24) : new Vector2(82, 82))
    {
        _frame = frame;
        _colors = colors;
        _glyph = glyph;
        _count = count;
        _rim = rim;
    }

    protected override bool IsPlain => _frame == GlyphFrame.None;

    /// <summary>The same badge with a rim.</summary>
    public Sprite WithRim(string palette) => _frame == GlyphFrame.None ? this : new GlyphSprite($"{Name}+{palette}", _glyph, _colors, _frame, _count, palette);

    protected internal override void Paint(SKCanvas canvas, Vector2 size, float pressed)
    {
        var side = Math.Min(size.X, size.Y);
        canvas.Translate((size.X - side) / 2, (size.Y - side) / 2);
        if (_frame == GlyphFrame.None)
        {
            using var paint = Brush.Vertical(_colors, "", 2, 22);
            Pile(canvas, SKRect.Create(side, side), paint);
            return;
        }
        if (_rim != "")
            side = PaintRim(canvas, side);
        var frame = Math.Min(3, side * 0.055f);
        PaintTile(canvas, side, frame);
        var room = SKRect.Create(side, side);
        var edge = side * (_frame == GlyphFrame.Round ? -0.235f : -0.185f);
        room.Inflate(edge, edge);
        using var drop = new SKPaint { IsAntialias = true, Color = Theme.Color("ink/35") };
        using var white = new SKPaint { IsAntialias = true, Color = SKColors.White };
        Pile(canvas, SKRect.Create(room.Left, room.Top + (frame * 0.85f), room.Width, room.Height), drop);
        Pile(canvas, room, white);
    }

    /// <summary>One above two above three, and so on down.</summary>
    private void Pile(SKCanvas canvas, SKRect room, SKPaint paint)
    {
        var rows = (int)MathF.Ceiling((MathF.Sqrt((8 * _count) + 1) - 1) / 2);
        var step = room.Width / rows;
        for (int row = 0, left = _count; row < rows; left -= ++row)
        {
            var count = Math.Min(row + 1, left);
            for (var i = 0; i < count; i++)
                Glyphs.Draw(canvas, _glyph, SKRect.Create(room.MidX + ((i - (count / 2f)) * step), room.Top + (row * step), step, step), paint);
        }
    }

    /// <summary>Leaves the canvas where the badge goes inside it, and returns what is left of the side.</summary>
    private float PaintRim(SKCanvas canvas, float side)
    {
        var width = side * 0.075f;
        var radius = side * (_frame == GlyphFrame.Round ? 0.5f : 0.29f);
        using var paint = Brush.Vertical("top bottom", _rim, 0, side);
        canvas.DrawRoundRect(SKRect.Create(side, side), radius, radius, paint);
        canvas.Translate(width, width);
        return side - (2 * width);
    }

    private void PaintTile(SKCanvas canvas, float side, float frame)
    {
        var radius = side * (_frame == GlyphFrame.Round ? 0.5f : 0.255f);
        using var ink = new SKPaint { IsAntialias = true, Color = Theme.Color("trough") };
        canvas.DrawRoundRect(SKRect.Create(side, side), radius, radius, ink);
        var tile = SKRect.Create(frame, frame, side - (2 * frame), side - (2 * frame));
        using var face = new SKRoundRect(tile, radius - frame);
        using var fill = Brush.Vertical(_colors.Contains(' ') ? _colors : "top bottom", _colors, tile.Top, tile.Bottom);
        canvas.DrawRoundRect(face, fill);
        canvas.Save();
        canvas.ClipRoundRect(face, antialias: true);
        using var light = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(38) };
        Sunrays.Draw(canvas, tile, new SKPoint(tile.MidX, tile.MidY), 6, 0, light);
        canvas.Restore();
    }
}
