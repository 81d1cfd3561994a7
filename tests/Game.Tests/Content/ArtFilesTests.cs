/*
 * Draws every figure, wardrobe piece and particle effect into a small picture and fails when
 * nothing shows or when anything but an Info line is logged. The theories take their names from
 * the rigs and effects themselves, so new art is tested without a change here. A test puts one
 * object into the world, changes its look, and calls AssertPaints, which moves time on by a tenth
 * of a second and renders. AssertWhole then checks on a larger picture that a figure keeps within
 * the area it asks for.
 */
using System.Numerics;
using System.Text.Json;
using Bandwagon.Engine;
using SkiaSharp;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Every figure in every skin, face and move, and every particle effect, finds all that its file names.</summary>
public sealed class ArtFilesTests : IDisposable
{
    // Small, for there are thousands of pictures.
    private const int Width = 100;
    private const int Height = 125;

    /// <summary>
    /// Twice the picture's size, 200 by 250, so AssertPaints draws at half scale. It has to exist
    /// before a test makes its SceneObject, which is never handed to it.
    /// </summary>
    private readonly World _world = new() { StageSize = new Vector2(Width, Height) * 2 };
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(Width, Height));
    /// <summary>
    /// Catches what a picture cannot show: a figure with one missing part still paints something,
    /// but the log tells of it.
    /// </summary>
    private readonly LogCapture _log = new();

    public static TheoryData<string> Figures => [.. FigureRig.Names];

    public static TheoryData<string> Effects => [.. ParticleSystem.EffectNames];

    [Theory]
    [MemberData(nameof(Figures))]
    public void Figure(string name)
    {
        var rig = FigureRig.Get(name);
        Assert.NotNull(rig);
        var figure = new SceneObject(name).AddComponent<Figure>(f => f.Rig = name);
        var strangers = name == "person" ? 60 : 2; // They all come out of the wardrobe that the others share.
        var skins = rig.SkinNames.Concat(Enumerable.Range(0, strangers).Select(i => $"@{i}"));
        if (name == "gear_piece")
            skins = rig.SkinNames.Where(skin => skin != FigureRig.Original); // Each skin is one thing, and without one there is nothing.
        foreach (var skin in skins)
        {
            figure.Skin = skin;
            AssertPaints(skin);
        }
        // Faces are tried in the last skin from above, and moves in the last skin and face, not in
        // all combinations.
        foreach (var face in rig.FaceNames)
        {
            figure.Face = face;
            AssertPaints(face);
        }
        foreach (var move in rig.MoveNames)
        {
            figure.Play(move);
            figure.View = move; // Some have a view of their own.
            // Twelve steps of 0.1 seconds follow a move for 1.2 seconds. AssertWhole is slower, so
            // it looks at each third step; it does not advance time and sees the same moment as
            // AssertPaints.
            for (var i = 0; i < 12; i++)
            {
                AssertPaints(move);
                if (i % 3 == 0)
                    AssertWhole(figure, move);
            }
        }
        Assert.DoesNotContain(_log.Lines, l => !l.StartsWith("Info", StringComparison.Ordinal));
    }

    /// <summary>All that hangs in the wardrobe can be put on, also what nobody wears yet.</summary>
    [Fact]
    public void Wardrobe()
    {
        var figure = new SceneObject("person").AddComponent<Figure>(f => f.Rig = "person");
        // Shelves named without a side are worn on the right one; other names are the name of the
        // part itself.
        var parts = new Dictionary<string, string> { ["brows"] = "brows_right", ["hand"] = "hand_right", ["prop"] = "prop_right", ["arms"] = "arms_right" };
        foreach (var file in AssetFiles.List("figures/wardrobe"))
        {
            using var shelf = JsonDocument.Parse(AssetFiles.ReadText(file)!);
            foreach (var drawing in shelf.RootElement.GetProperty("drawings").EnumerateObject().Select(d => d.Name))
            {
                // The name is cut at `/` and `@`: `hand/x@back` gives the shelf `hand`, worn as
                // hand_right, and the variant `x`. A variant `*` is asked for as empty text.
                var (part, variant) = drawing.Split('/', '@') is [var p, var v, ..] ? (parts.GetValueOrDefault(p, p), v) : default;
                figure.Behind = drawing.EndsWith("@back", StringComparison.Ordinal);
                figure.Wear(part!, variant == "*" ? "" : variant!);
                AssertPaints(drawing);
                // Taken off again, or the next drawing could paint nothing and still pass because
                // of this one.
                figure.Wear(part!, "");
            }
        }
        Assert.DoesNotContain(_log.Lines, l => !l.StartsWith("Info", StringComparison.Ordinal));
    }

    [Theory]
    [MemberData(nameof(Effects))]
    public void Effect(string name)
    {
        new SceneObject(name).AddComponent<ParticleSystem>(s => s.Effect = name);
        // Gives the particles half a second to appear; at the very start there may be none to see.
        for (var i = 0; i < 5; i++)
            _world.Advance(0.1);
        AssertPaints(name);
        Assert.DoesNotContain(_log.Lines, l => !l.StartsWith("Info", StringComparison.Ordinal));
    }

    public void Dispose()
    {
        _log.Dispose();
        _surface.Dispose();
        _world.Dispose();
    }

    /// <summary>Only its feet may be cut off: at its other sides a figure asks for a little more than it paints.</summary>
    private void AssertWhole(Figure figure, string what)
    {
        var (width, height) = ((int)_world.StageSize.X, (int)_world.StageSize.Y);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        new StageRenderer { BackColor = SKColors.Black }.Draw(_world, surface.Canvas, width, height, everything: true);
        using var pixels = surface.PeekPixels();
        var colors = pixels.GetPixelSpan<uint>().ToArray();
        // Drawn in by half a unit on each side before rounding, so that the edge tested lies just
        // within the area asked for.
        var box = SKRectI.Round(SKRect.Inflate(figure.Reach(_world.StageSize), -0.5f, -0.5f));
        // Points outside the picture count as empty. Opaque black is the background, and the
        // pixels lie row after row.
        bool IsEmpty(int x, int y) => x < 0 || y < 0 || x >= width || y >= height || colors[(y * width) + x] == 0xFF000000;
        for (var x = box.Left; x < box.Right; x++)
            Assert.True(IsEmpty(x, box.Top), $"{what} is cut off at {x}, {box.Top}.");
        // Right is exclusive, hence the column before it. The bottom row is left out on purpose,
        // for the feet.
        for (var y = box.Top; y < box.Bottom; y++)
            Assert.True(IsEmpty(box.Left, y) && IsEmpty(box.Right - 1, y), $"{what} is cut off beside {y}.");
    }

    private void AssertPaints(string what)
    {
        // The step lets a new skin, face or move take hold before it is drawn. The surface is
        // shared by all calls, so Draw has to cover it with black each time, or an older picture
        // would pass for this one.
        _world.Advance(0.1);
        new StageRenderer { BackColor = SKColors.Black }.Draw(_world, _surface.Canvas, Width, Height, everything: true);
        using var pixels = _surface.PeekPixels();
        Assert.True(pixels.GetPixelSpan<uint>().IndexOfAnyExcept(0xFF000000) >= 0, $"{what} paints nothing.");
    }
}
