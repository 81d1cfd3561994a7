using System.Globalization;
using System.Text.Json;

namespace Bandwagon.Bench;

/// <summary>
/// What a month brings somebody who looks in six times a day for seven and a half minutes, and somebody who plays an hour a day in two sittings: how far they
/// are after some days, and what their campaigns are like. Medians of several players.
/// </summary>
public static class MonthTable
{
    private const int Day = 86400;
    private const int Days = 30;

    private static readonly string[] s_players = ["visits", "sittings"];
    private static readonly int[] s_looks = [1, 3, 7, 14, 20, Days];

    /// <summary>What a campaign's line in the report says, in the words of the table.</summary>
    private static readonly (string Name, string Words)[] s_campaign =
    [
        ("playedMinutes", "minutes of play in a campaign"), ("regainShare", "at the old height after, as a share of them"),
        ("lobbyShare", "the lobbies' share of the income"), ("upgradesAtOnce", "upgrades bought in the first minute, as a share"),
    ];

    public static void Print(int players)
    {
        var runs = BotRuns.Play(s_players, players, _ => Days);
        Console.WriteLine();
        Console.WriteLine($"{"",-10}{"day",8}{"office",10}{"followers",12}{"retired",10}{"ascended",10}");
        foreach (var player in s_players)
        {
            foreach (var day in s_looks)
                PrintDay(player, day, [.. runs[player].Select(run => run.Where(line => line.TryGetProperty("level", out _) && Time(line) <= day * Day).ToArray())]);
        }
        Console.WriteLine();
        Console.WriteLine($"{"",-52}{string.Concat(s_players.Select(player => $"{player,10}{"least",8}"))}");
        foreach (var (name, words) in s_campaign)
            Console.WriteLine($"{words,-52}{string.Concat(s_players.Select(player => Describe(runs[player], name)))}");
        Console.WriteLine($"{"days to the first ascension, and between two",-52}{string.Concat(s_players.Select(player => DescribeAscensions(runs[player])))}");
    }

    private static void PrintDay(string player, int day, JsonElement[][] hours)
    {
        var office = Median(hours.Select(run => run.Max(hour => hour.GetProperty("level").GetDouble())));
        // An ascension takes them all: the most of the last two days.
        var followers = Median(hours.Select(run => run.Where(hour => Time(hour) > (day - 2) * Day).Max(hour => Number(hour, "prestige"))));
        double Count(string name) => Median(hours.Select(run => Number(run[^1], name)));
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{player,-10}{day,8}{office,10:0}{followers,12:0.0e0}{Count("retirements"),10:0}{Count("ascensions"),10:0}"));
    }

    /// <summary>The usual campaign, and the worst one. The first has nothing to be compared with.</summary>
    private static string Describe(IEnumerable<JsonElement[]> runs, string name)
    {
        var values = runs.SelectMany(run => run.Where(line => line.TryGetProperty("campaign", out var number) && number.GetString() is not ("1" or "asc.")))
            .Select(line => line.GetProperty(name)).Where(value => value.ValueKind == JsonValueKind.Number).Select(value => value.GetDouble()).ToArray();
        return string.Create(CultureInfo.InvariantCulture, $"{Median(values),10:0.00}{values.Min(),8:0.00}");
    }

    private static string DescribeAscensions(IEnumerable<JsonElement[]> runs)
    {
        static bool IsAscension(JsonElement line) => line.TryGetProperty("moment", out var moment) && moment.GetString() == "ascension";
        var days = runs.Select(run => run.Where(IsAscension).Select(line => Time(line) / Day).ToArray()).Where(run => run.Length > 1).ToArray();
        return string.Create(CultureInfo.InvariantCulture,
            $"{Median(days.Select(run => run[0])),10:0.0}{Median(days.SelectMany(run => run.Zip(run.Skip(1), (one, next) => next - one))),8:0.0}");
    }

    private static double Time(JsonElement line) => line.GetProperty("t").GetDouble();

    private static double Number(JsonElement line, string name) => double.Parse(line.GetProperty(name).GetString()!, CultureInfo.InvariantCulture);

    private static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToArray();
        return sorted.Length == 0 ? double.NaN : sorted[sorted.Length / 2];
    }
}
