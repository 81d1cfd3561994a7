/*
 * Sets off soft, hard and session restarts, mode switches and purchases, often one during another,
 * and checks that the state ends up whole. Each test starts a HeadlessGame that knows a small
 * event called "fair", begins a change through GameManager or SessionManager, and then drives it
 * by running short frames. The number of frames run in between decides how far the first change
 * has come when the second strikes. Transaction ties them together: whoever holds it keeps the
 * others out until it is disposed.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Restarts, mode switches and purchases, and what happens when they meet.</summary>
public sealed class TransitionTests
{
    static readonly Dictionary<string, string> s_fair = new()
    {
        ["fair_investments"] = """
            {
              "investmentCostMultiplier": 1.1, "maxInvestmentAmount": 9,
              "investments": [{ "name": "stall", "alignment": "neutral", "bonus": "5", "cost": "5", "time": 1 }]
            }
            """,
        ["fair_resources"] = """{ "resources": [{ "type": "EventTickets" }] }""",
    };

    static GameManager manager => GameManager.instance;

    static bool IsFair => manager.gameMode == GameMode.UserEvent;

    static HeadlessGame Start()
    {
        var game = new HeadlessGame();
        // The configs must be in place before the game starts, since EnterFair refers to them only
        // by name.
        foreach (var (name, text) in s_fair)
            game.Configs[name] = text;
        return game.Start();
    }

    static void EnterFair()
    {
        LiveEvent.Open(new UserEventTemplateConfig { name = "fair", resources = "fair_resources", investments = "fair_investments" });
        // This only begins the switch; frames have to run before the mode changes.
        manager.StartStep(manager.SwitchModeToUserEvent("fair"));
    }

    static void PlayUntilReady(HeadlessGame game)
    {
        // The limit turns a change that never ends into a failed assertion instead of an endless
        // loop.
        for (var frame = 0; frame < 1000 && !GameManager.IsReady(); frame++)
            game.RunFrame(0.01);
        Assert.True(GameManager.IsReady());
    }

    static void Frames(HeadlessGame game, int count)
    {
        while (count-- > 0)
            game.RunFrame(0.01);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(4, false)]
    [InlineData(6, true)]
    [InlineData(8, false)]
    [InlineData(12, false)]
    [InlineData(14, true)]
    public void A_switch_that_a_session_restart_breaks_off_is_whole_or_undone(int frame, bool alert)
    {
        using var game = Start();
        UserManager.instance.SetCounter("kept", 7, GameMode.Default);
        EnterFair();
        Frames(game, frame);
        if (alert)
        {
            // Here 50 more frames pass with the alert open before it is closed, whereas the other
            // branch restarts in the very frame under test.
            SessionManager.instance.StartStep(SessionManager.instance.DisplayRestartAlert("SaveFailed", null));
            Frames(game, 50);
            DialogManager.instance.CloseActiveDialog();
            Frames(game, 50);
        }
        else
        {
            SessionManager.instance.RestartSession();
        }
        game.RunFrame(0.01);
        game.Start();
        PlayUntilReady(game);
        // Either mode is a valid outcome, but investments, resources and the activated event must
        // all agree with it. A mixture would mean that half a switch was left behind.
        Assert.Equal((IsFair, IsFair, IsFair ? 1 : 0), (
            InvestmentManager.instance.investmentConfigsByName.ContainsKey("stall"),
            ResourceManager.instance.resourceItemConfigsByType.ContainsKey("EventTickets"),
            UserEventManager.instance.HasActivatedEvent() ? 1 : 0));
        Assert.Equal(7, UserManager.instance.GetCounter("kept", GameMode.Default));
        Assert.Null(manager.transaction);
    }

    /// <summary>One of each is given in every frame until the game is ready again.</summary>
    [Theory]
    [InlineData("switch")]
    [InlineData("session")]
    [InlineData("soft")]
    public void Nothing_that_is_given_while_the_game_changes_is_lost(string change)
    {
        using var game = Start();
        var (items, resources) = (ItemManager.instance, ResourceManager.instance);
        var tap = StatConstants.STAT_CLICK_BONUS;
        var gold = resources.GetResource(ResourceType.PREMIUM, GameMode.Default);
        if (change == "switch")
            EnterFair();
        else if (change == "session")
            SessionManager.instance.RestartSession();
        else
            manager.StartStep(manager.SoftRestart(false));
        var given = 0;
        // Giving goes on in each frame of the change, so it also meets managers that are just
        // being reset.
        for (; !GameManager.IsReady() && given < 1000; given++)
        {
            resources.ModifyResource(ResourceType.PREMIUM, 1);
            Assert.True(items.AddItem("CampaignButton", 1, true), $"frame {given}");
            game.RunFrame(0.01);
        }
        // Fewer than 5 frames would mean that the change hardly overlapped with the giving, and
        // 1000 that the game never became ready.
        Assert.InRange(given, 5, 999);
        Assert.Equal((gold + given, given), (resources.GetResource(ResourceType.PREMIUM, GameMode.Default), items.GetItemCount("CampaignButton")));
        // The stat must hold one multiplier for each applied tap effect. A surplus would show
        // effects applied twice, a shortfall effects lost in the rebuild.
        Assert.Equal(items.appliedEffects["CampaignButton"].Count(effect => effect is TapPercentageBonusEffect),
            GameplayStatManager.instance.GetGameplayStat(tap)!.multipliers.Count);
    }

    [Fact]
    public void Of_several_restarts_the_last_to_end_makes_the_game_ready()
    {
        using var game = Start();
        using var log = new LogCapture();
        for (var i = 0; i < 3; i++)
        {
            manager.StartStep(manager.SoftRestart(false));
            // Three frames are too few for a restart to end, so the next one begins in its midst.
            Frames(game, 3);
        }
        PlayUntilReady(game);
        // Each of the three restarts resets the UI manager once; none is skipped and none repeats
        // the work of another.
        Assert.Equal(3, log.Lines.Count(line => line == "Info: Reset_UIManager"));
        Assert.DoesNotContain(log.Lines, line => line.Contains("already initialized"));

        manager.StartStep(manager.SoftRestart(true));
        Frames(game, 5);
        SessionManager.instance.RestartSession();
        PlayUntilReady(game);
        Assert.True(SessionManager.instance.initialized);
    }

    /// <summary>Managers that are only just being made must not be rebuilt in between.</summary>
    [Theory]
    [InlineData("switch", 2)]
    [InlineData("switch", 40)]
    [InlineData("soft", 2)]
    public void What_begins_while_the_game_starts_up_leaves_it_whole(string change, int frame)
    {
        using var game = Start();
        game.Give("CampaignButton", 3);
        // The sum over all stats reveals effects that were lost or applied twice.
        int Effects() => GameplayStatManager.instance.gameplayStats.Values.Sum(stat => stat.multipliers.Count + stat.additives.Count);
        var before = Effects();
        manager.StartStep(manager.HardRestart(false));
        Frames(game, frame);
        if (change == "switch")
            EnterFair();
        else
            manager.StartStep(manager.SoftRestart(false));
        Frames(game, 1);
        game.Start();
        PlayUntilReady(game);
        // A switch asked for during start-up doesn't take hold, so the game ends outside the event
        // with the effects it had before.
        Assert.Equal((false, before), (IsFair, Effects()));
        Assert.Null(manager.transaction);
    }

    [Fact]
    public void Purchases_resets_and_switches_exclude_each_other()
    {
        using var game = Start();
        using (var purchase = Transaction.TryBegin("Purchase"))
        {
            Assert.NotNull(purchase);
            Assert.Null(Transaction.TryBegin("Another"));
            EnterFair();
            // Even 300 frames don't carry the switch through while the purchase holds the
            // transaction.
            Frames(game, 300);
            Assert.False(IsFair);
        }
        // The purchase has been disposed, so this attempt succeeds and in turn shuts out purchases
        // in every frame until the game is ready.
        EnterFair();
        for (; !GameManager.IsReady(); game.RunFrame(0.01))
            Assert.Null(Transaction.TryBegin("Purchase"));
        Assert.True(IsFair);

        manager.StartStep(manager.SoftRestart(false));
        // The restart holds the transaction from the moment it begins, before any frame has run.
        Assert.Null(Transaction.TryBegin("Purchase"));
        PlayUntilReady(game);
        Transaction.TryBegin("Purchase")!.Dispose();
    }

    /// <summary>Whoever kills the program finds the state before or after the purchase, whatever is saved in its course.</summary>
    [Fact]
    public void A_purchase_reaches_the_disk_whole()
    {
        using var game = Start();
        var (users, heard) = (UserManager.instance, new List<string>());
        string OnDisk() => File.ReadAllText(Path.Combine(game.Folder, "user.json"));
        users.SetTag("purse", "full", GameMode.Default);
        SessionManager.instance.SaveUserImmediately(() => heard.Add("before"), false, false);
        using (var purchase = Transaction.TryBegin("Purchase")!)
        {
            purchase.Commit(() =>
            {
                users.SetTag("purse", "empty", GameMode.Default);
                SessionManager.instance.SaveUserImmediately(() => heard.Add("inside"), true, false);
                SessionManager.instance.SaveAfter(() => users.SetTag("purse", "emptied", GameMode.Default), () => heard.Add("within"));
                SafeFile.FlushAll();
                // Two saves have been asked for and a flush forced, yet the file still shows the
                // old purse: nothing is written until the committed action has returned.
                Assert.Contains("\"purse\": \"full\"", OnDisk());
                users.SetTag("bag", "full", GameMode.Default);
            }, () => heard.Add("after"));
            SafeFile.FlushAll();
            // Both tags arrive together, the purse with its last value; "empty" was only a step on
            // the way.
            Assert.Contains("\"purse\": \"emptied\",\n    \"bag\": \"full\"", OnDisk());
        }
        // Callbacks from within the action run before the commit's own.
        Assert.Equal(["before", "inside", "within", "after"], heard);
    }
}
