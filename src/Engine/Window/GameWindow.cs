using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>
/// The window in which the world is played. <see cref="Run"/> gives the world its frames until the window closes: 60 a second while anything on the
/// stage moves, few when nothing does, none while it is minimised. It lives on the main thread.
/// </summary>
public sealed unsafe class GameWindow : IDisposable
{
    private const int IconSize = 128;
    private const int StillRate = 20;

    /// <summary>So many frames without a change, and the stage counts as still.</summary>
    private const int StillAfter = 3;

    /// <summary>Seconds without a frame that count as a pause: the machine slept, or the program was stopped.</summary>
    private const double Absence = 5;

    private const double LongestHold = 5;

    /// <summary>Seconds without any input, after which one late frame isn't noticed.</summary>
    private const double RestAfter = 10;

    /// <summary>
    /// The finished pictures of sprites may take as much as so many of the whole window, which needs two or three, and as so many pages, for what comes and goes.
    /// </summary>
    private const int KeptWindows = 2;
    private const int KeptPages = 6;

    /// <summary>Seconds of a frame in which new things may be painted; where three pages are in view, most of it goes into what has moved.</summary>
    private const double TimeForNew = 0.004;
    private const double TimeForNewInWide = 0.002;

    /// <summary>Milliseconds for which the pictures of a page or a dialog wait for its return.</summary>
    private const int KeptUnseen = 10_000;

    /// <summary>Milliseconds until a hidden window looks whether it is seen again.</summary>
    private const uint HiddenWait = 100;

    private readonly WindowSettings _settings;
    private readonly StageRenderer _renderer = new();
    private readonly SpeedCounter _speed = new();
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly SDL_Window* _window;
    private readonly IScreen _screen;
    private readonly WaylandSight? _sight;
    private readonly Dictionary<PointerShape, nint> _cursors = [];
    private readonly ManualResetEventSlim _ended = new();
    private Task<SKBitmap>? _icon;
    private SKSurface? _picture;
    private SKSizeI _size;
    private PointerShape _pointer;
    private double _lastFrame;
    private double _lastDrawn = double.NegativeInfinity;
    private double _closingSince = double.NaN;
    private double _frameTime = 1.0 / 60;
    private int _stillFrames;
    private bool _hasPicture;
    private bool _paused;
    private double _pausedSince;
    private bool _exposed = true;
    private bool _forgets;
    private bool _inFrame;
    private bool _isTidy;

