namespace Bandwagon.Engine;

/// <summary>A ring around the control that the keys act on: light with dark edges, so that it shows on every colour.</summary>
internal sealed class FocusMark : Graphic
{
    private const float Gap = 5;
    private const float Radius = 17;

    public FocusMark() => TakesPointer = false;

    public override SKRect Reach(Vector2 size) => SKRect.Inflate(SKRect.Create(size.X, size.Y), Gap + 5, Gap + 5);

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var ring = SKRect.Inflate(SKRect.Create(size.X, size.Y), Gap, Gap);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 10, Color = new SKColor(0x0A, 0x12, 0x30) };
        canvas.DrawRoundRect(ring, Radius, Radius, paint);
        (paint.StrokeWidth, paint.Color) = (4, SKColors.White);
        canvas.DrawRoundRect(ring, Radius, Radius, paint);
    }
}
