/*
 * Checks the animator, which reads states, tracks and ways between states from a text file and
 * moves the parts of an object built from a template. The constructor writes both kinds of file,
 * builds the icon and advances the world by 0, after which Idle has been entered and its first
 * keys show. Tests then set parameters, advance the time and compare the state, the parts and the
 * calls that Hook wrote down. Position and rotation are added to the template's values and scale
 * is multiplied with them, while color and sprite replace them.
 */
using System.Numerics;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    /// <summary>
    /// The name in front of a track is the part it moves, and a dot is the object itself. A way
    /// without a condition is taken when its state ends, one with conditions as soon as they all
    /// hold, and those below the star from any state. Several tests depend on these times and
    /// names.
    /// </summary>
    private const string Shop = """
        Idle loop
          arm rotation 0:0 1:90~Linear 2:0~Linear
          face color 0:#FF0000
          face sprite 0:smile 1:blink
          -> Bounce Purchase
          -> Rich Quantity>=25 !Asleep
        Bounce
          . position 1:10,-20~Linear
          . scale 0:1 1:2~Linear
          -> Idle
        Rich
          -> Idle Quantity<25
        *
          -> Bounce Milestone
          -> Rich Golden
        """;

    private readonly World _world = new();
    private readonly AssetFolder _assets = new();
    private readonly SceneObject _icon;
    private readonly Animator _animator;
    private readonly Hook _hook;

    public AnimatorTests()
    {
        _assets.Write("animations/shop.anim", Shop);
        _assets.Write("animations/other.anim", "Wave\n  . rotation 0:5");
        _assets.Write("templates/Icon.ui", "Icon Animator Hook animation=shop scale=0.5 pos=100,0\n  body\n    arm rotate=10\n  face Image sprite=calm color=#00FF00");
        Log.Clear();
        // The files have to be there by now, since building the icon reads them.
        _icon = Template.Build("Icon");
        _animator = _icon.GetComponent<Animator>()!;
        _hook = _icon.GetComponent<Hook>()!;
        // No time passes, but the first state is entered, so the hook has heard "+Idle" before a
        // test begins.
        _world.Advance(0);
    }

    public void Dispose()
    {
        _assets.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void A_looping_state_moves_parts_from_where_the_template_has_them()
    {
        var (arm, face) = (_icon.Find("arm")!, _icon.Find("face")!.GetComponent<Image>()!);
        // At time 0 the arm has the template's 10 plus 0, while the red and the smile of the track
        // have replaced green and calm.
        Assert.Equal(("smile", SkiaSharp.SKColors.Red, 10f), (face.Sprite, face.Color, arm.Rotation));
        _world.Advance(0.5);
        // Half of the way to 90, on top of the template's 10: 10 + 45 = 55.
        Assert.Equal(55, arm.Rotation, 0.01f);
        _world.Advance(0.5);
        Assert.Equal("blink", face.Sprite);
        _world.Advance(1.5);
        // 2.5 seconds in a loop of 2 are 0.5 again, and so the same angle as above.
        Assert.Equal(55, arm.Rotation, 0.01f);
        Assert.Empty(Log.Entries);
    }

    [Fact]
    public void A_trigger_leads_to_its_state_once_and_the_end_leads_back()
    {
        _animator.SetTrigger("Purchase");
        // Taken back before the world advances, the trigger must leave no trace.
        _animator.ResetTrigger("Purchase");
        _world.Advance(0.1);
        Assert.Equal("Idle", _animator.State);

        _animator.SetTrigger("Purchase");
        _world.Advance(0.1);
        // Bounce has no track for the arm, so it goes back to the 10 of the template instead of
        // keeping the angle it had in Idle.
        Assert.Equal(("Bounce", 10f), (_animator.State, _icon.Find("arm")!.Rotation));
        _world.Advance(0.5);
        // Half a second in: 100 + 5 and 0 - 10 for the position, and 1.5 times the template's 0.5
        // for the scale. The position has no key at 0 and starts from the template.
        Assert.Equal((new Vector2(105, -10), new Vector2(0.75f)), (_icon.Position, _icon.Scale));
        _world.Advance(0.6);
        Assert.Equal(("Idle", new Vector2(100, 0), new Vector2(0.5f)), (_animator.State, _icon.Position, _icon.Scale));
        _world.Advance(0.1);
        // The trigger was used up by the first way, or the icon would bounce again here.
        Assert.Equal("Idle", _animator.State);
        Assert.Equal(["+Idle", "-Idle", "+Bounce", "-Bounce", "+Idle"], _hook.Calls);
    }

    [Theory]
    [InlineData(24, false, "Idle")]
    [InlineData(25, false, "Rich")]
    [InlineData(25, true, "Idle")]
    public void Numbers_and_switches_open_ways_that_need_them_all(int quantity, bool asleep, string state)
    {
        _animator.SetInteger("Quantity", quantity);
        _animator.SetBool("Asleep", asleep);
        _world.Advance(0.1);
        // A second step shows that the state is settled and does not swing back.
        _world.Advance(0.1);
        Assert.Equal(state, _animator.State);
    }

    [Fact]
    public void A_way_from_any_state_starts_again_for_a_trigger_but_not_for_a_switch()
    {
        _animator.SetBool("Golden", true);
        // With fewer than 25 the way from Rich back to Idle would be open, and the hook would hear
        // more than one entry.
        _animator.SetInteger("Quantity", 25);
        for (var i = 0; i < 3; i++)
            _world.Advance(0.1);
        Assert.Equal(["+Idle", "-Idle", "+Rich"], _hook.Calls);

        // Golden has to be off first, for while it is on, its way leads from any state back to
        // Rich.
        _animator.SetBool("Golden", false);
        for (var i = 0; i < 2; i++)
        {
            _animator.SetTrigger("Milestone");
            _world.Advance(0.1);
        }
        // The second trigger comes 0.1 seconds into Bounce, long before its end, so the exit and
        // new entry are due to the trigger alone.
        Assert.Equal(["-Rich", "+Bounce", "-Bounce", "+Bounce"], _hook.Calls.Skip(3));
    }

    [Fact]
    public void Switched_off_it_leaves_all_as_in_the_template_and_starts_anew_when_switched_on()
    {
        _animator.Play("Bounce");
        _world.Advance(0.5);
        // Left pending on purpose: if it outlived the switching off, the state at the end would be
        // Bounce.
        _animator.SetTrigger("Purchase");
        _animator.Enabled = false;
        Assert.False(_animator.IsInitialized);
        // Read without advancing the world, so disabling itself has to put the template's values
        // back.
        Assert.Equal((new Vector2(100, 0), new Vector2(0.5f), "calm"), (_icon.Position, _icon.Scale, _icon.Find("face")!.GetComponent<Image>()!.Sprite));

        _animator.Enabled = true;
        _world.Advance(0.1);
        Assert.Equal("Idle", _animator.State);
    }

    [Fact]
    public void One_object_can_play_another_clip_in_a_state()
    {
        _animator.OverrideClip("Bounce", "other/Wave");
        _animator.Play("Bounce");
        // The state keeps its name and only its tracks are exchanged. Play shows the first key at
        // once, without a step of the world.
        Assert.Equal((5f, "Bounce"), (_icon.Rotation, _animator.State));
    }

    [Theory]
    [InlineData("A\n  . hue 0:1", "x.anim:2: \"hue\" can't be animated, only position, scale, rotation, alpha, color, wash, sprite")]
    [InlineData("A\n  . scale 0:1 0:2", "x.anim:2: \"0:2\" is no time:value for scale after the one before it")]
    [InlineData("A\n  . scale 0:1~Nonsense", "x.anim:2: \"0:1~Nonsense\" is no time:value for scale after the one before it")]
    [InlineData("A\n  -> B", "x.anim: there is no state B to go to")]
    [InlineData("A\n  -> A n=>3", "x.anim:2: \"n=>3\" is no condition")]
    [InlineData("A quickly", "x.anim:1: a state can be followed by loop and seconds=, not by \"quickly\"")]
    [InlineData(null, "There is no animation x")]
    public void Faults_are_logged_with_their_line(string? text, string problem)
    {
        if (text is not null)
            _assets.Write("animations/x.anim", text);
        // The file with the fault is written first, then a template that uses it. With null there
        // is no animation file, which must be logged rather than thrown.
        _assets.Write("templates/X.ui", "X Animator animation=x");
        Template.Build("X");
        _world.Advance(0.1);
        Assert.Contains(problem, Log.Entries.Select(e => e.Message));
    }

    public sealed class Hook : Component, IStateHook
    {
        /// <summary>
        /// Entries with + are arrivals, those with - departures. A single list for both keeps their
        /// order, which the tests compare.
        /// </summary>
        public List<string> Calls { get; } = [];

        public void OnStateEnter(Animator animator, string state) => Calls.Add("+" + state);

        public void OnStateExit(Animator animator, string state) => Calls.Add("-" + state);
    }
}
