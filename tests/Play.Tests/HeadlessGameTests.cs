using Bandwagon.Engine;
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>The game that tests and the driver play with: time, life and death, and what a player does with pointer and keys.</summary>
[Collection("World")]
public sealed class HeadlessGameTests
{
    private const string Lobby = "investment_default_1";

    [Fact]
    public void A_killed_game_knows_what_it_had_saved_and_a_closed_one_everything()
    {
        using var game = new HeadlessGame();
        game.Start();
        game.Give("Points", "1e6");
        game.Buy(Lobby, 3);
        game.Save();
        game.Buy(Lobby);
        game.Kill();
        game.Start();
        Assert.Equal(3, game.Amount(Lobby));

        game.Buy(Lobby, 2);
        game.Quit();
        game.Start();
        Assert.Equal(5, game.Amount(Lobby));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_a_killed_program_would_still_have_written_is_lost()
    {
        using var game = ButtonScene.Open();
        Preferences.SetInt("kept", 7);
        game.Kill().Open();
        Assert.Equal((7, 0, false), (Preferences.GetInt("kept"), Preferences.GetInt("will"), File.Exists(DataFolder.File("will"))));
        game.Quit().Open();
        Assert.Equal((7, 1, true), (Preferences.GetInt("kept"), Preferences.GetInt("will"), File.Exists(DataFolder.File("will"))));
    }

    [Fact]
    public void Its_time_passes_exactly_whether_it_runs_or_not()
    {
        using var game = ButtonScene.Open();
        var (start, frames, world) = (game.Now, GameTime.Frame, game.World);
        game.Wait(3600.13);
        Assert.Equal(3600.13, (GameTime.UtcNow - start).TotalSeconds, 1e-6);
        Assert.InRange(GameTime.Frame - frames, 3600 * 4, 3600 * 5);

        frames = GameTime.Frame;
        game.Minimise().Wait(600);
        Assert.Equal(frames, GameTime.Frame);
        game.Restore();
        Assert.Equal(start.AddSeconds(4200.18), GameTime.UtcNow);

        game.Away(86400);
        Assert.NotSame(world, game.World);
        Assert.Equal(86400 + 4200, (GameTime.UtcNow - start).TotalSeconds, 1.0);
    }

    /// <summary>A lobby pays while the window is minimised and while the game is closed.</summary>
    [Fact]
    public void Who_comes_back_is_greeted_and_can_answer()
    {
        using var game = new HeadlessGame().Start();
        game.Set(Lobby, 100);
        game.Set("Points", 0);
        game.Minimise().Wait(7200).Restore();
        Assert.True(game.Amount("Points") > 1000);
        Assert.Equal([nameof(FancyAlertDialog)], game.Dialogs);
        Assert.Equal("WELCOME BACK", game.Read("DialogFrame/titleText"));
        game.Answer("COLLECT");

        game.Away(7200);
        game.CloseDialogs();
        Assert.Empty(game.Dialogs);
        Assert.Contains("No dialog is open.", Assert.Throws<InvalidOperationException>(game.CloseDialog).Message);
    }

    [Fact]
    public void Whoever_leaves_by_the_games_own_question_has_left()
    {
        using var game = new HeadlessGame().Start();
        game.ShowPage("campaign");
        Assert.Equal(nameof(CandidateDialog), game.Page);
        game.Press(Key.Escape);
        game.Dialog<ConfirmDialog>();
        game.Answer("acceptButton");
        Assert.False(game.IsOpen);
        game.Start();
        Assert.Equal(nameof(InvestmentsDialog), game.Page);
    }

    [Fact]
    public void Managers_can_be_started_without_a_screen_and_with_content_of_their_own()
    {
        using var game = new HeadlessGame { Configs = { ["items"] = """{ "items": [{ "name": "mug", "limit": 3 }] }""", ["resources"] = null } };
        game.StartOnly(typeof(ItemManager), typeof(ResourceManager));
        game.Give("mug", 2);
        game.Wait(1);
        Assert.Equal(2, game.Amount("mug"));
        Assert.Equal("There is no hat, only: mug.", Assert.Throws<ArgumentException>(() => game.Give("hat", 1)).Message);
        Assert.True(UIManager.instance == null);
        Assert.All(game.Errors, error => Assert.Contains("resources", error));
    }

    [Theory]
    [InlineData("Free", "", "Free")]
    [InlineData("Footer/Ok", "", "Ok")]
    [InlineData("Label", "", "Free")]
    [InlineData("Free beer", "", "Free")]
    [InlineData("Row[2]", "", "Row below")]
    [InlineData("Row[3]", "Row is scrolled out of List.")]
    [InlineData("Off", "Off is switched off.")]
    [InlineData("Hidden", "Hidden is hidden.")]
    [InlineData("Under", "Under is covered by Cover.")]
    [InlineData("Outside", "Outside lies outside the window, at 270,1160.")]
    [InlineData("Nobody", "There is no Nobody.")]
    [InlineData("Row[11]", "There is no Row[11].")]
    public void A_tap_reaches_the_button_or_says_why_not(string name, string trouble, string heard = "")
    {
        using var game = ButtonScene.Open();
        Assert.Equal(trouble, game.WhyNotTap(name));
        if (trouble == "")
            game.Tap(name);
        else
            Assert.Equal(trouble, Assert.Throws<InvalidOperationException>(() => game.Tap(name)).Message);
        Assert.Equal(heard, string.Join(' ', ButtonScene.Heard));
    }

    [Fact]
    public void A_tap_waits_for_what_is_just_coming()
    {
        using var game = ButtonScene.Open();
        game.Find("Cover")!.FadeTo(0, 0.5f).OnDone(() => game.Find("Cover")!.Destroy());
        game.Tap("Under");
        Assert.Equal(["Under"], ButtonScene.Heard);
    }

    [Fact]
    public void Fingers_mouse_and_wheel_do_what_they_do_on_a_table()
    {
        using var game = ButtonScene.Open();
        game.DoubleTap("Free");
        game.Hold("Ok");
        Assert.Equal(["Free", "Free", "hold Ok", "let go"], ButtonScene.Heard);
        game.Hover("Free");
        Assert.True(game.World.Input.Pointer.IsOnUsable);

        game.ScrollTo("List/Row[9]");
        Assert.Equal("", game.WhyNotTap("Row[9]"));
        game.Wheel(9, "List");
        Assert.Equal("", game.WhyNotTap("Row[1]"));
        game.Drag("Row[2]", new(0, -150));
        game.Wait(1);
        Assert.Equal("Row is scrolled out of List.", game.WhyNotTap("Row[1]"));
    }
}
