/*
 * Opens a GameWindow with SDL's dummy video driver and plays ten frames in it, to check real time,
 * noted sizes and typed text. Each test passes Play a function that is called with the frame
 * number from inside a component's update. The constructor sets the data folder and the driver
 * hint, which has to happen before SDL starts its video, and Dispose takes the hint back and
 * removes the folder.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using Xunit;

namespace Bandwagon.Engine.Tests;

/// <summary>A real window, on the display that shows nothing.</summary>
[Collection("World")]
public sealed class WindowTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("bandwagon-window-").FullName;

    public WindowTests()
    {
        DataFolder.Use(_folder);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "dummy"u8);
    }

    public void Dispose()
    {
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_VIDEO_DRIVER);
        // Comes before the deletion, so that no pending write is left for a folder that is gone.
        SafeFile.FlushAll();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void All_time_passes_also_while_a_frame_takes_long()
    {
        var clock = Stopwatch.StartNew();
        var began = 0.0;
        // Frame 5 takes 0.7 seconds, and by frame 10 the game's clock must have gained nearly
        // that. It can't have gained more than the stopwatch shows, which was started earlier.
        Play(frame =>
        {
            if (frame == 1)
                began = GameTime.RealNow;
            else if (frame == 5)
                Thread.Sleep(700);
            else if (frame == 10)
                Assert.InRange(GameTime.RealNow - began, 0.69, clock.Elapsed.TotalSeconds);
        });
    }

    [Theory]
    [InlineData(int.MaxValue, 960)]
    [InlineData(540, 2000000)]
    [InlineData(-5, 0)]
    public void A_window_opens_whatever_size_was_noted(int width, int height)
    {
        Preferences.SetInt("window.width", width);
        Preferences.SetInt("window.height", height);
        // So far right that adding any width to it overflows an int.
        Preferences.SetInt("window.x", int.MaxValue);
        Play(_ => { });
        // The sizes are read back after the run, so the window must have replaced the impossible
        // ones with its own.
        Assert.InRange(Preferences.GetInt("window.width"), 100, 10_000);
        Assert.InRange(Preferences.GetInt("window.height"), 100, 10_000);
    }

    [Fact]
    public unsafe void What_the_system_hears_typed_reaches_the_selected_field()
    {
        TextField? field = null;
        // The event holds only a pointer to these bytes, so they may be freed only after Play,
        // when the event has been handled.
        var words = Marshal.StringToCoTaskMemUTF8("Zoë");
        Play(frame =>
        {
            if (frame == 1)
            {
                Assert.False(Listens());
                new SceneObject("label", new SceneObject("field")).AddComponent<Text>();
                field = World.Current.Roots[^1].AddComponent<TextField>();
                World.Current.Input.Selected = field.Object;
            }
            else if (frame == 4)
            {
                // The frames in between give the window time to start listening after the
                // selection, and later to take the event from SDL's queue.
                Assert.True(Listens());
                var typed = new SDL_Event { text = new SDL_TextInputEvent { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = (byte*)words } };
                SDL3.SDL_PushEvent(&typed);
            }
            else if (frame == 8)
            {
                Assert.Equal("Zoë", field!.Value);
            }
        });
        Marshal.FreeCoTaskMem(words);

        static bool Listens()
        {
            using var windows = SDL3.SDL_GetWindows();
            return SDL3.SDL_TextInputActive(windows![0]);
        }
    }

    /// <summary>Ten frames.</summary>
    private static void Play(Action<int> eachFrame)
    {
        using var window = new GameWindow(new WindowSettings());
        using var world = new World();
        Exception? failure = null;
        new SceneObject("player").AddComponent<Recorder>(recorder => recorder.Updating = () =>
        {
            // Keeps the first exception and doesn't call the test again after it. The loop still
            // reaches frame 10 and closes, and the failure is reported once Run has returned.
            failure ??= Record.Exception(() => eachFrame(GameTime.Frame));
            if (GameTime.Frame == 10)
                Desktop.Close();
        });
        window.Run();
        Assert.Null(failure);
    }
}
