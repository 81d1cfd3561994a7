using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>
/// How the window is drawn: with OpenGL wherever a graphics card does the work, else on the processor. BANDWAGON_DRAW=processor or opengl settles it.
/// </summary>
internal static unsafe class ScreenChoice
{
    private const SDL_WindowFlags Flags =
        SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;

    /// <summary>Opens a window, still hidden, and what draws in it.</summary>
    public static IScreen Open(WindowSettings settings, out SDL_Window* window)
    {
        var wish = Environment.GetEnvironmentVariable("BANDWAGON_DRAW");
        // Looking whether there is a card comes first, for loading an OpenGL that needs none takes long and much memory.
        if (wish == "opengl" || (wish != "processor" && HasGraphicsCard()))
        {
            OpenGlScreen.AskForContext();
            window = Make(settings, Flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (window is not null && OpenGlScreen.Create(window, takeSoftware: wish == "opengl") is { } screen)
                return screen;
            if (window is not null)
                SDL_DestroyWindow(window);
        }
        PreferX11();
        window = Make(settings, Flags);
        if (window is null)
            throw new InvalidOperationException($"No window can be opened: {SDL_GetError()}");
        return new PlainScreen(window);
    }

    private static SDL_Window* Make(WindowSettings settings, SDL_WindowFlags flags)
    {
        var (width, height) = settings.Size ?? WindowPlace.FirstSize();
        return SDL_CreateWindow(settings.Title, width, height, flags);
    }

    private static bool HasGraphicsCard() =>
        !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg");

    /// <summary>
    /// X11 takes changed areas as they are, also on a Wayland desktop. Wayland's own way leads through an OpenGL that the processor has to work out, for
    /// five times the work; it is left where there is no X11, or where SDL_VIDEO_DRIVER asks for it.
    /// </summary>
    private static void PreferX11()
    {
        if (SDL_GetCurrentVideoDriver() == "wayland" && SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8))
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        }
        if (SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
    }
}
