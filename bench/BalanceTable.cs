using System.Globalization;
using System.Text.Json;

namespace Bandwagon.Bench;

/// <summary>
/// How fast the first run goes for people who buy by different habits, played by the automated player: the median minutes to each lobby, each election and the
/// first retirement, and how many times as long the slowest habit takes. The last column is somebody who only looks in now and then, in hours.
/// Then the month follows: see <see cref="MonthTable"/>.
/// </summary>
public static class BalanceTable
{
    private const string Unit = "Seconds";

    private const string Visitor = "casual";
    private const int VisitorDays = 5;

    private static readonly string[] s_habits = ["payback", "green", "newest", "topdown"];

    public static void Print(int players, int seed)
    {
        var measures = BotRuns.Play(s_habits.Append(Visitor), players, habit => habit == Visitor ? VisitorDays : 0, seed: seed)
            .SelectMany(runs => runs.Select(run => (runs.Key, Measures: run[^1].GetProperty("measures").Deserialize<Dictionary<string, double>>()!)))
            .ToLookup(run => run.Key, run => run.Measures);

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
}
