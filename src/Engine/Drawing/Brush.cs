namespace Bandwagon.Engine;

/// <summary>Makes paints from the theme's words for colours.</summary>
internal static class Brush
{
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

    public static SKShader Gradient(SKColor upper, SKColor lower, float top, float bottom) =>
        SKShader.CreateLinearGradient(new SKPoint(0, top), new SKPoint(0, bottom), [upper, lower], SKShaderTileMode.Clamp);
}
