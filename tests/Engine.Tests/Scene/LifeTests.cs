/*
 * Checks the life of objects and components: the order of their hooks, when destroyed ones leave
 * and die, and what ends with them, such as steps, listeners and motions. Most tests attach a
 * Recorder, let frames pass and compare the hooks it heard. A dead object equals null while its
 * reference still works, so the tests ask with == and can read the list of a dead recorder.
 */
using Steps = System.Collections.Generic.IEnumerator<Bandwagon.Engine.Wait>;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class LifeTests : Stage
{
    [Fact]
    public void Hooks_run_in_their_order_and_only_while_active()
    {
        var parent = new SceneObject("parent", active: false);
        var recorder = new SceneObject("child", parent).AddComponent<Recorder>();
        // Creation does not wait for the object to become active, all the other hooks do.
        Assert.Equal(["create"], recorder.Heard);

        Frames();
        parent.SetActive(true);
        Frames();
        parent.SetActive(false);
        Frames();
        parent.SetActive(true);
        Frames();

        // The second activation enables again but does not start again: start comes once in a
        // life.
        Assert.Equal(["create", "enable", "start", "update", "late", "disable", "enable", "update", "late"], recorder.Heard);
    }

    [Fact]
    public void What_appears_during_updates_starts_before_it_is_first_drawn()
    {
        Recorder? child = null;
        var recorder = new SceneObject("maker").AddComponent<Recorder>();
        // Assigned only while null, so that later updates make no further children.
        recorder.Updating = () => child ??= new SceneObject("made").AddComponent<Recorder>();
        Frames();
        // Started in the frame in which it was made, but its first update is left to the next one.
        Assert.Equal(["create", "enable", "start"], child!.Heard);
    }

    [Theory]
    [InlineData(true, new[] { "create", "enable", "disable", "destroy" })]
    [InlineData(false, new[] { "create", "destroy" })]
    public void A_destroyed_object_leaves_at_once_and_dies_at_the_end_of_the_frame(bool shown, string[] hooks)
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent, shown);
        var recorder = new SceneObject("grandchild", child).AddComponent<Recorder>();

        child.Destroy();
        // Destroying twice must do no more than once, which the last line of the test counts.
        child.Destroy();
        Assert.Empty(parent.Children);
        // It has left its parent already, yet it is alive until the frame ends, so code that still
        // runs in this frame can use it.
        Assert.True(child != null);

        Frames();
        Assert.True(child == null);
        Assert.True(recorder == null);
        // What the frame itself adds is left out. A child that was never shown was never enabled,
        // so it isn't disabled either.
        Assert.Equal(hooks, recorder!.Heard.Where(h => h is not ("start" or "update" or "late")));

        Frames();
        Assert.Single(recorder.Heard, h => h == "destroy");
    }

    [Fact]
    public void What_is_made_in_something_dead_dies_too()
    {
        var dead = new SceneObject("list");
        dead.Destroy();
        Frames();
        var component = dead.AddComponent<Recorder>();
        // The row is put into the dead list and another object into the row, so death has to reach
        // two levels down.
        var row = new SceneObject("inner", new SceneObject("row", dead)).AddComponent<Recorder>();
        Frames();
        Assert.Equal(["create", "destroy"], component.Heard);
        Assert.Equal(["create", "destroy"], row.Heard);
    }

    [Fact]
    public void Another_scene_replaces_all_but_what_persists_and_ends_its_steps()
    {
        var isClosed = false;
        Steps Wait()
        {
            try
            {
                // The type is written with its namespace because the local function Wait hides it
                // here.
                yield return Engine.Wait.Seconds(60);
            }
            finally
            {
                // Long before the 60 seconds are over this can only run if the step is closed from
                // outside.
                isClosed = true;
            }
        }

        Recorder? next = null;
        World.AddScene("next", () => next = new SceneObject("new").AddComponent<Recorder>());
        var old = new SceneObject("old").AddComponent<Recorder>();
        old.StartStep(Wait());
        var kept = new SceneObject("kept") { Persists = true };
        Frames();

        World.LoadScene("next");
        // Loading waits for the frame, so the old scene is whole until then.
        Assert.True(old != null);
        Frames();

        Assert.True(old == null);
        Assert.True(isClosed);
        // What persists keeps its place before the objects of the new scene.
        Assert.Equal([kept, next!.Object], World.Roots);
        Assert.Equal(["create", "enable", "start"], next.Heard);
    }

    [Fact]
    public void What_is_destroyed_no_longer_listens()
    {
        var calls = new Callbacks<string>();
        var (gone, alive) = (new SceneObject("gone").AddComponent<Recorder>(), new SceneObject("alive").AddComponent<Recorder>());
        calls.Add(gone.Hear);
        calls.Add(alive.Hear);
        gone.Object.DestroyNow();
        calls.Raise("call");
        Assert.DoesNotContain("call", gone.Heard);
        Assert.Contains("call", alive.Heard);

        alive.Object.DestroyNow();
        // Adding clears out the dead as well. This listener belongs to no component, so it alone
        // is left of three.
        calls.Add(_ => { }); // A list that is hardly ever raised keeps nobody either.
        Assert.Equal(1, calls.Count);
    }

    [Fact]
    public void A_cancelled_or_orphaned_motion_never_completes()
    {
        var done = new List<string>();
        SceneObject Moved(string name)
        {
            var o = new SceneObject(name);
            // Completion only writes the name down, so the list shows whose motion ran to its end.
            o.ScaleTo(2, 0.1f).OnDone(() => done.Add(name));
            return o;
        }

        Moved("left alone");
        Moved("cancelled").CancelMotions();
        // A second motion of the scale takes the place of the first, and with it the first one's
        // completion is gone.
        Moved("replaced").ScaleTo(3, 0.1f);
        Moved("destroyed").Destroy();
        Seconds(0.5);
        Assert.Equal(["left alone"], done);
    }

    [Fact]
    public void A_failing_update_is_logged_once_a_second_and_the_frame_goes_on()
    {
        Log.Clear();
        var broken = new SceneObject("broken").AddComponent<Recorder>();
        broken.Updating = () => throw new InvalidOperationException("no");
        var other = new SceneObject("other").AddComponent<Recorder>();
        Seconds(1.5);
        // It throws in each frame, but within 1.5 seconds only the first failure and one a second
        // later are logged.
        Assert.Equal(2, Log.Entries.Count(e => e.Kind == LogKind.Exception));
        Assert.Contains("update", other.Heard);
    }
}
