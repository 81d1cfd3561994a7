/*
 * Checks steps, which are iterators that a component runs and that pause at each Wait they yield.
 * Say notes the frame number with each message, so the expected lists fix both the order and the
 * frame in which something happened. The steps belong to a Recorder that the constructor makes,
 * and they end with it.
 */
using Steps = System.Collections.Generic.IEnumerator<Bandwagon.Engine.Wait>;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class StepTests : Stage
{
    private readonly List<string> _heard = [];
    private readonly Recorder _owner;

    public StepTests() => _owner = new SceneObject("owner").AddComponent<Recorder>();

    [Fact]
    public void It_runs_at_once_to_its_first_wait_and_goes_on_in_the_frame_in_which_what_it_waits_for_ends()
    {
        Steps Inner()
        {
            Say("inner begins");
            yield return Wait.Frame;
            Say("inner ends");
        }

        Steps Outer()
        {
            // A started step can itself be waited for. The outer one goes on in the same frame in
            // which the inner one ends, not a frame later.
            yield return _owner.StartStep(Inner());
            Say("outer ends");
        }

        _owner.StartStep(Outer());
        // Comes second in the list: the inner step has run up to its first wait before StartStep
        // returns.
        Say("started");
        Frames(2);
        Assert.Equal(["0 inner begins", "0 started", "1 inner ends", "1 outer ends"], _heard);
    }

    [Fact]
    public void Stopping_all_steps_lets_the_caller_run_on_to_its_next_wait()
    {
        Steps Inner()
        {
            // This stops the calling step too, and the outer one, which is still in the middle of
            // starting it. Neither can be broken off inside its code, so the inner one still says
            // "stopped" and is left at its next yield.
            _owner.StopSteps();
            Say("stopped");
            yield return Wait.Frame;
            Say("never");
        }

        Steps Outer()
        {
            try
            {
                yield return _owner.StartStep(Inner());
                Say("never");
            }
            finally
            {
                Say("closed");
            }
        }

        var outer = _owner.StartStep(Outer());
        Frames(3);
        Assert.Equal(["0 stopped", "0 closed"], _heard);
        Assert.True(outer.IsStopped);
        // Being stopped is not being done: whoever asks can tell a step that was cut off from one
        // that reached its end.
        Assert.False(outer.IsDone);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_condition_that_fails_ends_its_step_and_the_frame_goes_on(int after)
    {
        Steps Asking()
        {
            var left = after;
            // The number says how often it answers false before it throws. With 0 it throws when
            // first asked, in frame 0; with 2 it answers in frames 0 and 1 and throws in frame 2.
            yield return Wait.Until(() => left-- > 0 ? false : throw new InvalidOperationException("no"));
            Say("never");
        }

        Steps Outer()
        {
            yield return _owner.StartStep(Asking());
            Say("outer ends");
        }

        Log.Clear();
        _owner.StartStep(Outer());
        Frames(3);
        // For the step that waits, a failure is an end like any other, so it isn't left hanging.
        Assert.Equal([$"{after} outer ends"], _heard);
        Assert.Single(Log.Entries, e => e.Kind == LogKind.Exception);
    }

    [Theory]
    [InlineData("deactivate")]
    [InlineData("disable")]
    [InlineData("destroy")]
    public void It_ends_with_its_owner(string how)
    {
        Steps Loop()
        {
            try
            {
                // Without an end of its own, so only the owner can close it.
                while (true)
                    yield return Wait.Frame;
            }
            finally
            {
                Say("closed");
            }
        }

        _owner.StartStep(Loop());
        Frames();
        switch (how)
        {
            case "deactivate":
                _owner.Object.SetActive(false);
                break;
            case "disable":
                _owner.Enabled = false;
                break;
            default:
                _owner.Object.DestroyNow();
                break;
        }
        // No frame passes after the switch, so the step has to be closed within the call itself.
        Assert.Equal(["1 closed"], _heard);
    }

    [Fact]
    public void Waits_end_when_they_say()
    {
        // The wait is made inside the step, when it runs, and not by the test.
        Steps Run(string name, Func<Wait> wait)
        {
            yield return wait();
            Say(name);
        }

        // At half speed game time and real time part: 0.099 seconds take 6 frames in real time and
        // 12 in the game. Being just under 0.1, they don't hang on rounding in the last frame.
        GameTime.Scale = 0.5f;
        var isReady = false;
        _owner.StartStep(Run("real", () => Wait.RealSeconds(0.099f)));
        _owner.StartStep(Run("game", () => Wait.Seconds(0.099f)));
        _owner.StartStep(Run("condition", () => Wait.Until(() => isReady)));
        _owner.StartStep(Run("end of frame", () => Wait.EndOfFrame));
        _owner.StartStep(Run("frame", () => Wait.Frame));
        Frames(2);
        // Set after frame 2, so the condition is first found true in frame 3.
        isReady = true;
        Frames(12);
        // The frame wait comes first although it was started last, since the end of the frame lies
        // behind it.
        Assert.Equal(["1 frame", "1 end of frame", "3 condition", "6 real", "12 game"], _heard);
    }

    [Fact]
    public void A_dead_component_starts_nothing()
    {
        Steps Speak()
        {
            Say("ghost");
            yield return Wait.Frame;
        }

        _owner.Object.DestroyNow();
        _owner.StartStep(Speak());
        Frames();
        // Not even the part before the first wait may run, which in a living owner runs at once.
        Assert.Empty(_heard);
    }

    private void Say(string what) => _heard.Add($"{GameTime.Frame} {what}");
}