    /// <summary>Makes the window; it is seen once it runs. Throws where there is no display.</summary>
    public GameWindow(WindowSettings settings)
    {
        _settings = settings;
        if (settings.Icon is { } icon)
            _icon = Task.Run(() => PaintIcon(icon));
        Desktop.IsClosing = false;
        SDL_SetAppMetadata(settings.Title, null, settings.Title.ToLowerInvariant());
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"There is no display to open a window on ({SDL_GetError()}).");
        _screen = ScreenChoice.Open(settings, out _window);
        X11Clicks.Listen();
        SessionEnd.Listen(_window);
        _sight = SDL_GetCurrentVideoDriver() == "wayland" ? new WaylandSight(_window) : null;
        SDL_EnableScreenSaver();
        SDL_SetWindowMinimumSize(_window, (int)StageFit.Page.X / 3, (int)StageFit.Page.Y / 3);
        if (settings.Size is null)
            WindowPlace.Restore(_window);
        if (settings.FullScreen)
            SDL_SetWindowFullscreen(_window, true);
        Desktop.Window = this;
        SDL_AddEventWatch(&WhileSystemHoldsLoop, 0);
        Log.Info($"Window open ({SDL_GetCurrentVideoDriver()}), drawn with {_screen.Name}.");
    }

    private double Now => _clock.Elapsed.TotalSeconds;

    private bool IsClosing => !double.IsNaN(_closingSince);

    private SDL_WindowFlags Flags => SDL_GetWindowFlags(_window);

    private bool IsHidden =>
        (Flags & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) != 0 || _sight?.IsHidden(Now) == true;

    /// <summary>Plays until the window is closed and whatever holds the end has finished.</summary>
    public void Run()
    {
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, CloseOnSignal);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, CloseOnSignal);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, CloseOnSignal);
        SDL_ShowWindow(_window);
        _lastFrame = Now - _frameTime; // The first frame is due.
        while (!IsOver())
        {
            ReadEvents(0);
            SetPaused(IsHidden);
            if (_paused && !IsClosing && !IsHeldSince(_pausedSince))
                SDL_Delay(HiddenWait);
            else if (Now >= NextFrame())
                RunFrame();
            else
                WaitForFrame();
        }
        Store(hasDisplay: true);
        if (_settings.ShowsSpeed)
            Log.Info(_speed.Summary());
        _ended.Set();
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&WhileSystemHoldsLoop, 0);
        Desktop.Window = null;
        _sight?.Dispose();
        _screen.Dispose();
        foreach (var cursor in _cursors.Values)
            SDL_DestroyCursor((SDL_Cursor*)cursor);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Plays to the end within this call, without a picture: the program is gone right after it.</summary>
    internal void EndAtOnce(bool hasDisplay)
    {
        Desktop.Close();
        while (!IsOver() && !_inFrame)
        {
            World.Current.Advance(1.0 / StillRate);
            Thread.Sleep(1000 / StillRate);
        }
        Store(hasDisplay);
    }

    /// <summary>The next picture is painted whole, and what it doesn't ask for isn't in view.</summary>
    internal void ForgetUnseen() => _exposed = _forgets = true;

    private void Store(bool hasDisplay)
    {
        if (hasDisplay && _settings.Size is null)
            WindowPlace.Remember(_window);
        SafeFile.FlushAll();
    }

    private static void CloseOnSignal(PosixSignalContext context)
    {
        context.Cancel = true;
        Desktop.Close();
        // Here the program would end with this call, whatever it has still to save.
        if (OperatingSystem.IsWindows())
            Desktop.Window?._ended.Wait();
    }

    /// <summary>Some systems keep the loop to themselves while a window is dragged or resized. They still ask for its picture, so frames go on.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool WhileSystemHoldsLoop(nint data, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && Desktop.Window is { _inFrame: false } window && window.Now >= window.NextFrame())
        {
            try
            {
                window.RunFrame();
            }
            catch (Exception failure)
            {
                // An exception must not leave through the system's code.
                Log.Exception(failure, "Frame while resizing");
            }
        }
        return true;
    }

    private static SKBitmap PaintIcon(Action<SKCanvas, int> paint)
    {
        var icon = new SKBitmap(new SKImageInfo(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var surface = SKSurface.Create(new SKImageInfo(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Premul));
        paint(surface.Canvas, IconSize);
        surface.ReadPixels(icon.Info, icon.GetPixels(), icon.RowBytes, 0, 0);
        return icon;
    }

    private void SetIcon()
    {
        if (_icon is null)
            return;
        using var bitmap = _icon.Result;
        var icon = SDL_CreateSurfaceFrom(IconSize, IconSize, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, bitmap.GetPixels(), bitmap.RowBytes);
        SDL_SetWindowIcon(_window, icon);
        SDL_DestroySurface(icon);
        _icon = null;
    }

    private double NextFrame()
    {
        if (World.Current.IsHurrying)
            return 0;
        var still = _stillFrames >= StillAfter || Flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_OCCLUDED);
        return _lastFrame + (still ? 1.0 / StillRate : _frameTime);
    }

    private void RunFrame()
    {
        _inFrame = true;
        if ((GameTime.UtcSource() - GameTime.UtcNow).TotalSeconds > Absence)
        {
            SetPaused(true);
            SetPaused(false);
        }
        var now = Now;
        var gap = now - _lastFrame;
        _lastFrame = now;
        var world = World.Current;
        FitStage(world);
        // Also after a stall the whole time passes: the game pays for it.
        world.Advance(gap);
        _speed.CountFrame();
        if (!Flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_OCCLUDED) && (!world.IsHurrying || now - _lastDrawn >= _frameTime))
            Draw(world, now);
        ShowPointer();
        ListenToTyping(world.Input.TypesInto is not null);
        TidyUp(world);
        if (_settings.ShowsSpeed && _speed.Read() is { } speed)
            SDL_SetWindowTitle(_window, $"{_settings.Title} - {speed}");
        _inFrame = false;
    }

    /// <summary>Once after each time of playing, as soon as nobody would notice a late frame.</summary>
    private void TidyUp(World world)
    {
        var rests = world.Input.IdleTime > RestAfter;
        if (rests && !_isTidy)
            FreedMemory.GiveBack();
        _isTidy = rests;
    }

    private void FitStage(World world)
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        if (width <= 0 || height <= 0)
            return;
        var picture = _screen.Open(width, height);
        if (!ReferenceEquals(picture, _picture))
        {
            (_picture, _size) = (picture, new SKSizeI(width, height));
            var page = StageFit.Page * (height / StageFit.Of(new Vector2(width, height)).Y);
            Sprites.MaxCachedBytes = 4 * ((KeptWindows * (long)width * height) + (long)(KeptPages * page.X * page.Y));
            _renderer.TimeForNew = width > 2 * page.X ? TimeForNewInWide : TimeForNew;
            _exposed = true;
            _frameTime = FrameTime(world.TargetFrameRate);
        }
        world.StageSize = StageFit.Of(new Vector2(width, height));
    }

    private void Draw(World world, double now)
    {
        if (_picture is null)
            return;
        var painted = _renderer.Draw(world, _picture.Canvas, _size.Width, _size.Height, everything: _exposed);
        if (painted)
        {
            _sight?.Ask(now);
            _screen.Show(_renderer.PaintedAreas);
            if (!_hasPicture && world.Find<Graphic>() is not null)
            {
                _hasPicture = true;
                Log.Info($"First picture {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s after the start of the program.");
                SetIcon();
            }
            _lastDrawn = now;
            _speed.CountDrawn(_renderer.PaintedShare);
        }
        if (_forgets && _exposed)
            PictureCache.Forget(KeptUnseen);
        _exposed = _forgets = false;
        _stillFrames = painted ? 0 : _stillFrames + 1;
        if (_stillFrames == StillRate * 10)
            _screen.Rest();
    }

    /// <summary>
    /// Seconds between two frames: the wished rate, or the display's own where it is near that or a multiple of it. A little less than that, so that
    /// the display's rhythm decides where the system waits for it.
    /// </summary>
    private double FrameTime(int wished)
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
        var display = mode is null || mode->refresh_rate < 1 ? wished : mode->refresh_rate;
        var rate = display / MathF.Max(1, MathF.Round(display / wished));
        return (1 / rate) - 0.0005;
    }

    private void ShowPointer()
    {
        if (_pointer == Desktop.Pointer)
            return;
        _pointer = Desktop.Pointer;
        if (!_cursors.TryGetValue(_pointer, out var cursor))
        {
            cursor = (nint)SDL_CreateSystemCursor(_pointer switch
            {
                PointerShape.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                PointerShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            });
            _cursors[_pointer] = cursor;
        }
        SDL_SetCursor((SDL_Cursor*)cursor);
    }

    /// <summary>Only then the system sends words, and shows a keyboard where there is none to press.</summary>
    private void ListenToTyping(bool isOn)
    {
        if (isOn == SDL_TextInputActive(_window))
            return;
        _ = isOn ? SDL_StartTextInput(_window) : SDL_StopTextInput(_window);
    }

    /// <summary>Only a still stage is woken by an event: while something moves, the next frame comes soon enough, and waking costs more than many a frame.</summary>
    private void WaitForFrame()
    {
        var left = NextFrame() - Now;
        if (left > _frameTime)
            ReadEvents(left);
        else if (left > 0)
            SDL_DelayNS((ulong)(left * 1e9));
    }

    /// <summary>Waits so long for an event, then handles all that have come.</summary>
    private void ReadEvents(double seconds)
    {
        SDL_Event e;
        var any = seconds > 0 ? SDL_WaitEventTimeout(&e, (int)(seconds * 1000)) : SDL_PollEvent(&e);
        for (; any; any = SDL_PollEvent(&e))
            Handle(e);
    }

    private void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Desktop.Close();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsFullScreenKey(e.key):
                SDL_SetWindowFullscreen(_window, !Flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED
                or SDL_EventType.SDL_EVENT_WINDOW_RESIZED or SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                _exposed = true;
                _stillFrames = 0;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                _frameTime = FrameTime(World.Current.TargetFrameRate);
                break;
            default:
                if (WindowInput.Post(World.Current.Input, e, StageUnit()))
                    _stillFrames = 0;
                break;
        }
    }

    private static bool IsFullScreenKey(in SDL_KeyboardEvent e) =>
        !e.repeat && (e.key == SDL_Keycode.SDLK_F11 || (e.key == SDL_Keycode.SDLK_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0));

    /// <summary>Stage units in a unit of the window, which is not a pixel everywhere.</summary>
    private float StageUnit()
    {
        int width, height;
        SDL_GetWindowSize(_window, &width, &height);
        return width <= 0 ? 1 : World.Current.StageSize.X / width;
    }

    /// <summary>The world hears of a pause with the clock still at the last frame, and of its end with the clock of now.</summary>
    private void SetPaused(bool paused)
    {
        if (_paused == paused)
            return;
        (_paused, _pausedSince) = (paused, Now);
        if (!paused)
        {
            GameTime.ReadUtc();
            _lastFrame = Now - _frameTime;
            _exposed = true;
            _stillFrames = 0;
        }
        World.Current.Pause(paused);
        if (paused && IsHidden)
            FreedMemory.GiveBack();
    }

    private bool IsOver()
    {
        if (!IsClosing && (Desktop.IsClosing || Now >= _settings.Seconds))
        {
            _closingSince = Now;
            if (_settings.Shot != "")
                SaveShot();
            World.Current.Quit();
        }
        return IsClosing && !IsHeldSince(_closingSince);
    }

    private bool IsHeldSince(double time) => Now - time <= LongestHold && World.Current.QuitHolds.Any(hold => hold());

    private void SaveShot()
    {
        using var image = _picture?.Snapshot() ?? Screenshot.Take(World.Current, (int)StageFit.Page.X);
        Screenshot.Save(image, _settings.Shot);
    }
}
