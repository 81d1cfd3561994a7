using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class SaveTests
{
    const string Counter = "progress";

    static string Save(HeadlessGame game) => Path.Combine(game.Folder, "user.json");

    static int Progress => UserManager.instance.GetCounter(Counter, GameMode.Default);

    static void Reach(int progress)
    {
        UserManager.instance.SetCounter(Counter, progress, GameMode.Default);
        SessionManager.instance.Touch();
        SessionManager.instance.SaveUser();
    }

    [Fact]
    public void What_was_asked_to_be_saved_survives_a_power_cut_after_the_queue_period()
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(1);
        game.Wait(SessionManager.instance.GetQueueSavePeriod() + 1);
        Reach(2);
        game.Kill().Start();
        Assert.Equal(1, Progress);
        Assert.Equal(LoadContext.LocalStorage, SessionManager.instance.loadContext);

        Reach(3);
        game.Quit().Start();
        Assert.Equal(3, Progress);
    }

    [Fact]
    public void Constant_buying_costs_only_seconds_when_the_program_is_killed()
    {
        using var game = new HeadlessGame();
        game.Start();
        var lobby = InvestmentManager.instance.GetUnlockedInvestmentConfigs()[0].name;
        ResourceManager.instance.ModifyResource(ResourceType.POINTS, new BigInteger("1e30"));
        for (var second = 0; second < 65; second++)
        {
            Assert.True(InvestmentManager.instance.PurchaseInvestment(lobby, 1));
            game.Wait(1);
        }
        game.Kill().Start();
        Assert.InRange(InvestmentManager.instance.GetInvestmentAmount(lobby), 54, 65);

        Assert.True(InvestmentManager.instance.PurchaseInvestment(lobby, 100));
        game.Wait(3);
        game.Kill().Start();
        Assert.InRange(InvestmentManager.instance.GetInvestmentAmount(lobby), 154, 165);
    }

    [Fact]
    public void A_pause_saves()
    {
        using var game = new HeadlessGame();
        game.Start();
        UserManager.instance.SetCounter(Counter, 4, GameMode.Default);
        game.World.Pause(true);
        game.Kill().Start();
        Assert.Equal(4, Progress);
    }

    /// <summary>What else may stand still when the player closes the window.</summary>
    [Theory]
    [InlineData("nothing")]
    [InlineData("restart alert")]
    [InlineData("session restart")]
    [InlineData("mode switch")]
    [InlineData("soft restart")]
    public void Quitting_saves_whatever_stands_still(string still)
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(4);
        var (manager, session) = (GameManager.instance, SessionManager.instance);
        LiveEvent.Open("fair");
        if (still == "restart alert")
            session.StartStep(session.DisplayRestartAlert("SaveFailed", null));
        else if (still == "session restart")
            session.RestartSession();
        else if (still == "mode switch")
            manager.StartStep(manager.SwitchModeToUserEvent("fair"));
        else if (still == "soft restart")
            manager.StartStep(manager.SoftRestart(false));
        Assert.Equal(still == "nothing", GameManager.IsReady());
        game.Quit().Start();
        Assert.Equal(4, Progress);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"counters\": {\"progr")]
    [InlineData("checksum 00\nrubbish")]
    public void A_damaged_save_is_put_aside_and_its_last_good_copy_is_played(string rubbish)
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(1);
        game.Wait(7);
        SafeFile.FlushAll();
        Reach(2);
        game.Wait(7);
        SafeFile.FlushAll();
        File.WriteAllText(Save(game), rubbish);
        game.Kill().Start();
        Assert.Equal(1, Progress);
        Assert.NotEmpty(Directory.GetFiles(game.Folder, "user.json.damaged*"));
        AssertTold("SaveRestored");

        DialogManager.instance.CloseActiveDialog();
        SessionManager.instance.RestartSession();
        game.Wait(5);
        Assert.False(DialogManager.instance.HasActiveDialog());
    }

    [Fact]
    public void Without_any_readable_copy_a_new_game_begins_and_nothing_is_thrown_away()
    {
        using var game = new HeadlessGame();
        File.WriteAllText(Save(game), "rubbish");
        game.Start();
        Assert.Equal(LoadContext.NewUser, SessionManager.instance.loadContext);
        Assert.Contains(Directory.GetFiles(game.Folder, "user.json.damaged*"), file => File.ReadAllText(file) == "rubbish");
        AssertTold("SaveLost");
    }

    [Fact]
    public void A_part_that_cannot_be_read_costs_only_itself_where_there_is_no_older_copy()
    {
        using var game = new HeadlessGame();
        File.WriteAllText(Save(game), $$"""{ "gameLogs": 7, "counters": { "clicks": null, "{{Counter}}": 3 }, "tags": [] }""");
        game.Start();
        Assert.Equal(3, Progress);
        Assert.True(game.Amount("Points") >= 10, "Nothing is left to begin with.");
        Assert.NotEmpty(Directory.GetFiles(game.Folder, "user.json.damaged*"));
        AssertTold("SaveSalvaged");
        game.Kill().Start();
        Assert.Equal(3, Progress);
    }

    [Fact]
    public void Every_record_comes_back_as_it_was_and_the_first_saves_of_all_are_still_read()
    {
        using var game = new HeadlessGame();
        game.Configs["user_events"] = null; // Else the profile of a run that nobody knows would be thrown away.
        File.WriteAllText(Save(game), $$"""{ "counters": { "{{Counter}}": 3 }, "tags": { "user": "{}" } }""");
        game.Start();
        const string Inbox = """{ "letters": ["Ahoy \"user\": }"] }""";
        SessionManager.instance.SetRecord("inbox", Inbox);
        SessionManager.instance.SetRecord("inbox", "no record");
        UserEventManager.instance.GetEventUserModel("001;fair")!.counters![Counter] = 5;
        game.Quit().Start();
        game.Quit().Start();
        Assert.Equal((3, Inbox, 5), (Progress, SessionManager.instance.GetRecord("inbox"), UserEventManager.instance.GetEventUserModel("001;fair")!.counters![Counter]));
    }

    [Fact]
    public void A_damaged_end_costs_only_the_records_that_stood_there()
    {
        using var game = new HeadlessGame();
        game.Configs["user_events"] = null;
        File.WriteAllText(Save(game), $$"""{ "user": { "counters": { "{{Counter}}": 3 } }, "001;fair": { "items": {} }, "002;fair": { "ite""");
        game.Start();
        Assert.Equal((3, "001;fair"), (Progress, Assert.Single(SessionManager.instance.savedRuns)));
    }

    [Fact]
    public void An_older_save_does_not_take_the_place_of_the_latest()
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(1);
        game.Quit();
        var backup = File.ReadAllBytes(Save(game));
        game.Start();
        Reach(2);
        game.Quit().Start().Quit();
        File.WriteAllBytes(Save(game), backup);
        game.Start();
        Assert.Equal(2, Progress);
        AssertTold("SaveOutdated");
    }

    [Fact]
    public void A_disk_that_refuses_keeps_the_last_save_and_the_game_going()
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(1);
        game.Wait(7);
        Refuse(game, true);
        Reach(2);
        game.Wait(7);
        Assert.True(GameManager.IsReady());
        AssertTold("SaveFailed");
        DialogManager.instance.CloseActiveDialog();
        game.Wait(7);
        Assert.False(DialogManager.instance.HasActiveDialog());
        game.RunFrame(700);
        game.Wait(7);
        AssertTold("SaveFailed");
        Assert.Contains("\"progress\": 1", File.ReadAllText(Save(game)));
        game.Kill().Start();
        Assert.Equal(2, Progress); // The account has what the disk refused.

        Reach(3);
        var saved = false;
        SessionManager.instance.SaveUserImmediately(() => saved = true, false, false);
        Refuse(game, false);
        Assert.False(saved);
        game.Wait(7);
        Assert.True(saved);
        game.Kill().Start();
        Assert.Equal(3, Progress);
    }

    [Fact]
    public void A_mode_switch_that_cannot_save_gives_up_without_losing_what_was_played()
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(1);
        game.Wait(7);
        Refuse(game, true);
        Reach(2);
        LiveEvent.Open("fair");
        GameManager.instance.StartStep(GameManager.instance.SwitchModeToUserEvent("fair"));
        game.Wait(40);
        AssertTold("SaveFailed");
        DialogManager.instance.CloseActiveDialog();
        game.Wait(10);
        Assert.True(GameManager.IsReady());
        Assert.Equal((GameMode.Default, 2), (GameManager.instance.gameMode, Progress));
    }

    [Fact]
    public void A_save_that_another_program_holds_is_waited_for_and_never_replaced()
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(1);
        game.Quit();
        using (new FileStream(Save(game), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            game.Open().Wait(70);
            AssertTold("SaveLocked");
            game.Quit().Open().Wait(70);
        }
        DialogManager.instance.CloseActiveDialog();
        game.Wait(1);
        game.Start();
        Assert.Equal(1, Progress);
    }

    [Fact]
    public void A_reset_erases_the_progress_and_starts_anew()
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(5);
        game.Wait(7);
        SessionManager.instance.ResetUser();
        SessionManager.instance.ResetUser();
        Assert.Contains(Log.Entries, e => e.Message == "User reset already in progress");
        game.Wait(2);
        game.Start();
        Assert.Equal(0, Progress);
        Assert.False(SessionManager.instance.resettingUser);
    }

    [Fact]
    public void A_reset_that_cannot_be_saved_says_so_and_begins_anew_all_the_same()
    {
        using var game = new HeadlessGame();
        game.Start();
        Reach(5);
        game.Wait(7);
        Refuse(game, true);
        SessionManager.instance.ResetUser();
        game.Wait(2);
        AssertTold("SaveFailed");
        Refuse(game, false);
        DialogManager.instance.CloseActiveDialog();
        game.Wait(10);
        Assert.True(GameManager.IsReady());
        Assert.Equal(0, Progress);
        game.Kill().Start();
        Assert.Equal(0, Progress);
    }

    /// <summary>Puts a folder where new content is written first.</summary>
    static void Refuse(HeadlessGame game, bool refuses)
    {
        if (refuses)
            Directory.CreateDirectory(Save(game) + ".new");
        else
            Directory.Delete(Save(game) + ".new");
    }

    static void AssertTold(string alert)
    {
        Assert.True(DialogManager.instance.TryGetQueuedDialog<AlertDialog>(out var dialog));
        Assert.Equal(LocalizationManager.instance.GetText("AlertTitle_" + alert), dialog.titleText!.Value);
    }
}
