using System.Globalization;

namespace Bandwagon.Bench;

/// <summary>What a visit to every screen of the program showed, those of a live event included.</summary>
/// <param name="Screens">The slowest frame of each page and dialog while it opened for the first time, in milliseconds of work.</param>
/// <param name="Entry">Seconds that the way into the event took.</param>
/// <param name="Memory">Megabytes after all of them.</param>
/// <param name="Core">Share of a core that the lobbies of the event take.</param>
/// <param name="Hidden">The same once the window was hidden.</param>
internal sealed record Tour(Dictionary<string, double> Screens, double Entry, double Memory, double Core, double Hidden)
{
    /// <summary>Begins the lines that the guide writes.</summary>
    public const string Mark = "tour ";

    /// <summary>Seconds for which the game is left to itself, in view and hidden.</summary>
    public const int Watched = 8;

    public static Tour Take(string data, string size = PlayedGame.Narrow)
    {
        using var game = PlayedGame.Launch(data, 600, typeof(Tour).Assembly.Location, size);
        var screens = new Dictionary<string, double>();
        double entry = 0, memory = 0, core = 0;
        while (game.StandardError.ReadLine() is { } line && line != Mark + "hidden")
        {
            if (!line.StartsWith(Mark, StringComparison.Ordinal))
                continue;
            switch (line[Mark.Length..].Split(' '))
            {
                case ["rested"]:
                    (memory, core) = (PlayedGame.MemoryOf(game), PlayedGame.CoreOf(game, Watched));
                    break;
                case ["entered", var seconds]:
                    entry = double.Parse(seconds, CultureInfo.InvariantCulture);
                    break;
                case [var screen, var slowest]:
                    screens[screen] = double.Parse(slowest, CultureInfo.InvariantCulture);
                    break;
            }
        }
        if (entry == 0)
            throw new InvalidOperationException("The tour ended before it came to the event.");
        Thread.Sleep(2000);
        var hidden = PlayedGame.CoreOf(game, Watched);
        game.Kill();
        game.WaitForExit();
        return new Tour(screens, entry, memory, core, hidden);
    }
}
