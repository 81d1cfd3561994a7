/*
 * Checks small visual components by building them from inline templates and reading the scene
 * after a given time. Sinking buttons, pulsing text, shimmer and themed images are set up under
 * one root object and driven with pointer input, waits or state changes. The mesh animation tests
 * work on files that PointCache assembles in memory, first through the parser alone and then
 * through a player that loads them from an asset bundle. Time passes through the waits on the
 * game, so the expected values follow from the seconds given in each template.
 */
using System.Numerics;
using Bandwagon.Engine;
using SkiaSharp;
using Xunit;

namespace Quillfen.Tests;

public sealed class EffectComponentTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();
    /// <summary>
    /// Field initializers run from top to bottom, so the game has started before this root object
    /// is made.
    /// </summary>
    readonly SceneObject m_screen = new("screen");

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData("let go")]
    [InlineData("slide off")]
    [InlineData("switch off")]
    [InlineData("hide")]
    public void A_sunken_face_always_comes_up_again(string how)
    {
        var button = Template.Of("- Button Button_Fix at=top-left size=100 target=face offset=4\n  face Image sprite=trophies").Build(m_screen);
        var face = button.Find("face")!;
        m_game.Wait(0.1);
        Post(InputKind.PointerDown, new Vector2(50));
        // The offset in the template is 4, and the pressed face lies that much lower.
        Assert.Equal(4, face.Position.Y);
        // The last two ways end the press without the pointer being lifted, so the button must let
        // the face up by itself. "slide off" moves to 400, well outside the button of 100.
        if (how == "switch off")
            button.GetComponent<Button>()!.Interactable = false;
        else if (how == "hide")
            button.SetActive(false);
        else
            Post(how == "let go" ? InputKind.PointerUp : InputKind.PointerMove, how == "let go" ? new Vector2(50) : new Vector2(400));
        m_game.Wait(0.1);
        Assert.Equal(0, face.Position.Y);
    }

    [Fact]
    public void A_pulsing_text_has_its_own_colour_back_when_it_rests()
    {
        var text = Template.Of("- Text BounceTextColor color=gold fromColor=red toColor=blue time=1 text=x").Build(m_screen).GetComponent<Text>()!;
        // time=1 is the length of one direction: blue is reached after one second and red again
        // after two.
        m_game.Wait(1);
        Assert.Equal(Theme.Color("blue"), text.Color);
        m_game.Wait(1);
        Assert.Equal(Theme.Color("red"), text.Color);
        text.Object.SetActive(false);
        // No frame runs between hiding and this check, so the own colour has to be restored at the
        // moment of switching off.
        Assert.Equal(Theme.Color("gold"), text.Color);
    }

    [Fact]
    public void A_light_crosses_the_button_and_is_gone_between()
    {
        var button = Template.Of("- .green ButtonShimmer shimmerInterval=4 size=100,73").Build(m_screen);
        bool Shimmers() => button.GetComponentsInChildren<Clip>().Any();
        // The query is lazy: the seconds pass while Concat reads it. Reading it a second time
        // would let the game run on and give other marks.
        var seen = Enumerable.Range(0, 12).Select(_ =>
        {
            m_game.Wait(1);
            return Shimmers() ? '*' : '.';
        });
        // One mark stands for each second. The light is there at seconds 6 and 7 and again at 10
        // and 11, four apart as shimmerInterval says, and the clip that carries it is gone in
        // between.
        Assert.Equal(".....**..**.", string.Concat(seen));
    }

    [Fact]
    public void An_image_has_the_colour_of_the_event_but_not_while_its_button_is_off()
    {
        var image = Template.Of("""
            - Button Image UITheme OverrideUIThemeWhenButtonIsNotInteractable size=50 sprite=white-star
              + defaultColor=blue userEvent=gold useUserEventColor=on alpha=0.5 disabledColor=quiet
            """).Build(m_screen).GetComponent<Image>()!;
        var button = image.GetComponent<Button>()!;
        // An alpha of 0.5 gives 127.5 of 255, cut to 127. The disabled colour further down is
        // compared without it.
        Assert.Equal(Theme.Color("blue").WithAlpha(127), image.Color);
        button.Interactable = false;
        m_game.Wait(0.1);
        Assert.Equal(Theme.Color("quiet"), image.Color);
        GameManager.instance.gameMode = GameMode.UserEvent;
        // The callback makes the theme choose its colour anew while the button is off. The event's
        // gold must not show yet, but it has to be there once the button is on again, instead of
        // the earlier blue.
        CandidateManager.instance.onAlignmentUpdatedCallbacks.Raise();
        Assert.Equal(Theme.Color("quiet"), image.Color);
        button.Interactable = true;
        m_game.Wait(0.1);
        Assert.Equal(Theme.Color("gold").WithAlpha(127), image.Color);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.5, 1.5)]
    [InlineData(1, 2)]
    [InlineData(2, 3)]
    [InlineData(2.5, 2)]
    [InlineData(3e10, 1)]
    public void Baked_motion_goes_from_sample_to_sample_and_round_again(double frame, float x) =>
        Assert.Equal(x, PC2Animation.ParsePC2(PointCache(points: 2, samples: 3, sample => sample))!.At(1, frame).X, 0.001f);

    [Theory]
    [InlineData(0, 2)]
    [InlineData(2, -1)]
    [InlineData(2, 4)]
    [InlineData(int.MaxValue, int.MaxValue)]
    public void A_clip_that_holds_less_than_it_says_is_refused(int points, int samples)
    {
        // A sound file of 2 points and 3 samples has 32 + 2 * 3 * 12 = 104 bytes, and then its
        // counts are overwritten in place. Four samples would need 128 bytes. With both counts at
        // int.MaxValue the product overflows an int, and the check has to survive that.
        var file = PointCache(2, 3, _ => 1);
        BitConverter.TryWriteBytes(file.AsSpan(16), points);
        BitConverter.TryWriteBytes(file.AsSpan(28), samples);
        Assert.Null(PC2Animation.ParsePC2(file));
        // Twenty bytes end before the sample count at offset 28, so the length must be checked
        // before the header is read.
        Assert.Null(PC2Animation.ParsePC2(file.AsSpan(0, 20)));
    }

    [Fact]
    public void A_mesh_flows_from_one_clip_to_the_other()
    {
        AssetFiles.Bundles = [AssetBundle.Open(new MemoryStream(AssetBundle.Pack(new Dictionary<string, byte[]>
        {
            ["animations/near.pc2"] = PointCache(4, 1, _ => 10),
            ["animations/far.pc2"] = PointCache(4, 1, _ => 20),
            ["animations/other.pc2"] = PointCache(3, 1, _ => 20),
        })))!];
        try
        {
            var sheet = Template.Of("- Sheet PC2Parser rawDataItems=near,far,other size=10").Build(m_screen).GetComponent<Sheet>()!;
            var player = sheet.GetComponent<PC2Parser>()!;
            m_game.Wait(0.1);
            Assert.Equal(10, sheet.Vertices[0].X);
            // The third clip has 3 points and the current one 4, so there is no matching point to
            // blend to.
            Assert.False(player.Blend(2, 1));
            Assert.True(player.Blend(1, 1));
            m_game.Wait(0.5);
            // A running blend isn't interrupted: the call is refused, and halfway between 10 and
            // 20 the mesh stands near 15.
            Assert.False(player.Blend(0, 1));
            Assert.InRange(sheet.Vertices[3].X, 14, 16);
            // Together with the half second before this makes 1.1, just past the blend of one
            // second.
            m_game.Wait(0.6);
            Assert.Equal(20, sheet.Vertices[3].X);
            // A blend of zero seconds is allowed and must jump to the clip without dividing by its
            // length.
            Assert.True(player.Blend(0, 0));
            m_game.Wait(0.1);
            Assert.Equal(10, sheet.Vertices[3].X);
        }
        finally
        {
            // The bundles are static and would otherwise remain for tests that run later.
            AssetFiles.Bundles = [];
        }
    }

    /// <summary>A file of these counts; x of all points goes by the number of the sample.</summary>
    static byte[] PointCache(int points, int samples, Func<int, float> x)
    {
        // The header takes 32 bytes, with the point count at 16 and the sample count at 28. Then
        // come three floats for each point, sample after sample. Samples are numbered from 1 here,
        // so passing the number through as x gives 1, 2, 3.
        var file = new List<byte>(new byte[16]);
        file.AddRange(BitConverter.GetBytes(points));
        file.AddRange(new byte[8]);
        file.AddRange(BitConverter.GetBytes(samples));
        for (var sample = 1; sample <= samples; sample++)
        {
            for (var point = 0; point < points; point++)
                file.AddRange([.. BitConverter.GetBytes(x(sample)), .. BitConverter.GetBytes(0f), .. BitConverter.GetBytes(0f)]);
        }
        return [.. file];
    }

    void Post(InputKind kind, Vector2 point)
    {
        // Posted input is handled when frames run, hence the wait before anyone looks at the
        // result.
        World.Current.Input.Post(new InputEvent(kind, point));
        m_game.Wait(0.1);
    }
}
