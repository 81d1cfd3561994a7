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
        try
        {
            var options = GameOptions.Parse(args);
            if (options.Help)
            {
                Console.WriteLine(GameOptions.Usage);
                return 0;
            }
            return Play(options);
        }
        catch (ArgumentException e)
        {
            Console.Error.WriteLine(e.Message);
            return 2;
        }
        catch (Exception e) when (e is InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Desktop.Tell("Bandwagon can't start", e.Message);
            return 2;
        }
    }

    static int Play(GameOptions options)
    {
        Theme.Prepare();
        if (options.Data != "")
            DataFolder.Use(options.Data);
        if (!DataFolder.Claim())
        {
            Desktop.Tell("One Bandwagon at a time", $"Bandwagon already plays with the saves in\n{DataFolder.Root}\nClose that window first, or start with other saves: --data DIR");
            return 3;
        }
        if (options.Mute)
            Desktop.Mute();
        if (options.Scene == Scenes.Main && double.IsInfinity(options.Seconds)) // Whoever only tries the game out isn't called back.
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
        using var world = new World();
        Scenes.Register(world);
        world.LoadScene(options.Scene);
        window.Run();
        return 0;
    }

    static TimerReminders MakeReminders() => new("Bandwagon", WindowIcon.Save, "bandwagon-" + Hash128.Of(Encoding.UTF8.GetBytes(DataFolder.Root)).ToString()[..8],
        Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR"), Environment.GetEnvironmentVariable("PATH"));
}
