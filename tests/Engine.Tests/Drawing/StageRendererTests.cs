using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class StageRendererTests : Canvas
{
    [Fact]
    public void What_is_painted_piece_by_piece_looks_like_the_whole()
    {
        var chance = new Random(1);
        var faded = new SceneObject("faded").AddComponent<Group>();
        var cut = Box("cut", null, 50, 50, 300, 300).AddComponent<Clip>();
        var parents = new[] { null, faded.Object, cut.Object };
        var images = Enumerable.Range(0, 24).Select(i => Box($"{i}", parents[i % 3], chance.Next(300), chance.Next(500), 40 + chance.Next(400), 40 + chance.Next(400))
            .AddComponent<Image>(image => image.Sprite = i % 2 == 0 ? "button-green" : "box")).ToArray();
        Box("shade", null, 100, 100, 300, 400).AddComponent<Image>(image => (image.Sprite, image.Color) = ("box", SKColors.Black.WithAlpha(160)));
        var highlight = new SceneObject("highlight").AddComponent<Highlight>();
        using var kept = Pictures.Surface(World);
        var renderer = new StageRenderer();
        Action<Image>[] changes =
        [
            i => highlight.Of = highlight.Of == null ? i.Object : null,
            i => i.Object.Position += new Vector2(chance.Next(-20, 20) / 2f, chance.Next(-20, 20) / 2f),
            i => i.Color = new SKColor((uint)chance.Next()).WithAlpha((byte)(chance.Next(2) == 0 ? 255 : 120)),
            i => i.Object.SetActive(!i.Object.ActiveSelf),
            i => i.Object.SiblingIndex = chance.Next(8),
            i => i.Object.Rotation = chance.Next(2) * 90,
            i => i.Pressed = chance.Next(2),
            _ => faded.Alpha = chance.Next(3) / 2f,
            _ => cut.Radius = chance.Next(2) * 100,
        ];
        for (var round = 0; round < 60; round++)
        {
            for (var frame = 0; frame < 4; frame++)
            {
                changes[chance.Next(changes.Length)](images[chance.Next(images.Length)]);
                Frames();
                renderer.Draw(World, kept.Canvas, 540, 960);
            }
            // Where an area ends in the middle of a smooth edge, its shades may be a little off.
            Assert.DoesNotContain(Pictures.Of(World).Zip(Pictures.Pixels(kept)), p => p.First != p.Second && Difference(p.First, p.Second) > 64);
        }
    }

    [Fact]
    public void What_moves_behind_a_window_is_painted_when_the_window_goes()
    {
        var behind = Box("behind", null, 100, 100, 100, 100).AddComponent<Image>(image => (image.Sprite, image.Color) = ("box", SKColors.Red));
        var window = Box("window", null, 0, 0, 540, 900).AddComponent<Image>(image => (image.Sprite, image.Color) = ("box", SKColors.Blue));
        using var kept = Pictures.Surface(World);
        var renderer = new StageRenderer();
        Frames();
        renderer.Draw(World, kept.Canvas, 540, 960);
        behind.Object.Position = new(300, 300);
        Frames();
        Assert.False(renderer.Draw(World, kept.Canvas, 540, 960));
        window.Object.SetActive(false);
        Frames();
        renderer.Draw(World, kept.Canvas, 540, 960);
        Assert.Equal(Pictures.Of(World), Pictures.Pixels(kept));
    }

    /// <summary>Also while its list scrolls, and cut where the list ends.</summary>
    [Fact]
    public void A_highlight_stays_bright_in_its_place()
    {
        var list = Box("list", null, 100, 100, 200, 200);
        list.AddComponent<Clip>();
        var row = Box("row", list, 0, 150, 200, 100);
        row.AddComponent<Image>(image => (image.Sprite, image.Color) = ("box", SKColors.White));
        new SceneObject("shade").AddComponent<Image>(image => (image.Sprite, image.Color, image.TakesPointer) = ("box", SKColors.Black, false));
        new SceneObject("highlight").AddComponent<Highlight>().Of = row;
        using var kept = Pictures.Surface(World);
        var renderer = new StageRenderer();
        var bright = new List<int>();
        foreach (var y in new[] { 150, 50, 0, -250 })
        {
            row.Position = new(0, y);
            Frames();
            renderer.Draw(World, kept.Canvas, 540, 960);
            bright.Add(Pictures.Pixels(kept).Count(pixel => pixel == SKColors.White));
        }
        list.SetActive(false);
        row.Position = default;
        Frames();
        renderer.Draw(World, kept.Canvas, 540, 960);
        bright.Add(Pictures.Pixels(kept).Count(pixel => pixel == SKColors.White));
        Assert.Equal([200 * 50, 200 * 100, 200 * 100, 0, 0], bright);
    }

    /// <summary>New pictures that a frame has no time for come in the next ones, and then all is as it should be.</summary>
    [Fact]
    public void A_screen_with_many_new_pictures_is_complete_after_some_frames()
    {
        using var kept = Pictures.Surface(World);
        var renderer = new StageRenderer { TimeForNew = 1e-9 }; // One in each frame.
        renderer.Draw(World, kept.Canvas, 540, 960);
        for (var i = 0; i < 5; i++)
            Box($"{i}", null, 20, i * 100, 100, 60 + i).AddComponent<Image>(image => image.Sprite = "button-green");
        var seen = new List<int>();
        do
        {
            Frames();
            seen.Add(Enumerable.Range(0, 5).Count(i => Pictures.Pixels(kept)[(((i * 100) + 30) * 540) + 60] != Pictures.Pixels(kept)[0]));
        }
        while (renderer.Draw(World, kept.Canvas, 540, 960));
        Assert.Equal([0, 1, 2, 3, 4, 5], seen);
    }

    /// <summary>One picture stands for it on its way, and the frame in which that goes must not lack a thing.</summary>
    [Fact]
    public void What_springs_in_keeps_all_that_it_has_shown_once()
    {
        using var kept = Pictures.Surface(World);
        var renderer = new StageRenderer { TimeForNew = 1e-9 };
        renderer.Draw(World, kept.Canvas, 540, 960);
        var window = Box("window", null, 100, 200, 300, 400);
        window.AddComponent<Image>(image => image.Sprite = "box");
        var buttons = Enumerable.Range(0, 4).Select(i => Box($"{i}", window, 50, 90 * i, 100, 60)).ToArray();
        foreach (var button in buttons)
            button.AddComponent<Image>(image => image.Sprite = "button-green");
        var spring = window.SpringIn(0.3f);
        var seen = new List<int>();
        while (spring.IsRunning)
        {
            Frames();
            renderer.Draw(World, kept.Canvas, 540, 960);
            seen.Add(buttons.Count(button => IsGreen(Pictures.Pixels(kept), button.StageRect)));
        }
        Assert.Equal([0, 4], new[] { seen[0], seen[^1] });
        Assert.Equal(seen.Order(), seen);
        Assert.True(window.Scale == Vector2.One);
        Assert.DoesNotContain(Pictures.Of(World).Zip(Pictures.Pixels(kept)), p => Difference(p.First, p.Second) > 64);
    }

    private static bool IsGreen(uint[] pixels, SKRect box)
    {
        var (red, green) = (pixels[((int)box.MidY * 540) + (int)box.MidX] & 255, (pixels[((int)box.MidY * 540) + (int)box.MidX] >> 8) & 255);
        return green > red + 40;
    }

    private static int Difference(uint a, uint b) =>
        Enumerable.Range(0, 4).Max(channel => Math.Abs((int)((a >> (8 * channel)) & 255) - (int)((b >> (8 * channel)) & 255)));
}
