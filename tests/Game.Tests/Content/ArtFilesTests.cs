using System.Numerics;
using Bandwagon.Engine;
using SkiaSharp;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Every figure in every skin, face and move, and every particle effect, finds all that its file names.</summary>
public sealed class ArtFilesTests : IDisposable
{
    private readonly World _world = new() { StageSize = new Vector2(200, 250) };
    private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(200, 250));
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
        foreach (var skin in rig.SkinNames.Concat(Enumerable.Range(0, 60).Select(i => $"@{i}")))
        {
            figure.Skin = skin;
            AssertPaints(skin);
        }
        foreach (var face in rig.FaceNames)
        {
            figure.Face = face;
            AssertPaints(face);
        }
        foreach (var move in rig.MoveNames)
        {
            figure.Play(move);
            for (var i = 0; i < 12; i++)
                AssertPaints(move);
        }
        Assert.DoesNotContain(_log.Lines, l => !l.StartsWith("Info", StringComparison.Ordinal));
    }

    [Theory]
    [MemberData(nameof(Effects))]
    public void Effect(string name)
    {
        new SceneObject(name).AddComponent<ParticleSystem>(s => s.Effect = name);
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

    private void AssertPaints(string what)
    {
        _world.Advance(0.1);
        new StageRenderer { BackColor = SKColors.Black }.Draw(_world, _surface.Canvas, 200, 250, everything: true);
        using var pixels = _surface.PeekPixels();
        Assert.True(pixels.GetPixelSpan<uint>().IndexOfAnyExcept(0xFF000000) >= 0, $"{what} paints nothing.");
    }
}
