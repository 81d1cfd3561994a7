using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>The program is killed while it saves, again and again. BANDWAGON_KILLS sets how often.</summary>
public sealed partial class KillTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("bandwagon-kill-").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void Nothing_that_was_written_is_lost_when_the_program_is_killed_during_a_save()
    {
        var kills = int.Parse(Environment.GetEnvironmentVariable("BANDWAGON_KILLS") ?? "4", CultureInfo.InvariantCulture);
        var random = new Random(kills);
        var written = 0;
        for (var round = 0; round < kills; round++)
        {
            using var game = Start();
            game.StandardInput.WriteLine("wait 3\nprofile");
            var found = ReadProgress(game);
            Assert.True(found >= written, $"Round {round}: {written} was on the disk, {found} came back.");
            written = found;

            // Saves follow each other without a pause, so that the end comes in the middle of one.
            var end = Stopwatch.StartNew();
            var limit = random.Next(5, 120);
            while (end.ElapsedMilliseconds < limit)
            {
                game.StandardInput.WriteLine($"set counter progress {written + 1}\nsave\nhelp");
                while (game.StandardOutput.ReadLine()?.Contains("help") == false)
                {
                }
                written++;
            }
            game.StandardInput.WriteLine(string.Join('\n', Enumerable.Repeat("save", 20)));
            Thread.Sleep(random.Next(0, 20));
            game.Kill();
            game.WaitForExit();
        }
    }

    private static int ReadProgress(Process game)
    {
        var progress = 0;
        while (game.StandardOutput.ReadLine() is { } line && line != "}")
        {
            if (ProgressLine().Match(line) is { Success: true } match)
                progress = int.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture);
        }
        return progress;
    }

    [GeneratedRegex("\"progress\": (\\d+)")]
    private static partial Regex ProgressLine();

    private Process Start() => Process.Start(new ProcessStartInfo("dotnet", [typeof(HeadlessGame).Assembly.Location, "--data", _folder])
    {
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
    })!;
}
