using SkiaSharp;

namespace Quillfen;

/// <summary>A wheel of the wagon before the rays of the title: the icon of the window, and of the program where it is shipped.</summary>
public static partial class WindowIcon
{
    const int RAYS = 12;
    const int SPOKES = 4;

    static readonly SKColor s_lip = new(0x1B, 0x3C, 0x9A);
    static readonly SKColor s_rim = new(0x4A, 0x0E, 0x18);
    static readonly SKColor s_wine = new(0x8E, 0x15, 0x24);
    static readonly SKColor[] s_sky = [new(0x6E, 0x9B, 0xFF), new(0x2F, 0x5F, 0xDE)];
    static readonly SKColor[] s_gold = [new(0xFF, 0xD7, 0x6A), new(0xF5, 0xA3, 0x00)];
    static readonly SKColor[] s_hub = [new(0xFF, 0xF1, 0xB8), new(0xFF, 0xC2, 0x33)];

    /// <summary>Fills a square of so many pixels.</summary>
    public static void Draw(SKCanvas canvas, int size)
    {
        canvas.Scale(size / 100f);
        using var paint = new SKPaint { IsAntialias = true, Color = s_lip };
        canvas.DrawRoundRect(SKRect.Create(100, 100), 23, 23, paint);
        using var tile = new SKRoundRect(SKRect.Create(100, 95), 23);
        canvas.Save();
        canvas.ClipRoundRect(tile, antialias: true);
        Fill(s_sky, 0, 95);
        canvas.DrawPaint(paint);
        canvas.Translate(50, 47.5f);
        DrawRays(canvas);
        canvas.Restore();

        canvas.Translate(50, 47.5f);
        Fill([s_rim]);
        canvas.DrawCircle(0, 0, 42, paint);
        Fill(s_gold, -37, 37);
        canvas.DrawCircle(0, 0, 37, paint);
        Fill([s_wine]);
        canvas.DrawCircle(0, 0, 27.5f, paint);
        Fill(s_gold, -37, 37);
        paint.StrokeWidth = 6.6f;
        for (var spoke = 0; spoke < SPOKES; spoke++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * spoke / SPOKES);
            canvas.DrawLine(-30 * cos, -30 * sin, 30 * cos, 30 * sin, paint);
        }
        Fill([s_rim]);
        canvas.DrawCircle(0, 0, 13, paint);
        Fill(s_hub, -10, 10);
        canvas.DrawCircle(0, 0, 10.5f, paint);

        void Fill(SKColor[] colors, float top = 0, float bottom = 0)
        {
            paint.Color = colors[0];
            paint.Shader?.Dispose();
            paint.Shader = colors.Length == 1 ? null : SKShader.CreateLinearGradient(new(0, top), new(0, bottom), colors, SKShaderTileMode.Clamp);
        }
    }

    static void DrawRays(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(40) };
        using var rays = new SKPathBuilder();
        for (var ray = 0; ray < RAYS; ray++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * ray / RAYS);
            var (nextSin, nextCos) = MathF.SinCos(MathF.Tau * (ray + 0.5f) / RAYS);
            rays.MoveTo(0, 0);
            rays.LineTo(100 * cos, 100 * sin);
            rays.LineTo(100 * nextCos, 100 * nextSin);
            rays.Close();
        }
        using var path = rays.Detach();
        canvas.DrawPath(path, paint);
    }
}
