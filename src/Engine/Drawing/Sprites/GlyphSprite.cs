using Material.Icons;

namespace Bandwagon.Engine;

/// <summary>What stands around a glyph.</summary>
internal enum GlyphFrame
{
    /// <summary>Nothing: the glyph alone, in its colour.</summary>
    None,
    Square,
    Round,
}

/// <summary>A glyph of the icon package, alone or as a badge: ink frame, gradient tile with sunrays, white glyph with a drop.</summary>
internal sealed class GlyphSprite : Sprite
{
    private readonly GlyphFrame _frame;
    private readonly string _colors;
    private readonly MaterialIconKind _glyph;

    public GlyphSprite(string name, MaterialIconKind glyph, string colors, GlyphFrame frame)
        : base(name, frame == GlyphFrame.None ? new Vector2(24) : new Vector2(82))
    {
        _frame = frame;
        _colors = colors;
        _glyph = glyph;
    }

    protected override bool IsPlain => _frame == GlyphFrame.None;

    protected internal override void Paint(SKCanvas canvas, Vector2 size, float pressed)
    {
        var side = Math.Min(size.X, size.Y);
        canvas.Translate((size.X - side) / 2, (size.Y - side) / 2);
        if (_frame == GlyphFrame.None)
        {
            using var paint = Brush.Vertical(_colors, "", 2, 22);
            Glyphs.Draw(canvas, _glyph, SKRect.Create(side, side), paint);
            return;
        }
        canvas.Scale(side / 82);
        PaintTile(canvas);
        var room = SKRect.Create(82, 82);
        room.Inflate(_frame == GlyphFrame.Round ? new SKSize(-19, -19) : new SKSize(-15, -15));
        using var drop = new SKPaint { IsAntialias = true, Color = Theme.Color("ink/35") };
        using var white = new SKPaint { IsAntialias = true, Color = SKColors.White };
        Glyphs.Draw(canvas, _glyph, SKRect.Create(room.Left, room.Top + 2.5f, room.Width, room.Height), drop);
        Glyphs.Draw(canvas, _glyph, room, white);
    }

    private void PaintTile(SKCanvas canvas)
    {
        var radius = _frame == GlyphFrame.Round ? 41 : 21;
        using var ink = new SKPaint { IsAntialias = true, Color = Theme.Color("trough") };
        canvas.DrawRoundRect(SKRect.Create(82, 82), radius, radius, ink);
        var tile = SKRect.Create(3, 3, 76, 76);
        using var face = new SKRoundRect(tile, radius - 3);
        using var fill = Brush.Vertical(_colors.Contains(' ') ? _colors : "top bottom", _colors, tile.Top, tile.Bottom);
        canvas.DrawRoundRect(face, fill);
        canvas.Save();
        canvas.ClipRoundRect(face, antialias: true);
        using var light = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(38) };
        Sunrays.Draw(canvas, tile, new SKPoint(41, 41), 6, 0, light);
        canvas.Restore();
    }
}
