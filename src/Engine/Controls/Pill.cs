namespace Bandwagon.Engine;

/// <summary>A bar with round ends in one colour.</summary>
public sealed class Pill : Graphic
{
    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { Color = Color, IsAntialias = true };
        var radius = MathF.Min(size.X, size.Y) / 2;
        canvas.DrawRoundRect(SKRect.Create(size.X, size.Y), radius, radius, paint);
    }
}
