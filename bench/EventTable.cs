using System.Globalization;
using System.Text.Json;

namespace Bandwagon.Bench;

/// <summary>
/// What a week at each live event brings: somebody's first quarter of an hour, three visits of five minutes a day, and an hour a day in two sittings. Medians of
/// several players. The visitor should reach half of the goals and the upper half of the board, the other one all but the last two goals and the top ten.
/// </summary>
public static class EventTable
{
    private const int Minute = 60;
    private const int Day = 86400;
    private const int End = 8 * Day;
    private const string Newcomer = "event";

    /// <summary>Who plays, and at which seconds somebody looks how far that has led.</summary>
    private static readonly (string Player, int[] Looks)[] s_players =
        [(Newcomer, [2 * Minute, 5 * Minute, 15 * Minute]), ("event_visits", [Day, 3 * Day, 5 * Day, End]), ("event_sittings", [Day, 3 * Day, 5 * Day, End])];

    public static void Print(int players)
    {
        Console.WriteLine($"{"",-14}{"",-16}{"after",8}{"offices",9}{"lobbies",9}{"goals",7}{"place",7}");
        foreach (var (name, day) in FindEvents())
        {
            var runs = BotRuns.Play(s_players.Select(player => player.Player), players, _ => 0, day.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
            foreach (var (player, looks) in s_players)
            {
                foreach (var look in looks)
                    PrintLook(name, player, look, [.. runs[player]]);
            }
            var first = runs[Newcomer].Select(run => run[^1].GetProperty("measures").GetProperty("election1Seconds").GetDouble());
            var gaps = runs[Newcomer].Select(run => Moments(run, "first purchase").Select(Time).ToArray()).Select(lobbies => lobbies[^1] / (lobbies.Length - 1));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{name,-14}first office after {Median(first) / Minute:0.0} minutes, a new lobby every {Median(gaps) / Minute:0.0}"));
        }
    }

    /// <summary>By the name of each event the first day on which it was ever open.</summary>
    private static IEnumerable<(string Name, DateTime Day)> FindEvents()
    {
        var config = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets/data/config/user_events.json"))).RootElement;
        return config.GetProperty("schedules").EnumerateArray()
            .Select(run => (Name: run.GetProperty("templateName").GetString()!, Day: StartOf(run).Date)).DistinctBy(run => run.Name);
    }

    private static DateTime StartOf(JsonElement run) => DateTime.Parse(
        run.GetProperty("prereqs").EnumerateArray().First(condition => condition.GetProperty("type").GetString() == "start").GetProperty("date").GetString()!,
        CultureInfo.InvariantCulture);

    private static void PrintLook(string name, string player, int look, JsonElement[][] runs)
    {
        double Count(string moment) => Median(runs.Select(run => (double)Moments(run, moment).Count(line => Time(line) <= look)));
        double Last(string moment, string value) => Median(runs.Select(run => Moments(run, moment).Where(line => Time(line) <= look)
            .Select(line => line.GetProperty(value).GetDouble()).LastOrDefault()));
        var after = look < Day ? $"{look / Minute} min" : look < End ? $"{look / Day} d" : "all";
        Console.WriteLine($"{name,-14}{player,-16}{after,8}{Last("office", "count"),9}{Count("first purchase"),9}{Last("goal", "count"),7}{Last("place", "count"),7}");
    }

    private static IEnumerable<JsonElement> Moments(JsonElement[] run, string name) =>
        run.Where(line => line.TryGetProperty("moment", out var moment) && moment.GetString() == name);

    private static double Time(JsonElement line) => line.GetProperty("t").GetDouble();

    private static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToArray();
        return sorted[sorted.Length / 2];
    }
}
