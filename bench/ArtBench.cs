using System.Numerics;
using Bandwagon.Engine;
using BenchmarkDotNet.Attributes;
using SkiaSharp;

namespace Bandwagon.Bench;

/// <summary>One new picture of a figure or an effect on the processor, as large as it is on a stage of 540 x 960.</summary>
public class ArtBench
{
    private World _world = null!;
    private SKSurface _surface = null!;
    private Graphic _graphic = null!;

    [Params("candidate 280 346", "worker_chef 80 96", "confetti 540 960", "moneyburst_pfx 200 200")]
    public string What = "";

    [GlobalSetup]
    public void Setup()
    {
        var words = What.Split(' ');
        _world = new World();
        _surface = SKSurface.Create(new SKImageInfo(540, 960));
        var o = new SceneObject(words[0]).Place(new Vector2(0.5f, 0.5f), new Vector2(int.Parse(words[1]), int.Parse(words[2])));
        _graphic = FigureRig.Names.Contains(words[0])
            ? o.AddComponent<Figure>(f => f.Rig = words[0])
            : o.AddComponent<ParticleSystem>(s => (s.Effect, s.Seed) = (words[0], 1));
        for (var i = 0; i < 20; i++)
            _world.Advance(1 / 60.0);
    }

    [Benchmark]
    public void Paint()
    {
        // Changes nothing but asks for a new picture.
        if (_graphic is Figure figure)
            figure.Face = figure.Face;
        var canvas = _surface.Canvas;
        canvas.Save();
        canvas.Concat(_graphic.Object.StageMatrix);
        _graphic.Draw(canvas, new Vector2(_graphic.Object.Width, _graphic.Object.Height));
        canvas.Restore();
    }

    [GlobalCleanup]
    public void Cleanup()
    {
        _surface.Dispose();
        _world.Dispose();
    }
}
