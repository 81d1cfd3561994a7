using System.Runtime.InteropServices;

namespace Bandwagon.Engine;

/// <summary>
/// Round lights in pixels, each in its own colour: stretching such a picture costs a tenth of a gradient, and nobody sees how small it is.
/// </summary>
internal static class LightPicture
{
    private const int Smallest = 64;
    private const int Largest = 256;

    /// <summary>More than any screen needs; whoever fades through many colours starts anew.</summary>
    private const int Most = 24;

    private static readonly Dictionary<Look, SKImage> s_known = [];

    /// <summary>A light about as large as asked for.</summary>
    /// <param name="color">Its colour; the painter sees to how strong it is.</param>
    /// <param name="core">Share of the radius up to which it is at its brightest.</param>
    /// <param name="hole">Share of the radius from which it begins.</param>
    /// <param name="pixels">Width on the surface.</param>
    public static SKImage Get(SKColor color, float core, float hole, float pixels)
    {
        var side = Smallest;
        while (side < Largest && side * 1.5f < pixels)
            side *= 2;
        var key = new Look(color.WithAlpha(255), core, hole, side);
        if (s_known.TryGetValue(key, out var known))
            return known;
        if (s_known.Count == Most)
        {
            foreach (var old in s_known.Values)
                old.Dispose();
            s_known.Clear();
        }
        return s_known[key] = Draw(key.Color, core, hole, side);
    }

    private static SKImage Draw(SKColor color, float core, float hole, int side)
    {
        // From the middle outwards, in steps of half a pixel; the last one is all that lies outside.
        var shades = new uint[side + 1];
        for (var i = 0; i < side; i++)
            shades[i] = (uint)SKPMColor.PreMultiply(color.WithAlpha((byte)MathF.Round(255 * Strength((float)i / side, core, hole))));
        using var bitmap = new SKBitmap(new SKImageInfo(side, side, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var half = side / 2;
        for (var y = 0; y < half; y++)
        {
            // The rest is its own mirror image.
            var row = pixels.Slice((half + y) * side, side);
            for (var x = 0; x < half; x++)
                row[half + x] = row[half - 1 - x] = shades[Math.Min((int)(MathF.Sqrt(((x + 0.5f) * (x + 0.5f)) + ((y + 0.5f) * (y + 0.5f))) * 2), side)];
            row.CopyTo(pixels[((half - 1 - y) * side)..]);
        }
        bitmap.SetImmutable(); // The image takes over its pixels then, and copies none.
        return SKImage.FromBitmap(bitmap);
    }

    private static float Strength(float distance, float core, float hole)
    {
        var outside = Math.Clamp((1 - distance) / Math.Max(1 - core, 0.01f), 0, 1);
        var inside = hole <= 0 ? 1 : Math.Clamp((distance - hole) / Math.Max(core - hole, 0.01f), 0, 1);
        return Ease.InOutSine(Math.Min(outside, inside));
    }

    /// <summary>No struct: the runtime would have to compile the dictionary for it when the first light shows.</summary>
    private sealed record Look(SKColor Color, float Core, float Hole, int Side);
}
