using System.Globalization;

namespace Bandwagon.Bench;

/// <summary>What a visit to every screen of the program showed.</summary>
/// <param name="Screens">The slowest frame of each page and dialog while it opened for the first time, in milliseconds of work.</param>
/// <param name="Memory">Megabytes after all of them.</param>
/// <param name="Hidden">Share of a core once the window was hidden.</param>
internal sealed record Tour(Dictionary<string, double> Screens, double Memory, double Hidden)
{
    /// <summary>Begins the lines that the guide writes.</summary>
    public const string Mark = "tour ";

    private const int HiddenSeconds = 10;

    public static Tour Take(string data)
    {
        using var game = PlayedGame.Launch(data, 600, typeof(Tour).Assembly.Location);
        var screens = new Dictionary<string, double>();
        while (game.StandardError.ReadLine() is { } line && line != Mark + "end")
        {
            if (line.StartsWith(Mark, StringComparison.Ordinal) && line.Split(' ') is [_, var screen, var slowest])
                screens[screen] = double.Parse(slowest, CultureInfo.InvariantCulture);
        }
        var memory = PlayedGame.MemoryOf(game);
        Thread.Sleep(2000);
        var hidden = PlayedGame.CoreOf(game, HiddenSeconds);
        game.Kill();
        game.WaitForExit();
        return new Tour(screens, memory, hidden);
    }
}
