using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>
/// Whether anybody can see a window under Wayland, which tells no window that it was minimised. But it asks for the next picture of all that can be
/// seen, and of nothing else.
/// </summary>
internal sealed unsafe partial class WaylandSight : IDisposable
{
    private const string Library = "libwayland-client.so.0";

    /// <summary>Number of the surface's request "frame".</summary>
    private const uint Frame = 3;

    /// <summary>Seconds without an answer.</summary>
    private const double Patience = 1;

    private static readonly nint* s_listener = MakeListener();

    private readonly SDL_Window* _window;
    private readonly nint _surface;
    private readonly nint _answerKind;
    private GCHandle _handle;
    private nint _question;
    private double _asked;
    private bool _wasAnswered;

    public WaylandSight(SDL_Window* window)
    {
        _window = window;
        _surface = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_SURFACE_POINTER, 0);
        _answerKind = NativeLibrary.GetExport(NativeLibrary.Load(Library), "wl_callback_interface");
        _handle = GCHandle.Alloc(this);
    }

    /// <summary>To be called before a picture is shown, with which the question goes out.</summary>
    public void Ask(double now)
    {
        if (_question != 0)
            return;
        nint argument = 0;
        _question = Send(_surface, Frame, &argument, _answerKind);
        _asked = now;
        _ = Listen(_question, s_listener, GCHandle.ToIntPtr(_handle));
    }

    /// <summary>Newer desktops say so; with the others the last picture has been waiting for long.</summary>
    public bool IsHidden(double now) =>
        SDL_GetWindowFlags(_window).HasFlag(SDL_WindowFlags.SDL_WINDOW_OCCLUDED) || (_wasAnswered && _question != 0 && now - _asked > Patience);

    public void Dispose()
    {
        if (_question != 0)
            Forget(_question);
        _handle.Free();
    }

    private static nint* MakeListener()
    {
        var listener = (nint*)RuntimeHelpers.AllocateTypeAssociatedMemory(typeof(WaylandSight), sizeof(nint));
        *listener = (nint)(delegate* unmanaged[Cdecl]<nint, nint, uint, void>)&Answer;
        return listener;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Answer(nint sight, nint question, uint time)
    {
        var asker = (WaylandSight)GCHandle.FromIntPtr(sight).Target!;
        Forget(question);
        asker._question = 0;
        asker._wasAnswered = true;
    }

    [LibraryImport(Library, EntryPoint = "wl_proxy_marshal_array_constructor")]
    private static partial nint Send(nint proxy, uint request, nint* arguments, nint kind);

    [LibraryImport(Library, EntryPoint = "wl_proxy_add_listener")]
    private static partial int Listen(nint proxy, nint* listener, nint data);

    [LibraryImport(Library, EntryPoint = "wl_proxy_destroy")]
    private static partial void Forget(nint proxy);
}
