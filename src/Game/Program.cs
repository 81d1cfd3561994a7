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
        catch (Exception e) when (e is ArgumentException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(e.Message);
            return 2;
        }
    }

    static int Play(GameOptions options)
    {
        if (options.Data != "")
            DataFolder.Use(options.Data);
        if (!DataFolder.Claim())
        {
            Console.Error.WriteLine($"Bandwagon is already running with the saves in {DataFolder.Root}. Close it first, or play with others: --data DIR");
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
