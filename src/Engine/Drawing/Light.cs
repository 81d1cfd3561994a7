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
        if (size.X == size.Y)
            TurnUpright(canvas, size / 2);
        canvas.DrawImage(picture, SKRect.Create(picture.Width, picture.Height), SKRect.Create(size.X, size.Y), new SKSamplingOptions(SKFilterMode.Nearest), paint);
    }

    /// <summary>What is round looks the same at every angle, and upright it is painted three times as fast.</summary>
    private static void TurnUpright(SKCanvas canvas, Vector2 middle)
    {
        var matrix = canvas.TotalMatrix;
        if (matrix.SkewX == 0 && matrix.SkewY == 0)
            return;
        var (place, scale) = (matrix.MapPoint(middle.X, middle.Y), new Vector2(matrix.ScaleX, matrix.SkewY).Length());
        canvas.SetMatrix(SKMatrix.CreateScaleTranslation(scale, scale, place.X - (middle.X * scale), place.Y - (middle.Y * scale)));
    }
}
