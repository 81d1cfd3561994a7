/*
 * Checks glows, rays and colour washes by reading back painted pixels. The light and ray tests
 * build one component and paint it directly, either into a bitmap through `Draw` or onto a surface
 * of their own, and compare colours by distance, by tile or by repetition. The wash test instead
 * runs frames and lets a `StageRenderer` paint the whole stage, because the flash changes with
 * time. Comparisons allow some tolerance where edges are smooth.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class LightTests : Canvas
{
    private static readonly Vector2 s_box = new(100, 100);

    /// <summary>
    /// Each row gives the expected alpha at five distances from the middle. With a hole of 0.5 the
    /// ring is empty up to 25 units, so the samples at 0 and 15 are 0 while the one at 40 is close
    /// to full.
    /// </summary>
    [Theory]
    [InlineData(0, 0, new[] { 255, 200, 130, 20, 0 })]
    [InlineData(0.5f, 0, new[] { 255, 255, 255, 90, 0 })]
    [InlineData(0.8f, 0.5f, new[] { 0, 0, 40, 240, 0 })]
    public void Light_gets_weaker_with_the_distance_and_a_ring_is_empty_inside(float core, float hole, int[] strength)
    {
        var light = Box("light", null, 0, 0, 100, 100).AddComponent<Light>(l => (l.Color, l.Core, l.Hole) = (SKColors.Red, core, hole));
        using var picture = Draw(light, s_box);
        for (var i = 0; i < strength.Length; i++)
        {
            // At 0, 15, 28, 40 and 50 units from the middle.
            var alpha = picture.GetPixel(Math.Min(99, 50 + new[] { 0, 15, 28, 40, 50 }[i]), 50).Alpha;
            Assert.InRange(alpha, strength[i] - 45, strength[i] + 45);
        }
        // Alpha 128 is about half of 255. The earlier bitmap keeps its full-strength pixels, so it
        // can serve as the measure after the colour has changed.
        light.Color = SKColors.Red.WithAlpha(128);
        Assert.InRange(Draw(light, s_box).GetPixel(90, 50).Alpha, picture.GetPixel(90, 50).Alpha / 2 - 2, picture.GetPixel(90, 50).Alpha / 2 + 2);
    }

    [Fact]
    public void Rays_can_fade_before_they_reach_the_edge()
    {
        var rays = Box("rays", null, 0, 0, 100, 100).AddComponent<Rays>(r =>
            (r.Color, r.RayColor, r.Count, r.Fade) = (SKColors.Transparent, SKColors.White, 2, new Vector2(10, 40)));
        using var picture = Draw(rays, s_box);
        // The step counts along x and y alike, so the true distance is about 1.41 times as long: 5
        // is 7 units out, before the fade starts at 10; 17 is 24, about halfway; 32 is 45, beyond
        // the end at 40.
        int At(int distance) => picture.GetPixel(50 + distance, 50 - distance).Alpha; // Straight along the first ray.
        Assert.InRange(At(5), 240, 255);
        Assert.InRange(At(17), 60, 200);
        Assert.Equal(0, At(32));
        // A fade that ends 40 units from the middle at (50, 50) leaves a square from 10 to 90.
        Assert.Equal(SKRect.Create(10, 10, 80, 80), rays.Reach(s_box));
    }

    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(2, 0.1f)]
    [InlineData(12, 0.42f)]
    [InlineData(14, -0.3f)]
    public void Rays_painted_bit_by_bit_are_the_same_as_at_once(int count, float centre)
    {
        const int Tile = 10;
        var rays = Box("rays", null, 0, 0, 100, 100).AddComponent<Rays>(r =>
            (r.Color, r.RayColor, r.Count, r.Angle, r.Centre) = (SKColors.Blue, SKColors.White, count, 6, new Vector2(0.5f, centre)));
        using var whole = Draw(rays, s_box);
        using var pieces = new SKBitmap(new SKImageInfo(100, 100));
        using var canvas = new SKCanvas(pieces);
        for (var i = 0; i < 100; i++)
        {
            // Clips only ever shrink by intersection, so each tile needs its own save and restore;
            // otherwise the second tile would be clipped to nothing. Tile 37, for example, starts
            // at (70, 30).
            canvas.Save();
            canvas.ClipRect(SKRect.Create(i % 10 * Tile, i / 10 * Tile, Tile, Tile));
            rays.Draw(canvas, s_box);
            canvas.Restore();
        }
        for (var i = 0; i < 10_000; i++)
        {
            var (one, other) = (whole.GetPixel(i % 100, i / 100), pieces.GetPixel(i % 100, i / 100));
            // Red alone tells the two apart: it is 0 in the blue ground and 255 in the white rays.
            Assert.InRange(Math.Abs(one.Red - other.Red), 0, 80); // Smooth edges may differ by a shade.
        }
    }

    /// <summary>Whatever moves in front of them lets them paint the same part again and again, and from some time on they copy it.</summary>
    [Theory]
    [InlineData(255, 0, 0)]
    [InlineData(255, 20, 0)]
    [InlineData(0, 0, 0)]
    [InlineData(255, 0, 90)]
    public void Rays_look_the_same_however_often_they_are_painted(byte ground, int left, float fade)
    {
        // `Paint` reads this variable when it runs, so changing it further down moves the later
        // paintings. The fractions keep the rays off whole pixels.
        var place = new Vector2(10.4f, 7.6f);
        var size = new Vector2(280.3f, 250.2f);
        Rays Make(int angle) => Box("rays", null, 0, 0, 300, 300).AddComponent<Rays>(r =>
            (r.Color, r.RayColor, r.Angle, r.Fade) = (SKColors.Blue.WithAlpha(ground), SKColors.White.WithAlpha(90), angle, new Vector2(fade / 2, fade)));
        uint[] Paint(Rays rays)
        {
            using var surface = SKSurface.Create(new SKImageInfo(300, 300));
            // Green shows through wherever the ground is transparent or the rays have faded, so a
            // wrong alpha changes the colour too.
            surface.Canvas.Clear(SKColors.Green);
            surface.Canvas.ClipRect(SKRect.Create(left, 0, 300, 300));
            surface.Canvas.Translate(place.X, place.Y);
            rays.Draw(surface.Canvas, size);
            return Pictures.Pixels(surface);
        }

        var rays = Make(0);
        var first = Paint(rays);
        // Enough repeats to get from painting afresh to copying, with the first painting as the
        // measure throughout.
        for (var i = 0; i < 12; i++)
            AssertAlike(first, Paint(rays));
        // A kept copy must not survive a new angle. The measure is a fresh component that has had
        // no chance to keep anything.
        rays.Angle = 10;
        AssertAlike(Paint(Make(10)), Paint(rays));
        for (var i = 0; i < 12; i++)
            Paint(rays);
        // After twelve more paintings a copy may exist again; half a pixel of shift must not bring
        // back the old one at the wrong place.
        place.X += 0.5f;
        AssertAlike(Paint(Make(10)), Paint(rays));

        // A smooth edge may be rounded differently.
        static void AssertAlike(uint[] expected, uint[] actual)
        {
            for (var i = 0; i < expected.Length; i++)
            {
                var (one, other) = ((SKColor)expected[i], (SKColor)actual[i]);
                Assert.InRange(Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue), 0, 10);
            }
        }
    }

    [Fact]
    public void A_wash_lies_on_the_picture_and_nowhere_else()
    {
        World.StageSize = s_box;
        var image = Box("image", null, 20, 20, 60, 60).AddComponent<Image>(i => (i.Sprite, i.Color) = ("box", SKColors.Blue));
        // Paints the whole stage anew on each call and reads one pixel at half height. The image
        // covers 20 to 80, so x = 50 lies on it and x = 5 beside it.
        SKColor At(int x)
        {
            using var surface = Pictures.Surface(World);
            new StageRenderer { BackColor = SKColors.Black }.Draw(World, surface.Canvas, 100, 100, everything: true);
            using var pixels = surface.PeekPixels();
            return pixels.GetPixelColor(x, 50);
        }

        Frames();
        Assert.Equal(SKColors.Blue, At(50));
        image.Flash(SKColors.White, 0.4f);
        Frames();
        // Blue has no red of its own, so a high red value can only come from the white wash.
        Assert.True(At(50).Red > 200, "It doesn't light up.");
        Assert.Equal(SKColors.Black, At(5));
        Seconds(0.5);
        Assert.Equal(SKColors.Blue, At(50));
    }
}
