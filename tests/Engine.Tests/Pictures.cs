/*
 * Turns a world into pixels that tests can compare, either painted in full by Of or read by Pixels
 * from a surface the caller has painted and must dispose of.
 */
using SkiaSharp;

namespace Bandwagon.Engine.Tests;

/// <summary>What a world looks like, in pixels.</summary>
internal static class Pictures
{
    public static SKSurface Surface(World world) => SKSurface.Create(new SKImageInfo((int)world.StageSize.X, (int)world.StageSize.Y));

    /// <summary>The whole stage, painted anew.</summary>
    public static uint[] Of(World world)
    {
        using var surface = Surface(world);
        new StageRenderer().Draw(world, surface.Canvas, (int)world.StageSize.X, (int)world.StageSize.Y, everything: true);
        return Pixels(surface);
    }

    public static uint[] Pixels(SKSurface surface)
    {
        using var pixels = surface.PeekPixels();
        // Copied, because the span points into the surface's memory.
        return pixels.GetPixelSpan<uint>().ToArray();
    }
}
