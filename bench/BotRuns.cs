using System.Diagnostics;
using System.Text.Json;
using Bandwagon.Drive;

namespace Bandwagon.Bench;

/// <summary>Many games of the automated player side by side, each in a program of its own.</summary>
public static class BotRuns
{
    /// <summary>So many at once leave the machine to others, too.</summary>
    private const int AtOnce = 3;

    /// <summary>By profile the lines of each player's report. Days are 0 where the profile says when it ends.</summary>
    /// <param name="from">The day on which they begin, where it matters.</param>
    /// <param name="seed">The first of the players; the others have the numbers after it.</param>
    public static ILookup<string, JsonElement[]> Play(IEnumerable<string> profiles, int players, Func<string, int> days, string? from = null, int seed = 1)
    {
        var folder = Directory.CreateTempSubdirectory("bandwagon-balance-").FullName;
        var runs = profiles.SelectMany(profile => Enumerable.Range(seed, players).Select(number => (Profile: profile, Seed: number)))
            .AsParallel().WithDegreeOfParallelism(AtOnce)
            .Select(run => (run.Profile, Lines: Play(run.Profile, run.Seed, days(run.Profile), from, Path.Combine(folder, $"{run.Profile}{run.Seed}"))))
            .ToLookup(run => run.Profile, run => run.Lines);
        Directory.Delete(folder, true);
        return runs;
    }

    private static JsonElement[] Play(string profile, int seed, int days, string? from, string report)
    {
        string[] arguments =
        [
            typeof(BotRun).Assembly.Location, "--bot", profile, "--seed", $"{seed}", "--report", report, "--days", $"{days}",
            .. from is null ? [] : new[] { "--from", from },
        ];
        using var game = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        var words = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        if (!File.Exists(report))
            throw new InvalidOperationException(words);
        if (game.ExitCode != 0)
            Console.WriteLine(words);
        return [.. File.ReadLines(report).Select(line => JsonDocument.Parse(line).RootElement)];
    }
}
