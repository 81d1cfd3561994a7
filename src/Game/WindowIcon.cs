using SkiaSharp;

namespace Quillfen;

/// <summary>The wheel of the wagon, as the window's icon.</summary>
public static class WindowIcon
{
    static readonly SKColor s_sky = new(0x2F, 0x5F, 0xE0);
    static readonly SKColor s_rim = new(0x5A, 0x0F, 0x1A);
    static readonly SKColor s_gold = new(0xFF, 0xC2, 0x2E);
    static readonly SKColor s_red = new(0x8E, 0x17, 0x26);
    static readonly SKColor s_hub = new(0xFF, 0xE0, 0x7A);

    /// <summary>Gives the path of a file with it, for those who show it elsewhere.</summary>
    public static string Save()
    {
        var file = DataFolder.File("icon.png");
        if (File.Exists(file))
            return file;
        using var surface = SKSurface.Create(new SKImageInfo(128, 128));
        Draw(surface.Canvas, 128);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        try
        {
            File.WriteAllBytes(file, data.ToArray());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{file} can't be written: {e.Message}");
        }
        return file;
    }

    public static void Draw(SKCanvas canvas, int size)
    {
        canvas.Scale(size / 100f);
        using var paint = new SKPaint { IsAntialias = true, Color = s_sky };
        canvas.DrawRoundRect(SKRect.Create(100, 100), 22, 22, paint);
        canvas.Translate(50, 50);
        Disc(42, s_rim);
        Disc(37, s_gold);
        Disc(28, s_red);
        paint.Color = s_gold;
        for (var spoke = 0; spoke < 4; spoke++)
        {
            canvas.DrawRect(SKRect.Create(-3, -30, 6, 60), paint);
            canvas.RotateDegrees(45);
        }
        Disc(9, s_hub);

        void Disc(float radius, SKColor color)
        {
            paint.Color = color;
            canvas.DrawCircle(0, 0, radius, paint);
        }
    }
}
