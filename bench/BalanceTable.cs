using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Bandwagon.Drive;

namespace Bandwagon.Bench;

/// <summary>
/// How fast the first run goes for people who buy by different habits, played by the automated player: the median minutes to each lobby, each election and the
/// first retirement, and how many times as long the slowest habit takes. The last column is somebody who only looks in now and then, in hours.
/// </summary>
public static class BalanceTable
{
    private const string Unit = "Seconds";

    private const string Visitor = "casual";
    private const int VisitorDays = 5;

    private static readonly string[] s_habits = ["payback", "green", "newest", "topdown"];

    public static void Print(int players)
    {
        var folder = Directory.CreateTempSubdirectory("bandwagon-balance-").FullName;
        var measures = s_habits.Append(Visitor).SelectMany(habit => Enumerable.Range(1, players).Select(seed => (Habit: habit, Seed: seed)))
            .AsParallel().WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount - 2))
            .Select(run => (run.Habit, Measures: Play(run.Habit, run.Seed, Path.Combine(folder, $"{run.Habit}{run.Seed}"))))
            .ToLookup(run => run.Habit, run => run.Measures);
        Directory.Delete(folder, true);

        var names = s_habits.SelectMany(habit => measures[habit]).SelectMany(player => player.Keys).Append("ascension1" + Unit).Distinct()
            .Where(name => name.EndsWith(Unit, StringComparison.Ordinal));
        var rows = names.Select(name => (Name: name[..^Unit.Length], Minutes: s_habits.Select(habit => Median(measures[habit], name) / 60).ToArray()));
        Console.WriteLine($"{"",-22}{string.Concat(s_habits.Select(habit => $"{habit,10}"))}{"apart",10}{Visitor,10}");
        foreach (var (name, minutes) in rows.OrderBy(row => row.Minutes.Min()))
        {
            var apart = minutes.Min() > 0 ? minutes.Max() / minutes.Min() : 1;
            Console.WriteLine($"{name,-22}{string.Concat(minutes.Select(Write))}{Write(apart)}{Write(Median(measures[Visitor], name + Unit) / 3600)}");
        }
    }

    private static string Write(double value) => (double.IsFinite(value) ? value.ToString("0.0", CultureInfo.InvariantCulture) : "-").PadLeft(10);

    /// <summary>Who never got there counts as infinitely late.</summary>
    private static double Median(IEnumerable<Dictionary<string, double>> players, string name)
    {
        var times = players.Select(player => player.TryGetValue(name, out var time) ? time : double.PositiveInfinity).Order().ToArray();
        return times[times.Length / 2];
    }

    private static Dictionary<string, double> Play(string habit, int seed, string report)
    {
        string[] arguments = [typeof(BotRun).Assembly.Location, "--bot", habit, "--seed", $"{seed}", "--report", report, "--days", $"{(habit == Visitor ? VisitorDays : 0)}"];
        using var game = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        var words = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        if (!File.Exists(report))
            throw new InvalidOperationException(words);
        if (game.ExitCode != 0)
            Console.WriteLine(words);
        return JsonDocument.Parse(File.ReadLines(report).Last()).RootElement.GetProperty("measures").Deserialize<Dictionary<string, double>>()!;
    }
}
