/*
 * Starts the game from the command line and turns the outcome into an exit code: 0 after the help
 * or a finished run, 2 for bad arguments or a failed start, 3 when the saves are already in use.
 * Main parses the options and catches the failures it can explain; Play sets everything up and
 * runs the window.
 */
using System.Globalization;
using System.Text;
using Bandwagon.Engine;
using Bandwagon.Platform;

namespace Quillfen;

public static class Program
{
    public static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Log.Output = Console.Error;
        // Declared outside the try so that the handlers can read it; if parsing fails it still
        // holds the defaults.
        var options = new GameOptions();
        try
        {
            options = GameOptions.Parse(args);
            if (!options.Help)
                return Play(options);
            Tell("Bandwagon", GameOptions.Usage, Console.Out);
            return 0;
        }
        catch (ArgumentException e)
        {
            Tell("Bandwagon", e.Message, Console.Error);
            return 2;
        }
        catch (Exception e) when (e is InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Tell("Bandwagon can't start", e.Message, Console.Error, options.IsWatched);
            return 2;
        }
    }

    static int Play(GameOptions options)
    {
        Theme.Prepare();
        if (options.Data != "")
            DataFolder.Use(options.Data);
        // Comes after the folder is chosen, so that the claim is on the saves that will be played.
        if (!DataFolder.Claim())
        {
            var message = $"Bandwagon already plays with the saves in\n{DataFolder.Root}\nClose that window first, or start with other saves: --data DIR";
            Tell("One Bandwagon at a time", message, Console.Error, options.IsWatched);
            return 3;
        }
        if (options.Mute)
            Desktop.Mute();
        if (options.Scene == Scenes.Main && options.IsWatched) // Whoever only tries the game out isn't called back.
            PlatformBindings.reminders = MakeReminders();
        using var window = new GameWindow(new WindowSettings
        {
            Title = "Bandwagon",
            Size = options.Size,
            FullScreen = options.FullScreen,
            Seconds = options.Seconds,
            Shot = options.Shot,
            ShowsSpeed = options.Fps,
            Icon = WindowIcon.Draw,
        });
        // Declared after the window and therefore disposed before it.
        using var world = new World();
        Scenes.Register(world);
        world.LoadScene(options.Scene);
        window.Run();
        return 0;
    }

    /// <summary>Whoever plays may not look at the console, and without one there is only the box.</summary>
    static void Tell(string title, string message, TextWriter console, bool needsBox = false)
    {
        console.WriteLine(message);
        if (needsBox || !Desktop.HasConsole)
            Desktop.ShowBox(title, message);
    }

    /// <summary>
    /// The name carries the first 8 characters of a hash of the save folder's path, so it stays the
    /// same for one folder and differs between folders.
    /// </summary>
    static TimerReminders MakeReminders() => new("Bandwagon", WindowIcon.Save, "bandwagon-" + Hash128.Of(Encoding.UTF8.GetBytes(DataFolder.Root)).ToString()[..8],
        Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR"), Environment.GetEnvironmentVariable("PATH"));
}
