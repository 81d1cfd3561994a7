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

    private static readonly Dictionary<(SKColor, float, float, int), (SKImage Picture, long Used)> s_known = [];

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
        var key = (color.WithAlpha(255), core, hole, side);
        if (!s_known.TryGetValue(key, out var known))
        {
            if (s_known.Count == Most)
                Forget(0);
            known.Picture = Draw(key.Item1, core, hole, side);
        }
        s_known[key] = (known.Picture, Environment.TickCount64);
        return known.Picture;
    }

    /// <summary>Throws away those that nobody has asked for during so many milliseconds.</summary>
    public static void Forget(int unused)
    {
        foreach (var (key, old) in s_known.Where(known => Environment.TickCount64 - known.Value.Used >= unused).ToArray())
        {
            old.Picture.Dispose();
            s_known.Remove(key);
        }
    }

    private static SKImage Draw(SKColor color, float core, float hole, int side) =>
        Brush.RoundShades(side, place => color.WithAlpha((byte)MathF.Round(255 * Strength(place, core, hole))));

    private static float Strength(float distance, float core, float hole)
    {
        var outside = Math.Clamp((1 - distance) / Math.Max(1 - core, 0.01f), 0, 1);
        var inside = hole <= 0 ? 1 : Math.Clamp((distance - hole) / Math.Max(core - hole, 0.01f), 0, 1);
        return Ease.InOutSine(Math.Min(outside, inside));
    }
}
