namespace Bandwagon.Engine;

/// <summary>Stands where a template is missing or can't be read, plain to see, so that the game goes on.</summary>
public sealed class StandIn : Graphic
{
    /// <summary>Name of what is missing.</summary>
    public string Missing = "";

    protected internal override void OnCreate() => Object.AddComponent<Text>(t => t.Value = Missing);

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { Color = new SKColor(0xff, 0x2d, 0xd2, 0x90), IsAntialias = true };
        canvas.DrawRect(SKRect.Create(size.X, size.Y), paint);
        paint.Color = SKColors.White;
        paint.StrokeWidth = 3;
        canvas.DrawLine(0, 0, size.X, size.Y, paint);
        canvas.DrawLine(0, size.Y, size.X, 0, paint);
    }
}
