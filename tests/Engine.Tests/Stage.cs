/*
 * Gives each test a World of its own and plays the person in front of it: events are posted to the
 * world's input, and World.Advance runs steps of a sixtieth of a second. Down, Move and Up only
 * post, so a test must call Frames or Seconds before it looks at their effect, whereas Tap, Drag
 * and Press advance the world themselves.
 */
using System.Numerics;
using Xunit;

[assembly: CollectionBehavior(DisableTestParallelization = true)] // There is one world at a time.

namespace Bandwagon.Engine.Tests;

/// <summary>A fresh world of 540 x 960 with hands on it, for one test.</summary>
public abstract class Stage : IDisposable
{
    protected const double FrameSeconds = 1 / 60.0;

    protected World World { get; } = new();

    protected InputSystem Input => World.Input;

    public void Dispose()
    {
        World.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static SceneObject Box(string name, SceneObject? parent, float x, float y, float width, float height) =>
        new SceneObject(name, parent).Place(Vector2.Zero, new Vector2(width, height), new Vector2(x, y));

    protected void Frames(int count = 1)
    {
        while (count-- > 0)
            World.Advance(FrameSeconds);
    }

    /// <summary>
    /// Rounds up to whole frames: 0.06 seconds are 3.6 frames and run as 4.
    /// </summary>
    protected void Seconds(double seconds) => Frames((int)Math.Ceiling(seconds / FrameSeconds));

    protected void Down(float x, float y) => Input.Post(new InputEvent(InputKind.PointerDown, new Vector2(x, y)));

    protected void Move(float x, float y) => Input.Post(new InputEvent(InputKind.PointerMove, new Vector2(x, y)));

    protected void Up(float x, float y) => Input.Post(new InputEvent(InputKind.PointerUp, new Vector2(x, y)));

    /// <summary>
    /// Both events are posted before the one frame, so the world meets press and release in the
    /// same step.
    /// </summary>
    protected void Tap(float x, float y)
    {
        Down(x, y);
        Up(x, y);
        Frames();
    }

    /// <summary>Drags with one step a frame; the pointer stays down.</summary>
    protected void Drag(Vector2 from, Vector2 to, int frames = 6)
    {
        Down(from.X, from.Y);
        // Counting from 1 makes the last step land exactly on the target. The cast to float
        // matters, as whole-number division would give 0 until then.
        for (var i = 1; i <= frames; i++)
        {
            var at = Vector2.Lerp(from, to, (float)i / frames);
            Move(at.X, at.Y);
            Frames();
        }
    }

    protected void Press(Key key)
    {
        Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
        Input.Post(new InputEvent(InputKind.KeyUp, Key: key));
        Frames();
    }
}
