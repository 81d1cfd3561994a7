using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>Where the window stands and how large it is, from one start to the next.</summary>
internal static unsafe class WindowPlace
{
    private const float ShareOfScreen = 0.88f;

    /// <summary>Size of a new window: the whole stage in the size that the display's scale asks for, or what fits on it.</summary>
    public static (int Width, int Height) FirstSize(Vector2 stage)
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        var scale = MathF.Max(1, SDL_GetDisplayContentScale(display));
        if (SDL_GetDisplayUsableBounds(display, &room))
            scale = MathF.Min(scale, MathF.Min(room.w, room.h * ShareOfScreen) / stage.Y);
        return ((int)(stage.X * scale), (int)(stage.Y * scale));
    }

    public static void Restore(SDL_Window* window)
    {
        var place = new SDL_Rect
        {
            x = Preferences.GetInt("window.x"),
            y = Preferences.GetInt("window.y"),
            w = Preferences.GetInt("window.width"),
            h = Preferences.GetInt("window.height"),
        };
        if (place.w <= 0 || place.h <= 0)
            return;
        // Whatever was noted, no window is larger than the displays there are.
        var rooms = Rooms();
        place.w = Math.Min(place.w, rooms.Select(room => room.w).DefaultIfEmpty(place.w).Max());
        place.h = Math.Min(place.h, rooms.Select(room => room.h).DefaultIfEmpty(place.h).Max());
        SDL_SetWindowSize(window, place.w, place.h);
        if (rooms.Exists(room => Shows(room, place)))
            SDL_SetWindowPosition(window, place.x, place.y);
        if (Preferences.GetBool("window.maximized"))
            SDL_MaximizeWindow(window);
        if (Preferences.GetBool("window.fullscreen"))
            SDL_SetWindowFullscreen(window, true);
    }

    /// <summary>Notes the place; that of the plain window stays noted while it fills the screen.</summary>
    public static void Remember(SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        Preferences.SetBool("window.fullscreen", flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        Preferences.SetBool("window.maximized", flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED));
        if ((flags & (SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) != 0)
            return;
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        Preferences.SetInt("window.x", x);
        Preferences.SetInt("window.y", y);
        Preferences.SetInt("window.width", width);
        Preferences.SetInt("window.height", height);
    }

    /// <summary>What windows may take of each display.</summary>
    private static List<SDL_Rect> Rooms()
    {
        var rooms = new List<SDL_Rect>();
        using var displays = SDL_GetDisplays();
        for (var i = 0; displays is not null && i < displays.Count; i++)
        {
            SDL_Rect room;
            if (SDL_GetDisplayUsableBounds(displays[i], &room))
                rooms.Add(room);
        }
        return rooms;
    }

    /// <summary>Whether enough of the window can be seen there to take hold of it: its display may be gone since.</summary>
    private static bool Shows(SDL_Rect room, SDL_Rect place)
    {
        var width = Math.Min((long)place.x + place.w, room.x + room.w) - Math.Max(place.x, room.x);
        return width >= Math.Min(place.w, 100) && place.y >= room.y && place.y < room.y + room.h - 50;
    }
}
