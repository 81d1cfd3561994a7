namespace Bandwagon.Engine;

/// <summary>A glyph of the icon package, alone in its colour or white with a drop on a badge. Several glyphs stand in a pile.</summary>
internal sealed class GlyphSprite(string name, string glyph, string colors, BadgeFrame frame, int count = 1, string rim = "")
    : BadgeSprite(name, new Vector2(frame == BadgeFrame.None ? 24 : 82), colors, frame, rim)
{
    protected override bool IsPlain => Frame == BadgeFrame.None;

    public override Sprite WithRim(string palette) => Frame == BadgeFrame.None ? this : new GlyphSprite($"{Name}+{palette}", glyph, Colors, Frame, count, palette);

    public override Sprite Bare() => Frame == BadgeFrame.None ? this : new GlyphSprite($"{Name}+{Sprites.Bare}", glyph, "white", BadgeFrame.None, count);

    protected internal override void Paint(SKCanvas canvas, Vector2 size, float pressed)
    {
        var side = Math.Min(size.X, size.Y);
        canvas.Translate((size.X - side) / 2, (size.Y - side) / 2);
        if (Frame == BadgeFrame.None)
        {
            using var paint = Brush.Vertical(Colors, "", 2, 22);
            Pile(canvas, SKRect.Create(side, side), paint);
            return;
        }
        side = PaintTile(canvas, side);
        var room = SKRect.Create(side, side);
        var edge = side * (Frame == BadgeFrame.Round ? -0.235f : -0.185f);
        room.Inflate(edge, edge);
        using var drop = new SKPaint { IsAntialias = true, Color = Theme.Color("ink/35") };
        using var white = new SKPaint { IsAntialias = true, Color = SKColors.White };
        Pile(canvas, SKRect.Create(room.Left, room.Top + (Border(side) * 0.85f), room.Width, room.Height), drop);
        Pile(canvas, room, white);
    }

    /// <summary>One above two above three, and so on down.</summary>
    private void Pile(SKCanvas canvas, SKRect room, SKPaint paint)
    {
        var rows = (int)MathF.Ceiling((MathF.Sqrt((8 * count) + 1) - 1) / 2);
        var step = room.Width / rows;
        for (int row = 0, left = count; row < rows; left -= ++row)
        {
            var inRow = Math.Min(row + 1, left);
            for (var i = 0; i < inRow; i++)
                Glyphs.Draw(canvas, glyph, SKRect.Create(room.MidX + ((i - (inRow / 2f)) * step), room.Top + (row * step), step, step), paint);
        }
    }
}
