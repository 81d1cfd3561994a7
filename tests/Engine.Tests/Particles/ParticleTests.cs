/*
 * Checks particle systems: when particles are born and die, how systems nested in each other play
 * together, and that pictures repeat with the same seed. The constructor writes effects as JSON
 * files, which Make then plays by name in a box at 100, 100. Tests let time pass and compare
 * either counts or, through Pictures, pixels.
 */
using System.Numerics;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class ParticleTests : Stage, IDisposable
{
    private readonly AssetFolder _assets = new();

    public ParticleTests()
    {
        // The shape reaches from -10 to 10 both ways, which makes it the 20 by 20 of the size in
        // Write.
        _assets.Write("particles/sprites/sprites.json", """{ "square": { "extent": 10, "shapes": ["tint R -10 -10 20 20 0"] } }""");
        Write("burst", """ "seconds": 0.5 """, """ "bursts": "0 10, .3 5", "life": [1, 1], "speed": [50, 200], "spin": [-300, 300] """);
        Write("rain", """ "seconds": 1, "loop": true """, """ "rate": 20, "life": [0.5, 0.5] """);
        Write("trail", """ "seconds": 0.1 """, """ "bursts": "0 1", "life": [5, 5], "sizes": "0 1", "trails": true """);
    }

    [Fact]
    public void Particles_come_when_they_should_and_live_their_time()
    {
        var burst = Make("burst");
        // Emitting takes 0.5 seconds, and a particle lives for 1 more.
        Assert.Equal((0.5f, 1.5f), (burst.Duration, burst.WholeDuration));
        Seconds(0.2);
        Assert.Equal(10, burst.Count);
        Seconds(0.2);
        // At 0.4 seconds the second burst, due at 0.3, has added its 5 to the 10.
        Assert.Equal(15, burst.Count);
        Seconds(0.4);
        // At 0.8 seconds nothing new comes, but the first ten live until 1.0, so it still counts
        // as playing.
        Assert.Equal((15, false, true), (burst.Count, burst.IsEmitting, burst.IsPlaying));
        Seconds(0.7);
        Assert.Equal((0, false), (burst.Count, burst.IsPlaying));

        var rain = Make("rain");
        Seconds(3);
        // Twenty a second that live for half a second each make 10 at a time, give or take one at
        // the edges.
        Assert.InRange(rain.Count, 9, 11);
    }

    [Fact]
    public void Systems_below_play_and_stop_with_it()
    {
        var parent = Make("rain");
        var child = new SceneObject("between", parent.Object);
        // Without AutoPlay it stays empty until the parent is told to play. The object between
        // them has no system and must not break the chain.
        var below = new SceneObject("below", child).AddComponent<ParticleSystem>(s => (s.AutoPlay, s.Effect) = (false, "rain"));
        Seconds(0.3);
        Assert.Equal(0, below.Count);
        parent.Play();
        Seconds(0.3);
        // 0.3 seconds at 20 a second are 6.
        Assert.InRange(below.Count, 5, 7);
        parent.Stop();
        Frames();
        // A plain stop only ends the supply, and what is in the air lives on. Clearing takes the
        // particles away without waiting for a frame.
        Assert.True(below.Count > 0);
        parent.Stop(clear: true);
        Assert.Equal((0, 0), (parent.Count, below.Count));
    }

    [Fact]
    public void The_same_seed_gives_the_same_picture_and_painting_what_changed_is_enough()
    {
        uint[] Look(int seed)
        {
            // Make is given no world, so this one has to exist before it is called.
            using var world = new World { StageSize = new Vector2(300, 300) };
            Make("burst", seed);
            using var kept = Pictures.Surface(world);
            var renderer = new StageRenderer();
            for (var frame = 0; frame < 40; frame++)
            {
                world.Advance(FrameSeconds);
                renderer.Draw(world, kept.Canvas, 300, 300);
            }
            var picture = Pictures.Pixels(kept);
            // The kept surface was painted over 40 frames by one renderer, the other at one go. If
            // a changed area were missed, old pixels would remain and the two would differ.
            Assert.Equal(Pictures.Of(world), picture);
            return picture;
        }

        var first = Look(7);
        Assert.Equal(first, Look(7));
        Assert.NotEqual(first, Look(8));
    }

    [Fact]
    public void A_trail_stays_where_it_was_left()
    {
        World.StageSize = new Vector2(300, 300);
        var trail = Make("trail");
        Seconds(0.2);
        var before = Pictures.Of(World);
        // Up to 20 * 20 = 400 pixels can be pure white, and along the edges of a turned square
        // some are blended and not counted.
        Assert.InRange(before.Count(p => p == 0xFFFFFFFF), 280, 400); // The whole square, turned: nothing of it is cut.
        trail.Object.Position += new Vector2(90, 40);
        Frames(2);
        // The particle belongs to the stage once it is born, so moving its system must not take it
        // along.
        Assert.Equal(before, Pictures.Of(World));
    }

    [Fact]
    public void Homing_particles_reach_the_target_by_the_end_of_their_life_wherever_it_went()
    {
        Write("home", """ "seconds": 0.1 """, """ "bursts": "0 3", "life": [1, 1], "speed": [50, 200], "homing": 2 """);
        var goal = Box("goal", null, 0, 0, 20, 20);
        var home = Make("home");
        home.Target = goal;
        var arrived = 0;
        home.OnArrive.Add(() => arrived++);
        Seconds(0.5);
        // Moved halfway through their life, so a course fixed at birth would miss it. Its middle
        // is now at 410, 310.
        goal.Position = new Vector2(400, 300);
        Seconds(0.48);
        var reach = home.Reach(default);
        Assert.Equal(310, reach.MidX, 25f); // Seen from the system, which stands at 100, 100.
        Assert.Equal(210, reach.MidY, 25f);
        Assert.Equal(0, arrived);
        Seconds(0.1);
        // Arrival falls together with the end of life at 1 second: none at 0.98, all three by
        // 1.08.
        Assert.Equal((3, 0), (arrived, home.Count));
    }

    /// <summary>
    /// Stage has a Dispose of its own. Because this class names IDisposable again, a call through
    /// the interface lands here, and this has to call the base itself.
    /// </summary>
    public new void Dispose()
    {
        base.Dispose();
        _assets.Dispose();
    }

    private static ParticleSystem Make(string effect, int seed = 0) =>
        Box(effect, null, 100, 100, 100, 100).AddComponent<ParticleSystem>(s => (s.Effect, s.Seed) = (effect, seed));

    /// <summary>
    /// With two dollar signs only double braces are filled in, and single ones stay as JSON. The
    /// first text goes beside the emitters, the second into the only one.
    /// </summary>
    private void Write(string name, string effect, string emitter) =>
        _assets.Write($"particles/{name}.json", $$"""{ {{effect}}, "emitters": [{ "sprites": ["square"], "size": [20, 20], {{emitter}} }] }""");
}
