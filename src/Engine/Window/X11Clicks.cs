using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>
/// X11 tells of each press of a button twice: for the mouse, and for the pointer that the mouse moves. While the button is held that does no harm. But a
/// window manager can hold the second telling back until a short click is over, and then it would be a click of its own.
/// </summary>
public static unsafe class X11Clicks
{
    private const int GenericEvent = 35;
    private const int ButtonPress = 4;
    private const int ButtonRelease = 5;

    private static (ulong Time, int Mouse, int Button) s_pressed;
    private static (ulong Time, int Mouse, int Button) s_released;

    /// <summary>This press or release was told before: both tellings have the same time.</summary>
    public static bool IsEcho(bool pressed, ulong time, int mouse, int button)
    {
        ref var last = ref pressed ? ref s_pressed : ref s_released;
        var isEcho = last == (time, mouse, button);
        last = (time, mouse, button);
        return isEcho;
    }

    /// <summary>Lets each press through once.</summary>
    internal static void Listen()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&Hear, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Hear(nint data, nint xEvent)
    {
        var told = (Telling*)xEvent;
        if (told->Type != GenericEvent || told->Kind is not (ButtonPress or ButtonRelease) || told->Press is null)
            return true;
        return !IsEcho(told->Kind == ButtonPress, told->Press->Time, told->Press->Mouse, told->Press->Button);
    }

    // The beginnings of XGenericEventCookie and XIDeviceEvent, in their order and sizes.
#pragma warning disable CS0649 // Written by X11.
    private struct Telling
    {
        public int Type;
        public CULong Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int Kind;
        public uint Cookie;
        public PressTelling* Press;
    }

    private struct PressTelling
    {
        public int Type;
        public CULong Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int Kind;
        public nuint Time;
        public int Device;
        public int Mouse;
        public int Button;
    }
#pragma warning restore CS0649
}
