using System.Globalization;
using System.Text.Json;

namespace Bandwagon.Bench;

/// <summary>
/// What a month brings somebody who looks in six times a day for seven and a half minutes, somebody who plays an hour a day in two sittings, and two who visit
/// as often as the first: one never ascends, the other spends all gold. How far they are after some days, and what their campaigns are like, in medians of several
/// players. A round lasts from one ascension to the next. Whoever ascends must be well ahead of who doesn't, and gold must help, but not decide.
/// </summary>
public static class MonthTable
{
    private const int Day = 86400;
    private const int Days = 30;

    /// <summary>From that day on rounds are looked at by themselves: the first ones are easier.</summary>
    private const int Late = 14;

    private static readonly string[] s_players = ["visits", "sittings", "never_ascends", "spender"];
    private static readonly int[] s_looks = [1, 3, 7, 14, 20, Days];

    /// <summary>What a campaign's line in the report says, in the words of the table.</summary>
    private static readonly (string Name, string Words)[] s_campaign =
    [
        ("playedMinutes", "minutes of play in a campaign"), ("regainShare", "at the old height after, as a share of them"),
        ("lobbyShare", "the lobbies' share of the income"), ("upgradesAtOnce", "upgrades bought in the first minute, as a share"),
    ];

    public static void Print(int players, int seed)
    {
        var runs = BotRuns.Play(s_players, players, _ => Days, seed: seed);
        Console.WriteLine();
        Console.WriteLine($"{"",-16}{"day",4}{"office",10}{"followers",12}{"retired",10}{"ascended",10}");
        foreach (var player in s_players)
        {
            foreach (var day in s_looks)
                PrintDay(player, day, [.. runs[player].Select(run => run.Where(line => line.TryGetProperty("t", out _) && Time(line) <= day * Day).ToArray())]);
        }
        Console.WriteLine();
        Console.WriteLine($"{"",-52}{string.Concat(s_players.Select(player => $"{player,14}{"least",8}"))}");
        foreach (var (name, words) in s_campaign)
            Console.WriteLine($"{words,-52}{string.Concat(s_players.Select(player => Describe(runs[player], name)))}");
        Console.WriteLine($"{"days to the first ascension, and between two",-52}{string.Concat(s_players.Select(player => DescribeAscensions(runs[player])))}");
        Console.WriteLine($"{$"best office regained after, of a round; from day {Late} on",-52}{string.Concat(s_players.Select(player => DescribeRounds(runs[player])))}");
    }

    private static void PrintDay(string player, int day, JsonElement[][] runs)
    {
        var office = Median(runs.Select(run => run.Max(Height)));
        var hours = runs.Select(run => run.Where(line => line.TryGetProperty("level", out _)).ToArray()).ToArray();
        // An ascension takes them all: the most of the last two days.
        var followers = Median(hours.Select(run => run.Where(hour => Time(hour) > (day - 2) * Day).Max(hour => Number(hour, "prestige"))));
        double Count(string name) => Median(hours.Select(run => Number(run[^1], name)));
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{player,-16}{day,4}{office,10:0}{followers,12:0.0e0}{Count("retirements"),10:0}{Count("ascensions"),10:0}"));
    }

    /// <summary>The usual campaign, and the worst one. The first has nothing to be compared with.</summary>
    private static string Describe(IEnumerable<JsonElement[]> runs, string name)
    {
        var values = runs.SelectMany(run => run.Where(line => line.TryGetProperty("campaign", out var number) && number.GetString() is not ("1" or "asc.")))
            .Select(line => line.GetProperty(name)).Where(value => value.ValueKind == JsonValueKind.Number).Select(value => value.GetDouble()).ToArray();
        return string.Create(CultureInfo.InvariantCulture, $"{Median(values),14:0.00}{values.DefaultIfEmpty(double.NaN).Min(),8:0.00}");
    }

    private static string DescribeAscensions(IEnumerable<JsonElement[]> runs)
    {
        var days = runs.Select(run => FindAscensions(run).Select(time => time / Day).ToArray()).Where(run => run.Length > 1).ToArray();
        return string.Create(CultureInfo.InvariantCulture,
            $"{Median(days.Select(run => run[0])),14:0.0}{Median(days.SelectMany(run => run.Zip(run.Skip(1), (one, next) => next - one))),8:0.0}");
    }

    /// <summary>Up to the old height everybody knows the way, so that should take a third of a round at most.</summary>
    private static string DescribeRounds(IEnumerable<JsonElement[]> runs)
    {
        var rounds = runs.SelectMany(run => FindAscensions(run).Zip(FindAscensions(run).Skip(1), (begin, end) => (Begin: begin, Share: ShareToRegain(run, begin, end)))).ToArray();
        return string.Create(CultureInfo.InvariantCulture,
            $"{Median(rounds.Select(round => round.Share)),14:0.00}{Median(rounds.Where(round => round.Begin >= Late * Day).Select(round => round.Share)),8:0.00}");
    }

    /// <summary>Looked at by the hour.</summary>
    private static double ShareToRegain(JsonElement[] run, double begin, double end)
    {
        var lines = run.Where(line => line.TryGetProperty("t", out _)).ToArray();
        var best = lines.Where(line => Time(line) <= begin).Max(Height);
        var regained = lines.Where(line => Time(line) > begin && Time(line) < end && Height(line) >= best).Select(Time).DefaultIfEmpty(end).First();
        return (regained - begin) / (end - begin);
    }

    private static IEnumerable<double> FindAscensions(JsonElement[] run) =>
        run.Where(line => line.TryGetProperty("moment", out var moment) && moment.GetString() == "ascension").Select(Time);

    /// <summary>The office of an hour, or the highest of a campaign that is over.</summary>
    private static double Height(JsonElement line) => line.TryGetProperty("level", out var office) || line.TryGetProperty("office", out office) ? office.GetDouble() : 0;

    private static double Time(JsonElement line) => line.GetProperty("t").GetDouble();

    private static double Number(JsonElement line, string name) => double.Parse(line.GetProperty(name).GetString()!, CultureInfo.InvariantCulture);

    private static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToArray();
        return sorted.Length == 0 ? double.NaN : sorted[sorted.Length / 2];
    }
}
