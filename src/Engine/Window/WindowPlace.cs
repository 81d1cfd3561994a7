using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>Where the window stands and how large it is, from one start to the next.</summary>
public static unsafe class WindowPlace
{
    private const float ShareOfScreen = 0.88f;

    /// <summary>A window with room for three pages, and a little of what stands beside them.</summary>
    private const float WideShape = 16f / 9;

    /// <summary>Where a wide window would have to draw pages smaller than this share of their size in a narrow one, a new window is narrow.</summary>
    private const float LeastWideScale = 0.9f;

    /// <summary>Height of a title bar where the system doesn't tell.</summary>
    private const int UsualTop = 36;

    /// <summary>Size of a new window on the main display.</summary>
    internal static (int Width, int Height) FirstSize()
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        var scale = MathF.Max(1, SDL_GetDisplayContentScale(display));
        return SDL_GetDisplayUsableBounds(display, &room) ? FirstSize(scale, new SKSizeI(room.w, room.h)) : FirstSize(scale, new SKSizeI(int.MaxValue, int.MaxValue));
    }

    /// <summary>Size of a new window: wide where there is room for that, else a single page.</summary>
    /// <param name="scale">As large as things are drawn on the display.</param>
    /// <param name="room">What the display leaves free for windows.</param>
    public static (int Width, int Height) FirstSize(float scale, SKSizeI room)
    {
        var (width, height) = (StageFit.Page.X, StageFit.Page.Y);
        scale = MathF.Min(scale, MathF.Min(room.Width, room.Height * ShareOfScreen) / height);
        var wideScale = MathF.Min(scale, room.Width / (height * WideShape));
        if (wideScale >= scale * LeastWideScale)
            (width, scale) = (height * WideShape, wideScale);
        return ((int)(width * scale), (int)(height * scale));
    }

    /// <summary>Where a window can be seen whole, and taken hold of: moved, and made smaller in its own shape, as far as the displays of now ask for it.</summary>
    /// <param name="place">Its inner part.</param>
    /// <param name="top">What the system adds above that.</param>
    /// <param name="displays">What the displays leave free for windows, the main one first.</param>
    public static SKRectI Fit(SKRectI place, int top, IReadOnlyList<SKRectI> displays)
    {
        if (displays.Count == 0)
            return place;
        var room = displays.MaxBy(d => Shared(place, d));
        room.Top += top;
        var scale = Math.Min(1, Math.Min((float)room.Width / place.Width, (float)room.Height / place.Height));
        var (width, height) = ((int)(place.Width * scale), (int)(place.Height * scale));
        return SKRectI.Create(Math.Clamp(place.Left, room.Left, room.Right - width), Math.Clamp(place.Top, room.Top, room.Bottom - height), width, height);
    }

    internal static void Restore(SDL_Window* window)
    {
        var size = new SKSizeI(Preferences.GetInt("window.width"), Preferences.GetInt("window.height"));
        if (size.Width <= 0 || size.Height <= 0)
            return;
        var place = SKRectI.Create(Preferences.GetInt("window.x"), Preferences.GetInt("window.y"), size.Width, size.Height);
        place = Fit(place, Preferences.GetInt("window.top", UsualTop), Displays());
        SDL_SetWindowSize(window, place.Width, place.Height);
        if (Preferences.Has("window.x"))
            SDL_SetWindowPosition(window, place.Left, place.Top);
        if (Preferences.GetBool("window.maximized"))
            SDL_MaximizeWindow(window);
        if (Preferences.GetBool("window.fullscreen"))
            SDL_SetWindowFullscreen(window, true);
    }

    /// <summary>Notes the place; that of the plain window stays noted while it fills the screen.</summary>
    internal static void Remember(SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        Preferences.SetBool("window.fullscreen", flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        Preferences.SetBool("window.maximized", flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED));
        if ((flags & (SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) != 0)
            return;
        int x, y, width, height, top;
        SDL_GetWindowSize(window, &width, &height);
        Preferences.SetInt("window.width", width);
        Preferences.SetInt("window.height", height);
        // Wayland tells no window where it is.
        if (SDL_GetCurrentVideoDriver() == "wayland" || !SDL_GetWindowPosition(window, &x, &y))
            return;
        Preferences.SetInt("window.x", x);
        Preferences.SetInt("window.y", y);
        if (SDL_GetWindowBordersSize(window, &top, null, null, null))
            Preferences.SetInt("window.top", top);
    }

    private static long Shared(SKRectI a, SKRectI b) =>
        Math.Max(0L, Math.Min(a.Right, b.Right) - Math.Max(a.Left, b.Left)) * Math.Max(0, Math.Min(a.Bottom, b.Bottom) - Math.Max(a.Top, b.Top));

    private static List<SKRectI> Displays()
    {
        var rooms = new List<SKRectI>();
        using var displays = SDL_GetDisplays();
        for (var i = 0; displays is not null && i < displays.Count; i++)
        {
            SDL_Rect room;
            if (SDL_GetDisplayUsableBounds(displays[i], &room))
                rooms.Add(SKRectI.Create(room.x, room.y, room.w, room.h));
        }
        return rooms;
    }
}
