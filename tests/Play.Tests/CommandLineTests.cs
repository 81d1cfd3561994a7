using System.Diagnostics;
using Bandwagon.Engine;
using Quillfen;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Drive.Tests;

[Collection("World")]
public sealed class CommandLineTests
{
    [Fact]
    public void A_line_plays_and_looks_and_a_wrong_one_says_so()
    {
        using var game = ButtonScene.Open();
        var output = new StringWriter();
        var commands = new CommandLine(game, output);
        var file = Path.Combine(game.Folder, "shots", "wide.png");

        Assert.True(commands.Run($"shot {file} 1600x900"));
        using (var picture = SKBitmap.Decode(file))
        {
            Assert.Equal((1600, 900), (picture.Width, picture.Height));
            Assert.Equal(SKColors.Red, picture.GetPixel(800 + 90, 94));
            Assert.NotEqual(SKColors.Red, picture.GetPixel(800 + 100, 94));
        }
        Assert.True(commands.Run("tap 270,100  # the free one"));
        Assert.True(commands.Run("tap \"Free beer\""));
        Assert.Equal(["Free", "Free"], ButtonScene.Heard);
        Assert.True(commands.Run("tree Footer"));
        Assert.Contains("  Ok [270,900 200x60] Square Button", output.ToString());

        Log.Error("out of paper");
        Assert.False(commands.Run("wait 1"));
        Assert.Contains("! out of paper", output.ToString());
        Assert.False(commands.Run("tap Off"));
        Assert.False(commands.Run("wait"));
        Assert.Contains("It is written: wait SECONDS", output.ToString());
        Assert.False(commands.Run("dance"));
        Assert.Contains("There is no command dance.", output.ToString());
    }

    [Fact]
    public void Several_pictures_beside_each_other_show_a_movement()
    {
        using var game = ButtonScene.Open();
        var file = Path.Combine(game.Folder, "strip.png");
        game.Find("Free")!.MoveTo(new(0, 500), 1);
        Assert.True(new CommandLine(game, TextWriter.Null).Run($"frames {file} 3 0.6 54x96"));
        using var strip = SKBitmap.Decode(file);
        Assert.Equal(((3 * 58) - 4, 96), (strip.Width, strip.Height));
        var places = Enumerable.Range(0, 3).Select(i => strip.GetPixel(20 + (i * 58), 10) == SKColors.Red);
        Assert.Equal([true, false, false], places);
    }

    [Theory]
    [InlineData("elsewhere", "elsewhere")]
    [InlineData("", "saves/shared")]
    public void Accounts_lie_beside_kept_saves_unless_the_environment_names_another_place(string named, string accounts)
    {
        var folder = Directory.CreateTempSubdirectory("bandwagon-accounts-").FullName;
        using (var driver = Process.Start(new ProcessStartInfo("dotnet", [typeof(CommandLine).Assembly.Location, "--data", "saves"])
        {
            WorkingDirectory = folder,
            RedirectStandardInput = true,
            Environment = { ["BANDWAGON_SHARED"] = named },
        })!)
        {
            driver.StandardInput.Close();
            driver.WaitForExit();
            Assert.Equal(0, driver.ExitCode);
        }
        Assert.Equal([Path.Combine(folder, accounts, "cloud")], Directory.GetDirectories(folder, "cloud", SearchOption.AllDirectories));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>What a tester wants to look at can be had without playing for it.</summary>
    [Fact]
    public void The_player_can_be_given_whatever_there_is()
    {
        using var game = new HeadlessGame().Start();
        var output = new StringWriter();
        var commands = new CommandLine(game, output);
        string[] lines =
        [
            "give Premium 1e3", "set CampaignButton 4", "give CampaignButton 1", "set investment_default_1 24", "set Points 1e9", "buy investment_default_1",
            "set level 7", "set alignment liberal", "set flag waved true", "set counter hats 3", "set tag town Springfield", "page shop", "pages", "set timer lunch -60",
            "tree stall",
        ];
        Assert.All(lines, line => Assert.True(commands.Run(line), line + ": " + output));
        Assert.Equal((1000, 5, 25), (game.Amount("Premium"), game.Amount("CampaignButton"), game.Amount("investment_default_1")));
        var user = UserManager.instance.GetUser(GameMode.None)!;
        Assert.Equal((7, "liberal", 3, "Springfield"), (user.selectedCandidate!.level, user.selectedCandidate.alignment, user.counters!["hats"], user.tags!["town"]));
        Assert.Equal(-60, user.timers!["lunch"] - TimeManager.instance.serverTime, 1.0);
        Assert.True(user.flags!["waved"]);
        Assert.Contains("ShopDialog *", output.ToString());
        Assert.Contains(" Figure(stall:Original)", output.ToString());
        Assert.Contains(" PriceButton Image(button-green)", output.ToString());
        Assert.False(commands.Run("give Pointz 1"));
    }

    [Fact]
    public void Each_live_event_can_be_entered_by_its_name()
    {
        using var game = new HeadlessGame().Start();
        var output = new StringWriter();
        var commands = new CommandLine(game, output);
        game.SetLevel(12);
        game.SetFlag("ftue_basic");
        game.Set("investment_default_1", 25);
        foreach (var name in UserEventManager.instance.templateConfigsByName.Keys.ToArray())
        {
            Assert.True(commands.Run("event " + name), output.ToString());
            Assert.Equal(name, UserEventManager.instance.GetActivatedTemplateName());
        }
        Assert.False(commands.Run("event picnic"));
    }
}
