using System.Globalization;
using Bandwagon.Engine;

namespace Bandwagon.Drive;

/// <summary>How the automated player is sent out from the command line.</summary>
public sealed class BotOptions
{
    public const string Usage = """
        Lets the automated player play the real game without a window, on a clock of its own.

          ./play --headless --bot PROFILE [--days N] [--seed S] [--from DATE] [--data DIR] [--report FILE]

          --bot PROFILE   how it plays: smoke (a bit of everything), active (two quick hours), casual (ten minutes, then seven hours away),
                          visits (seven minutes six times a day), sittings (half an hour twice a day), never_ascends and spender (as visits; one never
                          ascends, one spends all gold);
                          or a habit: payback (waits for what pays best), green (the best green button at once), newest, topdown;
                          or a week at a live event: event_visits (three times five minutes a day), event_sittings (twice half an hour), event (its first quarter of an hour);
                          collector wants everything once, and the report's last line tells what was beyond reach
          --days N        days of its time; without it the profile says when it ends
          --seed S        another person with the same habit
          --from DATE     the day on which it begins, 2027-03-01 if nothing is said: another event may be open on another day
          --data DIR      keeps its saves there; without it they are gone afterwards
          --report FILE   writes a line for each hour and each great moment, and a summary

        To see that nothing is lost, ./play --headless --kills tells how to kill it instead, and ./play --headless --devices how to play on several devices.
        """;

    /// <summary>Lies beside the saves that the automated player has made, which nobody else may lose.</summary>
    private const string Mark = "automated-player";

    public string Profile { get; private set; } = "";
    public int Days { get; private set; }
    public int Seed { get; private set; } = 1;

    /// <summary>All begin on the same day, so that the same seed plays the same game.</summary>
    public DateTime From { get; private set; } = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);
    public string Data { get; private set; } = "";
    public string Report { get; private set; } = "";

    /// <summary>Throws an <see cref="ArgumentException"/> that tells what is wrong.</summary>
    public static BotOptions Parse(string[] args)
    {
        var options = new BotOptions();
        for (var i = 0; i < args.Length; i++)
        {
            if (args[i] == "--headless")
                continue;
            if (args[i] == "--help")
                throw new ArgumentException(Usage);
            var (name, value) = (args[i], i + 1 < args.Length ? args[++i] : throw new ArgumentException($"{args[i]} needs a value.\n\n{Usage}"));
            switch (name)
            {
                case "--bot":
                    options.Profile = Known(value);
                    break;
                case "--days":
                    options.Days = Number(name, value);
                    break;
                case "--seed":
                    options.Seed = Number(name, value);
                    break;
                case "--from":
                    options.From = Day(name, value).AddHours(12);
                    break;
                case "--data":
                    options.Data = value;
                    break;
                case "--report":
                    options.Report = value;
                    break;
                default:
                    throw new ArgumentException($"There is no {name}.\n\n{Usage}");
            }
        }
        return options.Profile == "" ? throw new ArgumentException(Usage) : options;
    }

    /// <summary>Refuses a folder in which a person plays. Answers whether the automated player begins anew.</summary>
    public bool ClaimSaves()
    {
        if (Data == "")
            return true;
        var folder = Path.GetFullPath(Data);
        var mark = Path.Combine(folder, Mark);
        if (File.Exists(mark))
            return false;
        if (folder == DataFolder.Root || (Directory.Exists(folder) && Directory.EnumerateFileSystemEntries(folder).Any()))
            throw new ArgumentException($"{folder} isn't the automated player's. Give it a new folder.");
        Directory.CreateDirectory(folder);
        File.WriteAllText(mark, "These saves are the automated player's.\n");
        return true;
    }

    private static string Known(string profile)
    {
        var known = AssetFiles.Names("mrBot", "botprofile.*.json").Select(name => name.Split('.')[1]).ToArray();
        return known.Contains(profile) ? profile : throw new ArgumentException($"Nobody plays like \"{profile}\". --bot takes {string.Join(", ", known)}.");
    }

    private static DateTime Day(string name, string value) =>
        DateTime.TryParseExact(value, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var day)
            && day.Year is >= 2000 and < 3000 ? day : throw new ArgumentException($"{name} takes a day like 2027-03-01, not \"{value}\".");

    private static int Number(string name, string value) => int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
        ? number : throw new ArgumentException($"{name} takes a whole number, not \"{value}\".");
}
