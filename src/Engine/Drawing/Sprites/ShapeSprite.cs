/*
 * Draws a shape by painting its style's layers in array order, later ones over earlier ones. The
 * base class tries DrawQuickly first, which puts a single flat box straight on the canvas; for all
 * else it calls Paint, mostly to fill a kept picture. Margin, CapAt and Sink tell the base class
 * how large that picture is and which part of it may be stretched, so they have to agree with what
 * Paint does. Edge and the flat colour are worked out once and kept, so a later change of the
 * style wouldn't reach them.
 */
namespace Bandwagon.Engine;

/// <summary>A shape of the theme in one palette: buttons, cards, bars, ribbons.</summary>
internal sealed class ShapeSprite(string name, ShapeStyle style, string palette) : Sprite(name, new Vector2(style.Size[0], style.Size[1]))
{
    private readonly bool _isEven = style.Layers.All(l => l.IsEven);

    /// <summary>Nothing but one box in one colour.</summary>
    private readonly bool _isFlat = style.Layers is [{ IsEven: true, Blur: 0, Line: 0, Share: 1, Inset: [0] } only] && !only.Fill.Contains(' ');

    private SKColor? _flatColor;
    private float? _edge;

    public override bool Stretches => true;

    /// <summary>
    /// The furthest any layer reaches out of the box, never below 0: a blur of 4 with an inset of
    /// -2 gives 3 * 4 + 2 = 14.
    /// </summary>
    public override float Margin { get; } = style.Layers.Length == 0 ? 0 : Math.Max(0, style.Layers.Max(Overhang));

    /// <summary>
    /// The nearest solid layer decides: an inset of 2 with a radius of 10 gives 2 + (10 * 0.3 + 1)
    /// = 6. Without a solid layer it is infinite, so nothing counts as hidden.
    /// </summary>
    public override float Edge => _edge ??= style.Layers.Where(IsSolid)
        .Select(l => Math.Max(l.Inset.Max(), 0) + Corner(l.Radius ?? style.Radius)).DefaultIfEmpty(float.PositiveInfinity).Min();

    public override string Off => style.Off;

    protected internal override float Sink => style.Sink;

    protected override bool IsPlain => _isFlat;

    /// <summary>
    /// With no layers _isEven is true as well, and Max would throw, hence the check of the length.
    /// 0 makes the base class draw the full width.
    /// </summary>
    protected override float CapAt(float height) => _isEven && style.Layers.Length > 0 ? style.Layers.Max(l => Cap(l, height)) : 0;

    protected override bool DrawQuickly(SKCanvas canvas, Vector2 size, float scale, SKColor tint)
    {
        if (!_isFlat)
            return false;
        var color = _flatColor ??= Theme.Tone(style.Layers[0].Fill, palette);
        // The tint replaces the colour but the alphas multiply: 128 on 128 gives 64.
        if (tint != SKColors.White)
            color = tint.WithAlpha((byte)(tint.Alpha * color.Alpha / 255));
        // The radius is in stage units and the size in pixels, so only the radius is scaled.
        var radius = Math.Min((style.Layers[0].Radius ?? style.Radius) * scale, Math.Min(size.X, size.Y) / 2);
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawRoundRect(SKRect.Create(size.X, size.Y), radius, radius, paint);
        return true;
    }

    protected internal override void Paint(SKCanvas canvas, Vector2 size, float pressed)
    {
        foreach (var layer in style.Layers)
            Paint(canvas, layer, size, layer.Sinks ? pressed * style.Sink : 0);
    }

    /// <summary>So far from both sides a round corner and its smooth edge end.</summary>
    private static float Corner(float radius) => radius == 0 ? 0 : (radius * 0.3f) + 1;

    private bool IsSolid(ShapeLayer layer) =>
        layer is { IsEven: true, Blur: 0, Line: 0, Share: 1 } && layer.Fill.Split(' ').All(color => Theme.Tone(color, palette).Alpha == 255);

    private static float Overhang(ShapeLayer layer) => (3 * layer.Blur) - Inset(layer, 0, 4);

    /// <summary>Behind its ends a layer looks the same all along.</summary>
    private float Cap(ShapeLayer layer, float height) =>
        Math.Max(Inset(layer, 0, 1), Inset(layer, 2, 3)) + Math.Min(layer.Radius ?? style.Radius, height / 2) + (3 * layer.Blur) + 1;

    /// <summary>The least of a layer's insets from one index up to another; a single number stands for all four.</summary>
    private static float Inset(ShapeLayer layer, int from, int to) => layer.Inset.Length < 4 ? layer.Inset[0] : layer.Inset[from..to].Min();

    private void Paint(SKCanvas canvas, ShapeLayer layer, Vector2 size, float sunk)
    {
        var inset = layer.Inset;
        var box = inset.Length < 4
            ? new SKRect(inset[0], inset[0], size.X - inset[0], size.Y - inset[0])
            : new SKRect(inset[0], inset[1], size.X - inset[2], size.Y - inset[3]);
        // The share is taken of the height that the insets leave, and before sinking, so a pressed
        // layer moves without changing its height.
        box.Bottom = box.Top + (box.Height * layer.Share);
        if (box.Width <= 0 || box.Height <= 0)
            return;
        box.Offset(0, sunk);
        // Only the shape's radius shrinks with the least inset, 12 less 3 being 9; a layer's own
        // is taken as it is. Negative insets don't enlarge it.
        var radius = layer.Radius ?? Math.Max(0, style.Radius - Math.Max(0, Inset(layer, 0, 4)));
        radius = Math.Min(radius, Math.Min(box.Width, box.Height) / 2);
        // The gradient runs over the box after it has sunk, so the colours go down with it.
        using var paint = Brush.Vertical(layer.Fill, palette, box.Top, box.Bottom);
        using var blur = layer.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, layer.Blur) : null;
        paint.MaskFilter = blur;
        if (layer.Line > 0)
        {
            (paint.IsStroke, paint.StrokeWidth) = (true, layer.Line);
            // A stroke lies half on each side of its path. Moving the path in by half the width
            // keeps the outer edge on the box.
            box.Inflate(-layer.Line / 2, -layer.Line / 2);
            radius = Math.Max(0, radius - (layer.Line / 2));
        }
        if (layer.Glyph != "")
            Glyphs.Draw(canvas, Glyphs.Find(layer.Glyph), box, paint);
        else if (layer.Rays)
            DrawRays(canvas, box, radius, paint);
        else if (layer.Stands)
            DrawStanding(canvas, box, radius, paint);
        else
            canvas.DrawRoundRect(box, radius, radius, paint);
    }

    private static void DrawStanding(SKCanvas canvas, SKRect box, float radius, SKPaint paint)
    {
        var round = new SKPoint(radius, radius);
        using var shape = new SKRoundRect();
        // The radii go clockwise from the upper left, so the last two are the lower corners.
        shape.SetRectRadii(box, [round, round, default, default]);
        canvas.DrawRoundRect(shape, paint);
    }

    private static void DrawRays(SKCanvas canvas, SKRect box, float radius, SKPaint paint)
    {
        // The clip has to end here, or it would cut the layers that follow.
        canvas.Save();
        using var clip = new SKRoundRect(box, radius);
        canvas.ClipRoundRect(clip, antialias: true);
        Sunrays.Draw(canvas, box, new SKPoint(box.MidX, box.MidY), 6, 0, paint);
        canvas.Restore();
    }
}
