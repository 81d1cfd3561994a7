using System.Globalization;
using Bandwagon.Engine;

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
}
