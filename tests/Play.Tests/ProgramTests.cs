using System.Diagnostics;
using Bandwagon.Drive;
using Quillfen;
using Xunit;

namespace Bandwagon.Play.Tests;

/// <summary>The program itself, with a window that nobody sees.</summary>
[Collection("World")]
public sealed class ProgramTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("bandwagon-program-").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Theory]
    [InlineData("TERM")]
    [InlineData("HUP")]
    public void What_was_earned_is_saved_when_the_system_ends_the_game_or_its_terminal_closes(string signal)
    {
        if (OperatingSystem.IsWindows() || (signal == "HUP" && IsDeafToTerminal()))
            return;
        using (var headless = new HeadlessGame(_folder).Start())
            headless.Buy(InvestmentManager.instance.investmentConfigs[0].name);
        var save = Path.Combine(_folder, "user.json");
        using var game = Start();
        while (game.StandardError.ReadLine()?.Contains("Ready to play") == false)
        {
        }
        var before = File.ReadAllText(save);
        Thread.Sleep(1200); // A save tells seconds.
        game.StandardError.Close();
        Process.Start("sh", ["-c", $"kill -{signal} {game.Id}"]).WaitForExit();
        var hasEnded = game.WaitForExit(10_000);
        game.Kill();
        Assert.True(hasEnded, "It plays on.");
        Assert.Equal(0, game.ExitCode);
        Assert.NotEqual(before, File.ReadAllText(save));
    }

    /// <summary>Whatever nohup starts, and all that this starts in turn, never hears of a closed terminal.</summary>
    private static bool IsDeafToTerminal()
    {
        const string Status = "/proc/self/status";
        return File.Exists(Status) && File.ReadLines(Status).Any(line => line.StartsWith("SigIgn:", StringComparison.Ordinal) && "13579bdf".Contains(line[^1]));
    }

    private Process Start() => Process.Start(new ProcessStartInfo("dotnet", [typeof(GameOptions).Assembly.Location, "--mute", "--data", _folder])
    {
        RedirectStandardError = true,
        Environment = { ["SDL_VIDEO_DRIVER"] = "dummy", ["BANDWAGON_DRAW"] = "processor", ["BANDWAGON_SHARED"] = Path.Combine(_folder, "shared") },
    })!;
}
