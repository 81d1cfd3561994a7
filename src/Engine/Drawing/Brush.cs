using System.Runtime.InteropServices;

namespace Bandwagon.Engine;

/// <summary>Makes paints from the theme's words for colours, and ready shades: Skia's own gradients are computed anew for each pixel.</summary>
internal static class Brush
{
    private const int MostShades = 1024;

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
    /// <param name="colors">At least one.</param>
    /// <param name="stops">Where each of them is reached, from 0 to 1; without them at even distances.</param>
    public static SKImage Shades(SKColor[] colors, float[]? stops = null)
    {
        stops ??= Even(colors.Length);
        var steps = 1f;
        for (var i = 1; i < colors.Length; i++)
            steps = Math.Max(steps, Difference(colors[i - 1], colors[i]) / Math.Max(stops[i] - stops[i - 1], 1f / MostShades));
        var alpha = colors.All(c => c.Alpha == 255) ? SKAlphaType.Opaque : SKAlphaType.Premul;
        using var column = new SKBitmap(new SKImageInfo(1, (int)Math.Min(steps, MostShades), SKImageInfo.PlatformColorType, alpha));
        for (var i = 0; i < column.Height; i++)
            column.SetPixel(0, i, At(colors, stops, (i + 0.5f) / column.Height));
        return SKImage.FromBitmap(column);
    }

    /// <summary>A small square in which the colours lead from the middle to the edge, to be stretched softly.</summary>
    public static SKImage RoundShades(SKColor[] colors, float[] stops) => RoundShades(128, place => At(colors, stops, place));

    /// <summary>The same with any rule for the colours.</summary>
    /// <param name="side">Its width in pixels, an even number.</param>
    /// <param name="colorAt">The colour at a distance from the middle: 0 to 1, which is also that of the corners.</param>
    public static SKImage RoundShades(int side, Func<float, SKColor> colorAt)
    {
        // From the middle outwards, in steps of half a pixel; the last one is all that lies outside.
        var shades = new uint[side + 1];
        for (var i = 0; i <= side; i++)
            shades[i] = (uint)SKPMColor.PreMultiply(colorAt((float)i / side));
        using var square = new SKBitmap(new SKImageInfo(side, side, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var pixels = MemoryMarshal.Cast<byte, uint>(square.GetPixelSpan());
        var half = side / 2;
        for (var y = 0; y < half; y++)
        {
            // The rest is its own mirror image.
            var row = pixels.Slice((half + y) * side, side);
            for (var x = 0; x < half; x++)
                row[half + x] = row[half - 1 - x] = shades[Math.Min((int)(new Vector2(x + 0.5f, y + 0.5f).Length() * 2), side)];
            row.CopyTo(pixels[((half - 1 - y) * side)..]);
        }
        square.SetImmutable(); // The image takes over its pixels then, and copies none.
        return SKImage.FromBitmap(square);
    }

    private static float[] Even(int count) => [.. Enumerable.Range(0, count).Select(i => i / Math.Max(count - 1f, 1))];

    private static SKColor At(SKColor[] colors, float[] stops, float place)
    {
        var next = Array.FindIndex(stops, stop => stop > place);
        return next < 0 ? colors[^1] : next == 0 ? colors[0] : Mix(colors[next - 1], colors[next], (place - stops[next - 1]) / (stops[next] - stops[next - 1]));
    }

    private static int Difference(SKColor a, SKColor b) =>
        Math.Max(Math.Max(Math.Abs(a.Red - b.Red), Math.Abs(a.Green - b.Green)), Math.Max(Math.Abs(a.Blue - b.Blue), Math.Abs(a.Alpha - b.Alpha)));
}
