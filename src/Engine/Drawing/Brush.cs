namespace Bandwagon.Engine;

/// <summary>Makes paints from the theme's words for colours.</summary>
internal static class Brush
{
    private static readonly Dictionary<(SKColor, SKColor), SKImage> s_shades = [];

    /// <summary>"colour", or "upper lower" for a gradient between two heights.</summary>
    public static SKPaint Vertical(string fill, string palette, float top, float bottom)
    {
        var space = fill.IndexOf(' ');
        var paint = new SKPaint { IsAntialias = true };
        if (space < 0)
        {
            paint.Color = Theme.Tone(fill, palette);
            return paint;
        }
        using var shader = Gradient(Theme.Tone(fill[..space], palette), Theme.Tone(fill[(space + 1)..], palette), top, bottom);
        paint.Shader = shader;
        return paint;
    }

    /// <summary>A colour between two others; a little beyond them where a curve overshoots.</summary>
    public static SKColor Mix(SKColor from, SKColor to, float share)
    {
        byte Channel(byte a, byte b) => (byte)Math.Clamp(MathF.Round(a + ((b - a) * share)), 0, 255);
        return new SKColor(Channel(from.Red, to.Red), Channel(from.Green, to.Green), Channel(from.Blue, to.Blue), Channel(from.Alpha, to.Alpha));
    }

    public static SKShader Gradient(SKColor upper, SKColor lower, float top, float bottom)
    {
        if (!s_shades.TryGetValue((upper, lower), out var shades))
            s_shades[(upper, lower)] = shades = Shades([upper, lower]);
        return Gradient(shades, top, bottom);
    }

    /// <summary>Stretches shades from top to bottom. Where nothing is turned that costs little more than plain colour, and a gradient of Skia's twenty times as much.</summary>
    public static SKShader Gradient(SKImage shades, float top, float bottom) =>
        shades.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Nearest),
            SKMatrix.CreateScaleTranslation(1, (bottom - top) / shades.Height, 0, top));

    /// <summary>One column of pixels that leads through the colours, in steps so small that a screen can show no more.</summary>
    public static SKImage Shades(SKColor[] colors)
    {
        var steps = Math.Max(colors.Zip(colors.Skip(1), Difference).Sum(), 1);
        var alpha = colors.All(c => c.Alpha == 255) ? SKAlphaType.Opaque : SKAlphaType.Premul;
        using var column = new SKBitmap(new SKImageInfo(1, steps, SKImageInfo.PlatformColorType, alpha));
        for (var i = 0; i < steps; i++)
        {
            var place = (i + 0.5f) / steps * (colors.Length - 1);
            column.SetPixel(0, i, Mix(colors[(int)place], colors[(int)place + 1], place % 1));
        }
        return SKImage.FromBitmap(column);
    }

    private static int Difference(SKColor a, SKColor b) =>
        Math.Max(Math.Max(Math.Abs(a.Red - b.Red), Math.Abs(a.Green - b.Green)), Math.Max(Math.Abs(a.Blue - b.Blue), Math.Abs(a.Alpha - b.Alpha)));
}
