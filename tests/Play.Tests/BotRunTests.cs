using System.Text.Json;
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>The automated player plays the whole game from the command line.</summary>
[Collection("World")]
public sealed class BotRunTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("bandwagon-bot-").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    /// <summary>Nothing goes wrong, no amount falls below zero, and the same person plays the same game again.</summary>
    [Fact]
    public void A_bit_of_everything_goes_well_and_the_same_way_each_time()
    {
        var reports = new List<string>();
        for (var i = 0; i < 2; i++)
        {
            var file = Path.Combine(_folder, $"{i}.jsonl");
            using (var run = new BotRun(BotOptions.Parse(["--bot", "smoke", "--seed", "7", "--report", file])))
                Assert.True(run.Play(), File.ReadAllText(file));
            reports.Add(File.ReadAllText(file));
        }
        Assert.Equal(reports[0], reports[1]);
        var lines = reports[0].Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => JsonDocument.Parse(line).RootElement).ToArray();
        Assert.All(lines.Where(line => line.TryGetProperty("points", out _)), line => Assert.NotEqual('-', line.GetProperty("points").GetString()![0]));
        Assert.Equal("smoke", lines[^1].GetProperty("summary").GetString());
    }

    /// <summary>The profile says what that is: an office within two minutes, and a new lobby every minute until all are open.</summary>
    [Theory]
    [InlineData("2027-03-01")]
    [InlineData("2027-03-08")]
    public void A_quarter_of_an_hour_at_a_live_event_is_fun_by_itself(string day)
    {
        var report = Path.Combine(_folder, "event.jsonl");
        using var run = new BotRun(BotOptions.Parse(["--bot", "event", "--from", day, "--report", report]));
        Assert.True(run.Play(), File.ReadAllText(report));
        Assert.Equal(GameMode.UserEvent, GameManager.instance.gameMode);
    }

    [Theory]
    [InlineData("--bot nobody", "nobody")]
    [InlineData("--bot smoke --days -1", "-1")]
    [InlineData("--bot smoke --from 0001-01-01", "0001-01-01")]
    public void It_tells_what_it_does_not_understand(string line, string culprit) =>
        Assert.Contains(culprit, Assert.Throws<ArgumentException>(() => BotOptions.Parse(line.Split(' '))).Message);

    [Fact]
    public void Its_saves_are_its_own_and_go_on_where_they_ended()
    {
        var own = Path.Combine(_folder, "own");
        var report = Path.Combine(_folder, "own.jsonl");
        for (var day = 1; day <= 2; day++)
        {
            using var run = new BotRun(BotOptions.Parse(["--bot", "casual", "--days", "1", "--data", own, "--report", report]));
            Assert.True(run.Play(), File.ReadAllText(report));
            Assert.Equal(day == 1, run.Report.Summary.ContainsKey("election1Seconds"));
        }

        var persons = Path.Combine(_folder, "person");
        Directory.CreateDirectory(persons);
        File.WriteAllText(Path.Combine(persons, "user.json"), "{}");
        Assert.Throws<ArgumentException>(() => new BotRun(BotOptions.Parse(["--bot", "casual", "--data", persons])));
        Assert.Equal("{}", File.ReadAllText(Path.Combine(persons, "user.json")));
    }
}
