/*
 * Checks how `StageRenderer` paints a whole stage: clipping, visibility, textured meshes and
 * graphics that throw. The tests build objects with `Box`, then call `Paint`, which runs the
 * frames first so that changes have taken effect before the renderer draws, and read the result
 * back with `Colors` or `IsSeen`. A test reuses one renderer and one surface for its successive
 * paintings, so what an earlier painting left behind would show up.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class RendererTests : Canvas
{
    [Fact]
    public void A_clip_cuts_to_its_sprite_and_leaves_what_lies_behind_it()
    {
        Assets.Write("sprites/table.txt", "disc Circle green none");
        Theme.Reload();
        Box("ground", null, 0, 0, 100, 100).AddComponent<Image>(i => (i.Sprite, i.Color) = ("box", SKColors.Blue));
        var mask = Box("mask", null, 0, 0, 100, 100).AddComponent<Clip>(c => c.Shape = "disc");
        // The sweep covers x from -50 to 50 and is taller than the mask. So (4, 4) is inside the
        // sweep but outside the disc, (30, 50) is inside both, and (70, 50) is right of the sweep.
        Box("sweep", mask.Object, -50, 0, 100, 200).AddComponent<Image>(i => (i.Sprite, i.Color) = ("box", SKColors.Red));
        using var surface = Pictures.Surface(World);
        var renderer = new StageRenderer();
        Paint(renderer, surface);
        Assert.Equal([SKColors.Blue, SKColors.Red, SKColors.Blue], Colors(surface, (4, 4), (30, 50), (70, 50)));

        // Without a shape the clip cuts to its plain box, so the corner at (4, 4) turns red while
        // (70, 50) stays blue.
        mask.Shape = null;
        Paint(renderer, surface);
        Assert.Equal([SKColors.Red, SKColors.Red, SKColors.Blue], Colors(surface, (4, 4), (30, 50), (70, 50)));
    }

    [Fact]
    public void A_graphic_knows_whether_it_was_in_view()
    {
        var window = Box("window", null, 0, 0, 100, 100);
        window.AddComponent<Clip>();
        var image = Box("image", window, 0, 0, 50, 50).AddComponent<Image>(i => i.Sprite = "box");
        // A graphic counts as seen until a painting has shown otherwise.
        Assert.True(image.IsSeen);
        using var surface = Pictures.Surface(World);
        var renderer = new StageRenderer();
        // At 40 the image still lies within the 100 wide window, at 200 it is wholly outside. The
        // last step brings it back, so being out of view must not be final.
        foreach (var (x, isSeen) in new[] { (0f, true), (40f, true), (200f, false), (10f, true) })
        {
            image.Object.Position = new(x, 0);
            Paint(renderer, surface);
            Assert.Equal(isSeen, image.IsSeen);
        }
    }

    /// <summary>
    /// Vertex colours multiply the texture: 255 times 128 / 255 gives 128, hence 0x80 in place of
    /// 0xFF.
    /// </summary>
    [Theory]
    [InlineData(false, 0xFFFF0000, 0xFF0000FF)]
    [InlineData(true, 0xFF800000, 0xFF000080)]
    public void A_mesh_takes_its_texture_along(bool isShaded, uint left, uint right)
    {
        Assets.Write("sprites/flag.svg", """
            <svg xmlns='http://www.w3.org/2000/svg' width='20' height='10'>
              <rect width='10' height='10' fill='#F00'/><rect x='10' width='10' height='10' fill='#00F'/>
            </svg>
            """);
        Theme.Reload();
        var mesh = Box("mesh", null, 0, 0, 100, 100).AddComponent<MeshGraphic>(m =>
        {
            m.Texture = "flag";
            m.TextureCoordinates = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];
            // Two triangles share the diagonal from corner 0 to corner 2 and together make the
            // square.
            m.Triangles = [0, 1, 2, 0, 2, 3];
            m.Colors = isShaded ? [.. Enumerable.Repeat(new SKColor(128, 128, 128), 4)] : [];
        });
        using var surface = Pictures.Surface(World);
        var renderer = new StageRenderer();
        // The second round moves the vertices 200 to the right, outside the object's own box,
        // where the mesh must still be painted.
        foreach (var shift in new[] { 0, 200 })
        {
            mesh.Vertices = [new(shift, 0), new(shift + 100, 0), new(shift + 100, 100), new(shift, 100)];
            mesh.Redraw();
            Paint(renderer, surface);
            Assert.Equal([(SKColor)left, (SKColor)right], Colors(surface, (shift + 25, 50), (shift + 75, 50)));
        }
        // The old place shows the background again, so nothing of the first painting is left.
        Assert.Equal([renderer.BackColor], Colors(surface, (25, 50)));
    }

    [Fact]
    public void One_that_fails_costs_only_itself()
    {
        Theme.Reload();
        var row = Box("row", null, 0, 0, 100, 50);
        row.AddComponent<Stack>(s => s.Direction = Direction.Right);
        new SceneObject("broken", row).AddComponent<Broken>();
        new SceneObject("sound", row) { Size = new(50, 50) }.AddComponent<Image>(i => (i.Sprite, i.Color) = ("box", SKColors.Red));
        using var surface = Pictures.Surface(World);
        var renderer = new StageRenderer();
        for (var frame = 0; frame < 10; frame++)
        {
            // Asks for a new layout in each of the ten frames, so the failing object gets measured
            // again and again. Two messages in all mean that failures are not logged anew per
            // frame.
            row.LayoutChanged();
            Paint(renderer, surface);
        }
        Assert.Equal([SKColors.Red], Colors(surface, (25, 25)));
        Assert.Equal(2, Errors.Count());
    }

    private void Paint(StageRenderer renderer, SKSurface surface)
    {
        Frames();
        renderer.Draw(World, surface.Canvas, 540, 960);
    }

    private static SKColor[] Colors(SKSurface surface, params (int X, int Y)[] points)
    {
        using var pixels = surface.PeekPixels();
        return [.. points.Select(p => pixels.GetPixelColor(p.X, p.Y))];
    }

    /// <summary>
    /// Throws both while it is measured and while its reach is asked for, which makes layout and
    /// painting fail separately. `Draw` itself does nothing.
    /// </summary>
    private sealed class Broken : Graphic, IMeasured
    {
        public Vector2 Measure(Vector2 room) => throw new InvalidOperationException("no size");

        public override SKRect Reach(Vector2 size) => throw new InvalidOperationException("no place");

        public override void Draw(SKCanvas canvas, Vector2 size)
        {
        }
    }
}
