using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class FigureTests : Stage, IDisposable
{
    private const string Robot = """
        {
          "views": { "": [-50, -50, 100, 100], "upper": [-50, -50, 100, 50], "lower": [-50, 0, 100, 50] },
          "colors": { "coat": "#2F5FDE" },
          "bones": ["body - 0 50", "head body 0 0", "hand body 30 0"],
          "parts": ["coat body", "hat head", "arm body>hand", "hand hand local"],
          "drawings": {
            "coat/plain": ["coat|coat-- R -20 -10 40 60 4"], "coat/loose": ["#FFF O 0 20 40 40"], "coat/loose@hat": ["coat|coat-- R -20 -10 40 60 4"],
            "coat/torn": ["#FFF O 0 20 40 40"], "coat/torn@crown": ["coat|coat-- R -20 -10 40 60 4"],
            "hat/cap": ["#F00 R -15 -40 30 12 2"], "hat/crown": ["#FC0 R -15 -45 30 20 2"], "hat/tower": ["#FC0 R -15 -150 30 130 2"],
            "hand/open": ["#FFF O 0 0 6 6"], "hand/fist": ["#000 O 0 0 6 6"]
          },
          "limbs": { "arm/long": ["coat- 0 1 8 6"] },
          "crowd": "hat=cap,crown,none coat:#111111,#444444,#777777,#AAAAAA,#DDDDDD",
          "skins": { "Original": "coat=plain hat=cap arm=long hand=open",
            "king": "hat=crown", "heir": "hat=crown coat=loose", "pretender": "hat=crown coat=torn", "tramp": "coat=torn" },
          "moves": {
            "idle": { "seconds": 2, "tracks": { "hand.y": "0 0, 1 4, 2 0" } },
            "raise": { "seconds": 0.5, "tracks": { "hand.y": "0 =-40", "hand.angle": "0 90", "hand": "0 fist" } },
            "nod": { "seconds": 0.5, "tracks": { "head.y": "0 0, .25 8, .5 0" } },
            "stand": { "seconds": 1, "tracks": { "hand.y": "0 0" } },
            "carry": { "seconds": 1, "tracks": { "hand.y": "0 =-20" } },
            "carry_nod": { "seconds": 1, "tracks": { "hand.y": "0 =-45" } }
          }
        }
        """;

    private readonly AssetFolder _assets = new();

    public FigureTests() => _assets.Write("figures/robot.json", Robot);

    [Fact]
    public void A_one_shot_reports_its_end_and_leads_back_to_the_loop()
    {
        var figure = Make();
        var heard = new List<string>();
        figure.Play("raise", done: () => heard.Add("raise"));
        Seconds(0.4);
        Assert.Equal("raise", figure.Playing);
        Assert.Empty(heard);
        Seconds(0.3);
        Assert.Equal("idle", figure.Playing);
        Assert.Equal(["raise"], heard);

        figure.Play("raise", done: () => heard.Add("replaced"));
        figure.Play("stand", loop: true);
        figure.Play("dance");
        Seconds(2);
        Assert.Equal("stand", figure.Playing);
        Assert.Single(heard);
    }

    [Fact]
    public void Who_carries_something_keeps_that_arm_up_whatever_else_happens()
    {
        var figure = Make();
        figure.Stance = "carry";
        foreach (var (move, height) in new[] { ("stand", -20), ("raise", -20), ("nod", -45) })
        {
            figure.Play(move, loop: true);
            Seconds(0.4);
            Assert.Equal(new Vector2(80, 50 + height), figure.PlaceOf("hand"));
        }
        figure.Stance = "";
        Seconds(0.4);
        Assert.Equal(new Vector2(80, 50), figure.PlaceOf("hand"));
    }

    [Fact]
    public void Who_wears_a_high_hat_stands_further_away()
    {
        var figure = Make();
        figure.FitsHat = true;
        Seconds(0.1);
        Assert.Equal(80, figure.PlaceOf("hand").X);
        figure.Wear("hat", "tower");
        Assert.Equal(64.7f, figure.PlaceOf("hand").X, 0.1f);
    }

    [Theory]
    [InlineData("idle", true)]
    [InlineData("nod", false)]
    public void Habits_are_for_the_idle(string loop, bool hasThem)
    {
        var figure = Make();
        figure.Habits = ["raise"];
        figure.Play(loop, loop: true);
        var seen = new HashSet<string>();
        for (var i = 0; i < 100; i++)
        {
            Seconds(0.1);
            seen.Add(figure.Playing);
        }
        Assert.Equal(hasThem, seen.Contains("raise"));
    }

    [Fact]
    public void One_that_rests_stands_as_its_loop_began_until_something_is_to_be_done()
    {
        var figure = Make();
        var hand = new Vector2(80, 50);
        figure.Rests = true;
        Seconds(2.2);
        for (var i = 0; i < 20; i++)
        {
            Assert.Equal(hand, figure.PlaceOf("hand"));
            Seconds(0.13);
        }
        figure.Play("raise");
        Seconds(0.3);
        Assert.NotEqual(hand, figure.PlaceOf("hand"));
        figure.Rests = false;
        Seconds(1.5);
        Assert.NotEqual(hand, figure.PlaceOf("hand"));
    }

    [Theory]
    [InlineData("Original", "nobody knows this one", true)]
    [InlineData("Original", "king", false)]
    [InlineData("king", "heir", true)]
    [InlineData("king", "pretender", true)]
    [InlineData("Original", "tramp", false)]
    [InlineData("@ann", "@ann", true)]
    [InlineData("@ann", "@bob", false)]
    public void Skins_that_should_look_alike_do(string one, string other, bool alike)
    {
        uint[] Look(string skin)
        {
            using var world = new World();
            Make(skin);
            world.Advance(0);
            return Pictures.Of(world);
        }

        Assert.Equal(alike, Look(one).AsSpan().SequenceEqual(Look(other)));
    }

    [Theory]
    [InlineData(false, true, false)]
    [InlineData(true, false, false)]
    public void What_reaches_out_of_a_view_is_seen_but_for_what_hangs_below_and_what_is_framed(bool framed, bool above, bool below)
    {
        World.StageSize = new Vector2(200, 200);
        // The lower half of the robot fills the box, so the hat is above it, and the coat goes on below a view of the upper half.
        uint[] Look(string view)
        {
            using var world = new World { StageSize = World.StageSize };
            Box("robot", null, 50, 80, 100, 50).AddComponent<Figure>(f => (f.Rig, f.View, f.Framed) = ("robot", view, framed));
            world.Advance(0);
            return Pictures.Of(world);
        }

        bool Paints(uint[] picture, Range rows) => picture[(rows.Start.Value * 200)..(rows.End.Value * 200)].Distinct().Count() > 1;
        Assert.Equal(above, Paints(Look("lower"), 0..75));
        Assert.Equal(below, Paints(Look("upper"), 135..200));
    }

    [Fact]
    public void An_idle_figure_paints_seldom_and_only_around_itself_and_leaves_no_traces()
    {
        World.StageSize = new Vector2(400, 400);
        var figure = Make();
        using var kept = Pictures.Surface(World);
        var renderer = new StageRenderer();
        var painted = 0;
        for (var frame = 0; frame < 90; frame++)
        {
            if (frame == 60)
                figure.Play("raise");
            Frames();
            if (renderer.Draw(World, kept.Canvas, 400, 400) && frame is > 0 and < 60)
            {
                painted++;
                Assert.InRange(renderer.PaintedShare, 0.001f, 0.2f);
            }
            figure.Object.Position += new Vector2(frame > 70 ? 1.3f : 0, 0);
        }
        Assert.InRange(painted, 5, 30);
        Frames();
        renderer.Draw(World, kept.Canvas, 400, 400);
        Assert.Equal(Pictures.Of(World), Pictures.Pixels(kept));
    }

    [Fact]
    public void Colours_that_change_from_top_to_bottom_leave_no_gaps_when_turned()
    {
        var drawing = new VectorDrawing(["#FFFFFF|#404040 R -40 -40 80 80 0"], new Palette());
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        surface.Canvas.Translate(50, 50);
        surface.Canvas.RotateDegrees(7);
        drawing.Draw(surface.Canvas);
        var pixels = Pictures.Pixels(surface);
        for (var y = 20; y < 80; y++)
            Assert.All(pixels[((y * 100) + 20)..((y * 100) + 80)], p => Assert.Equal(255u, p >> 24));
        Assert.True((pixels[(15 * 100) + 50] & 255) > (pixels[(85 * 100) + 50] & 255) + 120);
    }

    public new void Dispose()
    {
        base.Dispose();
        _assets.Dispose();
    }

    private static Figure Make(string skin = "Original") =>
        Box("robot", null, 0, 0, 100, 100).AddComponent<Figure>(f =>
        {
            f.Rig = "robot";
            f.Skin = skin;
        });
}
