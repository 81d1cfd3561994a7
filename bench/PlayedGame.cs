using System.Diagnostics;
using Bandwagon.Drive;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Bench;

/// <summary>What the program itself did, measured from outside: seconds until its first picture and until it was ready, then its share of a core, and its megabytes.</summary>
internal sealed record PlayedGame(double Picture, double Ready, double Core, double Memory)
{
    /// <summary>Until then the game draws every frame, and .NET compiles anew what is called most.</summary>
    private const int Settled = 15000;

    /// <summary>By then the game has given back what it no longer needs.</summary>
    private const int Rest = 20000;

    /// <summary>Room for one page.</summary>
    public const string Narrow = "540x960";

    /// <summary>Room for three pages.</summary>
    public const string Wide = "1600x900";

    private static readonly string s_top = FindTop();

    /// <summary>Makes the program as players start it: compiled ahead.</summary>
    public static void Publish()
    {
        using var publishing = Process.Start(new ProcessStartInfo("dotnet", ["publish", "src/Game", "-c", "Release", "-v", "quiet", "-tl:off"]) { WorkingDirectory = s_top })!;
        publishing.WaitForExit();
        if (publishing.ExitCode != 0)
            throw new InvalidOperationException("The game can't be published.");
    }

    /// <summary>Plays with a window that nobody sees.</summary>
    /// <param name="data">Where its saves lie.</param>
    /// <param name="seconds">How long it is watched once it has settled; 0 only starts it.</param>
    /// <param name="size">Of its window.</param>
    /// <param name="page">The class of the page that is chosen; "" stays where the game begins.</param>
    public static PlayedGame Start(string data, int seconds, string size = Narrow, string page = "")
    {
        var clock = Stopwatch.StartNew();
        using var game = Launch(data, seconds + (Settled / 1000) + 3, page == "" ? "" : typeof(PageTurner).Assembly.Location, size, page);
        double picture = 0, ready = 0, core = 0;
        while (ready == 0 && game.StandardError.ReadLine() is { } line)
        {
            if (line.Contains("First picture"))
                picture = clock.Elapsed.TotalSeconds;
            else if (line.Contains("Ready to play"))
                ready = clock.Elapsed.TotalSeconds;
        }
        if (seconds > 0)
        {
            Thread.Sleep(Settled);
            core = CoreOf(game, seconds);
        }
        var memory = MemoryOf(game);
        game.Kill();
        game.WaitForExit();
        return new PlayedGame(picture, ready, core, memory);
    }

    /// <summary>Its megabytes once it rests, after somebody has pressed ten things a second for so long.</summary>
    public static double MemoryAfterClicks(string data, int seconds, string size)
    {
        using var game = Launch(data, seconds + 60, typeof(Clicker).Assembly.Location, size, clicks: seconds);
        while (game.StandardError.ReadLine() is { } line && line != Clicker.Mark)
        {
        }
        Thread.Sleep(Rest);
        var memory = MemoryOf(game);
        game.Kill();
        game.WaitForExit();
        return memory;
    }

    /// <summary>Starts the program.</summary>
    /// <param name="data">Where its saves lie.</param>
    /// <param name="seconds">How long it plays.</param>
    /// <param name="guest">An assembly that comes along.</param>
    /// <param name="size">Of its window.</param>
    /// <param name="page">The page that the guest turns to, instead of showing the player around.</param>
    /// <param name="clicks">Seconds for which the guest presses whatever there is, instead.</param>
    public static Process Launch(string data, int seconds, string guest = "", string size = Narrow, string page = "", int clicks = 0)
    {
        string[] arguments = [Path.Combine(s_top, "out/game/Bandwagon.dll"), "--mute", "--size", size, "--seconds", $"{seconds}", "--data", data];
        return Process.Start(new ProcessStartInfo("dotnet", arguments)
        {
            RedirectStandardError = true,
            Environment =
            {
                ["SDL_VIDEO_DRIVER"] = "dummy", ["BANDWAGON_DRAW"] = "processor", ["DOTNET_STARTUP_HOOKS"] = guest, [PageTurner.Variable] = page,
                [Clicker.Variable] = $"{clicks}",
                ["BANDWAGON_SHARED"] = Path.Combine(data, "shared"), // Its accounts are no concern of those who play on this computer.
            },
        })!;
    }

    /// <summary>The share of a core that it takes in the coming seconds.</summary>
    public static double CoreOf(Process game, int seconds)
    {
        var busy = game.TotalProcessorTime;
        Thread.Sleep(seconds * 1000);
        return (game.TotalProcessorTime - busy).TotalSeconds / seconds;
    }

    /// <summary>Megabytes.</summary>
    public static double MemoryOf(Process game)
    {
        game.Refresh();
        return game.WorkingSet64 / 1048576.0;
    }

    /// <summary>Saves a player's game in this folder who owns all lobbies of a party.</summary>
    public static void SaveWithLobbies(string data) => Save(data, 12, 80); // Events are open then.

    /// <summary>Saves a player's game who has got as far as this.</summary>
    /// <param name="data">The folder.</param>
    /// <param name="level">The candidate's office.</param>
    /// <param name="units">Of each lobby.</param>
    /// <param name="lobbies">How many there are, from the first on.</param>
    public static void Save(string data, int level, int units, int lobbies = int.MaxValue)
    {
        using var game = new HeadlessGame(data).Start();
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        game.SetLevel(level);
        foreach (var lobby in InvestmentManager.instance.GetUnlockedInvestmentConfigs().Take(lobbies).ToArray())
            game.Set(lobby.name, units);
        game.Wait(20);
        game.CloseDialogs();
        // Who comes back for the first time is given something, and the window that tells of it would be measured too.
        game.Away(seconds: 60);
        game.Wait(20);
        game.CloseDialogs();
    }

    private static string FindTop()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Bandwagon.slnx")))
            folder = Path.GetDirectoryName(folder) ?? throw new InvalidOperationException("This measures only where the game is built.");
        return folder;
    }
}
