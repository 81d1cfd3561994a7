using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

public enum PointerShape
{
    Arrow,
    Hand,
    Text,
}

/// <summary>What the game may ask of the desktop around it. Without a window (tests, the driver) the wishes are only noted.</summary>
public static class Desktop
{
    /// <summary>The pointer's shape over what it points at now.</summary>
    public static PointerShape Pointer { get; set; }

    /// <summary>The program was asked to end; see <see cref="Close"/>.</summary>
    public static bool IsClosing { get; set; }

    /// <summary>The web page that was opened last, "" before the first.</summary>
    public static string LastPage { get; set; } = "";

    /// <summary>Somebody can see and hear the game.</summary>
    public static bool HasWindow => Window is not null;

    /// <summary>What the program prints goes somewhere. On Windows one that was started by a click has no such place.</summary>
    public static bool HasConsole => Console.OpenStandardError() != Stream.Null;

    internal static GameWindow? Window { get; set; }

    /// <summary>Ends the program as closing its window does.</summary>
    public static void Close() => IsClosing = true;

    /// <summary>Whatever is played until the program ends is not heard. To be called before the sound device opens.</summary>
    public static void Mute() => SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);

    /// <summary>Shows words in a box of the system's, and waits until they are read. Without a display it doesn't.</summary>
    public static unsafe void ShowBox(string title, string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, message, null);

    /// <summary>Opens a web page in the player's browser; false if that failed, or if it is no web address.</summary>
    public static bool OpenPage(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("https" or "http"))
        {
            Log.Warning($"\"{url}\" is no web address.");
            return false;
        }
        LastPage = url;
        if (Window is null || SDL_OpenURL(url))
            return true;
        Log.Warning($"{url} can't be opened: {SDL_GetError()}");
        return false;
    }
}
