/*
 * Checks where sprites come from and how they look: drawings, glyph tables, theme shapes and
 * downloaded bundles. A typical test writes an asset, reloads the theme, makes an image with
 * `Show`, paints it with `Draw` at a chosen size and then reads pixels, the `Ink` box or the
 * logged `Errors`. Broken assets are expected to paint a visible substitute and log a message, not
 * to throw. The later tests cover stretching, pressing, partial filling and the limit on cached
 * pictures.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class SpriteTests : Canvas
{
    /// <summary>
    /// In turn: a name without an asset, a drawing that breaks off, a picture file that holds only
    /// text, and a table line with an unknown glyph.
    /// </summary>
    [Theory]
    [InlineData("nowhere", null, null)]
    [InlineData("drawing", "sprites/drawing.svg", "<svg")]
    [InlineData("photo", "sprites/photo.png", "no picture")]
    [InlineData("badge", "sprites/table.txt", "badge NoSuchGlyph green square")]
    public void A_missing_or_broken_one_is_named_once_and_seen(string name, string? file, string? text)
    {
        if (file is not null)
            Assets.Write(file, text!);
        Theme.Reload();
        var image = Show(name);
        Assert.False(Ink(Draw(image, new Vector2(50, 50))).IsEmpty);
        // A second size makes the image paint afresh, which must not log the same problem again.
        Assert.False(Ink(Draw(image, new Vector2(80, 80))).IsEmpty);
        Assert.Single(Errors, e => e.Contains($"\"{name}\""));
    }

    [Fact]
    public void A_drawing_has_groups_gradients_lines_and_cuts()
    {
        // The view starts at x = -10 and is painted at its own size, so a painted x is the
        // drawing's x plus 10. The gradients and the clip are defined after their use, so
        // references must work forwards. The rectangle in the comment would cover the whole view
        // if it were read.
        Assets.Write("sprites/drawing.svg", """
            <?xml version="1.0"?>
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 0 60 20">
              <!-- <rect width="60" height="20"/> -->
              <g transform="translate(-10 0) scale(2)" fill="url(#fall)"><rect width="5" height="10"/></g>
              <g clip-path="url(#left)" fill="#F00" fill-opacity=".5"><circle cx="5" cy="10" r="5"/></g>
              <path d="M20 0V20" stroke="#0F0" stroke-width="4" fill="none" transform="rotate(180 20 10)"/>
              <g opacity=".5"><ellipse cx="40" cy="10" rx="8" ry="4" fill="url(#glow)"/></g>
              <defs>
                <linearGradient id="fall" x2="0" y2="1"><stop offset=".5" stop-color="#00F"/><stop offset=".5" stop-color="#0F0"/></linearGradient>
                <radialGradient id="glow" gradientUnits="userSpaceOnUse" cx="40" cy="10" r="50">
                  <stop offset="0" stop-color="#FF0"/><stop offset="1" stop-color="#FF0"/>
                </radialGradient>
                <clipPath id="left"><rect width="5" height="20"/></clipPath>
              </defs>
            </svg>
            """);
        Theme.Reload();
        var picture = Draw(Show("drawing"), new Vector2(60, 20));
        // In pairs: the step from blue to green at half height; the half-transparent circle, cut
        // away right of x = 15; the line, 4 wide around x = 30; the half-transparent yellow
        // ellipse, which ends 4 units below the middle.
        Assert.Equal(
            [0xFF0000FF, 0xFF00FF00, 0x80FF0000, 0, 0xFF00FF00, 0, 0x80FFFF00, 0],
            new (int X, int Y)[] { (5, 5), (5, 15), (13, 10), (17, 10), (31, 10), (34, 10), (50, 10), (50, 18) }.Select(at => (uint)picture.GetPixel(at.X, at.Y)));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The last row names nothing, and since any message contains the empty text, it only checks
    /// that the unclosed group leads to exactly one error.
    /// </summary>
    [Theory]
    [InlineData("<text>X</text>", "<text>")]
    [InlineData("<rect width='5' height='5' fill='url(#lost)'/>", "url(#lost)")]
    [InlineData("<rect width='5' height='5' fill='sienna'/>", "sienna")]
    [InlineData("<rect style='fill:#F00' width='5' height='5'/>", "style=")]
    [InlineData("<rect width=5 height=5/>", "<rect width=5")]
    [InlineData("<g>", "")]
    public void What_a_drawing_cannot_have_is_named(string content, string named)
    {
        Assets.Write("sprites/drawing.svg", $"<svg viewBox='0 0 9 9'>{content}</svg>");
        Theme.Reload();
        Assert.False(Ink(Draw(Show("drawing"), new Vector2(50, 50))).IsEmpty);
        Assert.Contains(named, Assert.Single(Errors));
    }

    [Fact]
    public void A_bad_line_in_a_table_costs_only_itself()
    {
        Assets.Write("sprites/table.txt", "# name glyph colours frame\nbad line\n\nstar  Star  green  round\n");
        Theme.Reload();
        Assert.True(Sprites.Exists("star"));
        Assert.False(Sprites.Exists("bad"));
        Assert.Contains("line 2", Assert.Single(Errors));
    }

    [Fact]
    public void A_downloaded_one_takes_the_place_of_the_built_in_one()
    {
        Assets.Write("sprites/table.txt", "star  Star  green  none\nsun  WhiteBalanceSunny  green  none");
        Assert.Equal(new Vector2(24), Sprites.Get("star").Size);
        // The drawing lies in a subfolder but still answers to "star". No reload follows, so
        // setting the bundles must itself put an end to the sprite found just before.
        AssetFiles.Bundles = [AssetBundle.Open(new MemoryStream(AssetBundle.Pack([KeyValuePair.Create(
            "sprites/event/star.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='7' height='5'><rect width='7' height='5'/></svg>"u8.ToArray())])))!];
        Assert.Equal(new Vector2(7, 5), Sprites.Get("star").Size);
        // A bundle replaces single names; what it lacks still comes from the table.
        Assert.True(Sprites.Exists("sun"));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The three points of each row lie at or before the start, halfway, and at or past the end. In
    /// the last row the transform moves the centre from y = 25 to 50 and doubles the radius
    /// downwards to 80, so (50, 90) is halfway, while (95, 50) is already past the 40 that still
    /// holds sideways.
    /// </summary>
    [Theory]
    [InlineData("<linearGradient id='g' x1='0' y1='0' x2='0' y2='1'>", 50, 0, 50, 50, 50, 99)]
    [InlineData("<linearGradient id='g' x1='0' x2='1' y1='0' y2='0'>", 0, 50, 50, 50, 99, 50)]
    [InlineData("<linearGradient id='g' gradientUnits='userSpaceOnUse' x1='20' y1='20' x2='80' y2='80'>", 10, 10, 50, 50, 90, 90)]
    [InlineData("<radialGradient id='g' gradientUnits='userSpaceOnUse' cx='50' cy='50' r='40'>", 50, 50, 70, 50, 99, 99)]
    [InlineData("<radialGradient id='g' gradientUnits='userSpaceOnUse' cx='50' cy='25' r='40' gradientTransform='scale(1 2)'>", 50, 50, 50, 90, 95, 50)]
    public void A_gradient_of_a_drawing_leads_from_its_first_colour_to_its_last(string gradient, int x0, int y0, int x1, int y1, int x2, int y2)
    {
        // Cuts out the element's name, such as "linearGradient", which the closing tag needs.
        var kind = gradient[1..gradient.IndexOf(' ')];
        Assets.Write("sprites/sky.svg", $"""
            <svg xmlns='http://www.w3.org/2000/svg' width='100' height='100'>{gradient}
              <stop offset='0' stop-color='#FF0000'/><stop offset='1' stop-color='#0000FF'/></{kind}>
              <rect width='100' height='100' fill='url(#g)'/></svg>
            """);
        Theme.Reload();
        var drawn = Draw(Show("sky"), new Vector2(100));
        Assert.InRange(drawn.GetPixel(x0, y0).Red, 250, 255);
        // Halfway between red and blue both channels are near 127, give or take ten.
        Assert.InRange(drawn.GetPixel(x1, y1).Red, 118, 137);
        Assert.InRange(drawn.GetPixel(x1, y1).Blue, 118, 137);
        Assert.InRange(drawn.GetPixel(x2, y2).Blue, 250, 255);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.5f)]
    public void A_stretched_shape_keeps_its_ends(float scale)
    {
        var narrow = Draw(Show("button-green"), new Vector2(60, 40), scale: scale);
        var wide = Draw(Show("button-green"), new Vector2(500, 40), scale: scale);
        // The left half must match counted from the left edge and the right half counted from the
        // right edge. In between, the narrow picture's middle column must repeat: at scale 1 that
        // is column 30, across 30 to 469 of the wide one.
        for (var y = 0; y < narrow.Height; y++)
        {
            for (var x = 0; x < narrow.Width / 2; x++)
            {
                Assert.Equal(narrow.GetPixel(x, y), wide.GetPixel(x, y));
                Assert.Equal(narrow.GetPixel(narrow.Width - 1 - x, y), wide.GetPixel(wide.Width - 1 - x, y));
            }
            for (var x = narrow.Width / 2; x < wide.Width - (narrow.Width / 2); x++)
                Assert.Equal(narrow.GetPixel(narrow.Width / 2, y), wide.GetPixel(x, y));
        }
    }

    [Fact]
    public void A_pressed_button_sinks_onto_its_lip()
    {
        var button = Show("button-green");
        var free = Draw(button, new Vector2(60, 40));
        button.Pressed = 1;
        var pressed = Draw(button, new Vector2(60, 40));
        // The button sinks by 5, so what was at 20 is now at 25. The top layer ends 5 above the
        // bottom, at 35, which leaves the lip visible at 38 until the press covers it with what
        // was at 33.
        Assert.Equal(free.GetPixel(30, 20), pressed.GetPixel(30, 25));
        Assert.Equal(Theme.Color("green-lip"), free.GetPixel(30, 38));
        Assert.Equal(free.GetPixel(30, 33), pressed.GetPixel(30, 38));
    }

    [Fact]
    public void What_stands_on_a_button_sinks_with_it()
    {
        var button = Box("button", null, 20, 20, 100, 60).AddComponent<Image>(i => i.Sprite = "button-green");
        var label = Box("label", button.Object, 30, 20, 40, 10).AddComponent<Image>(i => (i.Sprite, i.Color) = ("box", SKColors.Red));
        Theme.Reload();
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        var renderer = new StageRenderer();
        // The label lies 20 below the button's top, which is itself at 20, so it starts at 40, and
        // at 45 when pressed. The third step checks that releasing brings it back.
        foreach (var (pressed, top) in new[] { (0f, 40), (1f, 45), (0f, 40) })
        {
            button.Pressed = pressed;
            Frames();
            renderer.Draw(World, surface.Canvas, 540, 960);
            using var pixels = surface.PeekPixels();
            // Evaluated only in the comparison below, which therefore has to run before the pixels
            // are disposed at the end of the round.
            var red = Enumerable.Range(0, 100).Where(y => pixels.GetPixelColor(70, y) == SKColors.Red);
            Assert.Equal(Enumerable.Range(top, 10), red);
        }
        // The box still has the 20 it was given, so pressing and releasing leaves no shift in the
        // layout.
        Assert.Equal(20, label.Object.Box.Top);
    }

    /// <summary>
    /// A quarter by the clock is the upper right quadrant, and a quarter from the bottom is the
    /// lowest 10 of 40. A share of 0 paints nothing, which `Ink` reports as an empty box. One
    /// percent of the 200 wide button would be 2 units, yet 40 are painted.
    /// </summary>
    [Theory]
    [InlineData("badge", FillFrom.Left, 0.5f, 0, 0, 20, 40)]
    [InlineData("badge", FillFrom.Bottom, 0.25f, 0, 30, 40, 40)]
    [InlineData("badge", FillFrom.Clock, 0.25f, 20, 0, 40, 20)]
    [InlineData("badge", FillFrom.Left, 0, 0, 0, 0, 0)]
    [InlineData("button-green", FillFrom.Left, 0.5f, 0, 0, 100, 40)]
    [InlineData("button-green", FillFrom.Left, 0.01f, 0, 0, 40, 40)] // Its ends stay round.
    public void An_image_is_filled_in_part(string sprite, FillFrom from, float share, int left, int top, int right, int bottom)
    {
        Assets.Write("sprites/table.txt", "badge Star green square");
        Theme.Reload();
        var image = Show(sprite);
        (image.FillFrom, image.Fill) = (from, share);
        Assert.Equal(new SKRectI(left, top, right, bottom), Ink(Draw(image, new Vector2(sprite == "badge" ? 40 : 200, 40))));
    }

    [Fact]
    public void A_very_wide_drawing_has_no_seams()
    {
        Assets.Write("sprites/slope.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='1400' height='70'><path d='M0 70 L1400 0 V70 Z' fill='#FF0000'/></svg>");
        Theme.Reload();
        var slope = Show("slope");
        slope.Color = SKColors.White.WithAlpha(254);
        var drawn = Draw(slope, new Vector2(1400, 70));
        // The slope's edge lies at 70 - x / 20, so at x = 700 the first painted pixel must be
        // between 33 and 36. A gap in a column would push it down or leave none to find. The first
        // ten columns are skipped because the wedge is less than half a unit thick there.
        for (var x = 10; x < 1400; x++)
            Assert.InRange(Enumerable.Range(0, 70).First(y => drawn.GetPixel(x, y).Alpha > 120), 68 - (x / 20), 71 - (x / 20));
    }

    [Fact]
    public void Finished_pictures_take_no_more_than_allowed()
    {
        // The limit is shared by all sprites, so it is put back in the `finally` block even when
        // the check fails; otherwise later tests would run with the small one.
        var before = Sprites.MaxCachedBytes;
        try
        {
            Sprites.MaxCachedBytes = 200_000;
            // A hundred different heights ask for a hundred different pictures, so older ones have
            // to give way.
            for (var height = 20; height < 120; height++)
                Draw(Show("button-green"), new Vector2(200, height));
            // The lower bound of 1 rules out keeping to the limit by caching nothing at all.
            Assert.InRange(Sprites.CachedBytes, 1, 200_000);
        }
        finally
        {
            Sprites.MaxCachedBytes = before;
        }
    }

    /// <summary>
    /// The 100 by 100 box is only a place to live: tests that call `Draw` pass the size to paint
    /// themselves.
    /// </summary>
    private static Image Show(string sprite)
    {
        var image = Box("image", null, 0, 0, 100, 100).AddComponent<Image>();
        image.Sprite = sprite;
        return image;
    }
}
