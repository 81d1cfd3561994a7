namespace Bandwagon.Engine;

/// <summary>Soft round light in its box, in its <see cref="Graphic.Color"/>: behind somebody, around what is new. With a hole it is a ring.</summary>
public sealed class Light : Graphic
{
    private float _core;
    private float _hole;

    /// <summary>Share of the radius up to which it is at its brightest, 0 to 1.</summary>
    public float Core
    {
        get => _core;
        set => Set(ref _core, value);
    }

    /// <summary>Share of the radius from which it begins; its core is the brightest line of the ring then.</summary>
    public float Hole
    {
        get => _hole;
        set => Set(ref _hole, value);
    }

    public override bool Covers(Vector2 point, Vector2 size) => false;

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (Color.Alpha == 0 || size.X <= 0 || size.Y <= 0)
            return;
        var picture = LightPicture.Get(Color, _core, _hole, canvas.TotalMatrix.MapRadius(Math.Max(size.X, size.Y)));
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha(Color.Alpha) };
        canvas.DrawImage(picture, SKRect.Create(picture.Width, picture.Height), SKRect.Create(size.X, size.Y), new SKSamplingOptions(SKFilterMode.Nearest), paint);
    }
}
