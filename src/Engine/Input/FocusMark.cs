namespace Bandwagon.Engine;

/// <summary>A ring around the control that the keys act on.</summary>
internal sealed class FocusMark : Graphic
{
    private const float Gap = 4;
    private const float Radius = 17;

    public FocusMark() => TakesPointer = false;

    public override SKRect Reach(Vector2 size) => SKRect.Inflate(SKRect.Create(size.X, size.Y), Gap + 4, Gap + 4);

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var ring = SKRect.Inflate(SKRect.Create(size.X, size.Y), Gap, Gap);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 6, Color = new SKColor(0x0A, 0x12, 0x30) };
        canvas.DrawRoundRect(ring, Radius, Radius, paint);
        (paint.StrokeWidth, paint.Color) = (3, new SKColor(0xFF, 0xD7, 0x6A));
        canvas.DrawRoundRect(ring, Radius, Radius, paint);
    }
}
