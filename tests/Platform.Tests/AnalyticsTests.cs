/*
 * Checks how events become lines of JSON, how large the log may grow and what happens when it
 * can't be written. Events pass through LocalAnalytics to an EventLog, which is flushed before its
 * file is read. Each test has a temporary folder of its own, and warnings are caught in _warnings.
 */
using System.Text.Json.Nodes;
using Xunit;

namespace Bandwagon.Platform.Tests;

/// <summary>
/// Classes of one xUnit collection don't run side by side. That matters here because
/// PlatformLog.Warning is static and this class redirects it.
/// </summary>
[Collection("Log")]
public sealed class AnalyticsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("bandwagon-events-").FullName;
    private readonly List<string> _warnings = [];

    public AnalyticsTests() => PlatformLog.Warning = _warnings.Add;

    private string LogPath => Path.Combine(_folder, "events.jsonl");

    public void Dispose()
    {
        PlatformLog.Warning = _ => { };
        Directory.Delete(_folder, true);
    }

    [Fact]
    public void An_event_is_one_line_with_its_values_and_what_the_player_is_like()
    {
        var (log, analytics) = Open(100_000);
        analytics.SetCommonPropsCallback(() => new() { ["level"] = 7, ["side"] = null });
        // The last four entries must be left out: a key with a dot, one that starts with a dollar
        // sign, one of 300 characters, and a value of a type the log doesn't know. NaN, which JSON
        // lacks, becomes null.
        analytics.AddEvent("shop", new Dictionary<string, object?>
        {
            ["name"] = "a \"b\"\n\\ü\u0001", ["price"] = 1.5f, ["is_gift"] = true, ["none"] = null, ["nan"] = double.NaN,
            ["nested"] = new Dictionary<string, object?> { ["list"] = new object?[] { 1, "two" } },
            ["a.b"] = 1, ["$x"] = 1, [new string('k', 300)] = 1, ["odd"] = new Version(1, 0),
        });
        analytics.AddEvent("token", (string?)null);
        log.Flush();
        var lines = File.ReadAllLines(LogPath);
        Assert.Equal(2, lines.Length);
        var (line, data) = (JsonNode.Parse(lines[0])!, JsonNode.Parse(lines[0])!["data"]!);
        Assert.Equal(("1970-01-01T00:00:00Z", "shop", "7"), ($"{line["time"]}", $"{line["event"]}", $"{line["player"]!["level"]}"));
        Assert.Equal("a \"b\"\n\\ü\u0001", (string?)data["name"]);
        Assert.Equal("""{"price":1.5,"is_gift":true,"none":null,"nan":null,"nested":{"list":[1,"two"]}}""", Without(data, "name"));
        // A JSON null parses to a C# null, so this holds whether "data" is null or absent.
        Assert.Equal("null", JsonNode.Parse(lines[1])!["data"]?.ToJsonString() ?? "null");
        Assert.Equal(3, _warnings.Count(warning => warning.StartsWith("MarravistaAPI: WARN: Entry has invalid key. Skipping. key: ", StringComparison.Ordinal)));
        Assert.Contains("MarravistaAPI: WARN: Skipping unrecognized object: key=odd", _warnings);
    }

    [Fact]
    public void The_log_never_takes_more_than_twice_its_size()
    {
        var log = new EventLog(LogPath, 100);
        for (var i = 0; i < 50; i++)
        {
            log.Add($"line number {i}");
            log.Flush();
        }
        var files = Directory.GetFiles(_folder);
        Assert.Equal(2, files.Length);
        // A line has at most 14 characters and its ending, so a file that runs over 100 by one
        // line stays below 130.
        Assert.All(files, file => Assert.InRange(new FileInfo(file).Length, 1, 130));
        Assert.Equal("line number 49", File.ReadLines(LogPath).Last());
    }

    [Fact]
    public void A_log_that_cant_be_written_is_told_of_once()
    {
        // A directory in the file's place makes each attempt to write fail.
        Directory.CreateDirectory(LogPath);
        var log = new EventLog(LogPath, 100);
        for (var i = 0; i < 3; i++)
        {
            log.Add("lost");
            log.Flush();
        }
        Assert.Single(_warnings);
    }

    private static string Without(JsonNode node, string name)
    {
        // Changes the node it is given, so the name has to be checked before this is called.
        node.AsObject().Remove(name);
        return node.ToJsonString();
    }

    private (EventLog Log, LocalAnalytics Analytics) Open(long size)
    {
        // The clock stands still at the Unix epoch, which makes the time in each line predictable.
        var log = new EventLog(LogPath, size);
        return (log, new LocalAnalytics(log, () => null, () => DateTime.UnixEpoch));
    }
}
