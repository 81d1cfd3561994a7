/*
 * Tests giving up a campaign for followers: how many are waiting, what a retirement takes and
 * leaves, and what happens when it is interrupted. Most tests start from the campaign that
 * LongCampaign sets up, act through RetirementManager or its page, and compare LongCampaign.State
 * with Before or After. Retire only begins the work, which goes on over the following frames, so a
 * test has to wait until the game is ready before it looks at the result. Where frames have run,
 * the money is usually cut off before comparing.
 */
using System.Collections;
using System.Reflection;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class RetirementTests : IDisposable
{
    /// <summary>
    /// What LongCampaign.Campaign sets up; it has to change together with that method.
    /// </summary>
    const string Before = "$1234 3 followers 50 gold, office 12liberal, 2 lobbies 2 upgrades 1 skills, 0 retired 0 ascended";
    /// <summary>
    /// The 2 waiting followers join the 3. Gold, the skill and the upgrade "click_bonus_followers"
    /// stay, while money, office, lobbies and the upgrade "slogan" are lost.
    /// </summary>
    const string After = "$50 5 followers 50 gold, office 0, 0 lobbies 1 upgrades 1 skills, 1 retired 0 ascended";

    readonly LongCampaign m_campaign = new();

    HeadlessGame game => m_campaign.game;

    static RetirementManager manager => RetirementManager.instance;

    public void Dispose() => m_campaign.Dispose();

    /// <summary>The money of this campaign, the following, and how much of it came in this campaign.</summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(999, 0, 0, 0)]
    [InlineData(1000, 0, 0, 1)]
    [InlineData(2999, 0, 0, 1)]
    [InlineData(3000, 0, 0, 2)]
    [InlineData(3000, 2, 2, 0)]
    [InlineData(11999, 2, 2, 0)]
    [InlineData(12000, 2, 2, 1)]
    [InlineData(9000, 3, 0, 2)]
    public void Each_follower_costs_more_than_the_last(long earned, int followers, int came, int waiting)
    {
        // Follower number n costs n times $1000, counted from those the player has now, and those
        // who came in this campaign are taken off the result. With 2 followers, both from this
        // campaign, the costs are 3000 + 4000 + 5000 = 12000 for three; less the two who came, one
        // is waiting. At 11999 only two are paid for, so nobody is. With 3 older followers, 4000 +
        // 5000 = 9000 brings two.
        LongCampaign.user.savedStats = new()
        {
            [RetirementManager.STAT_POINTS_GAINED] = new() { game = earned },
            [RetirementManager.STAT_PRESTIGE_GAINED] = new() { game = came },
        };
        LongCampaign.user.resources!["Prestige"] = followers;
        manager.ComputeBankedPrestige();
        // The distance to the first follower is not held at zero: with $12000 earned it is -11000.
        Assert.Equal((waiting, 1000 - earned), (manager.prestigeInBank, manager.GetProgressToFirstPrestige()));
        // The 2 and the 3 are the red dot settings in LongCampaign's configs. The division is
        // between whole numbers, so 2 waiting on top of 3 followers gives 0 and no dot.
        Assert.Equal(followers == 0 ? waiting >= 2 : waiting / followers >= 3, manager.ShowRetireRedDot());
    }

    [Fact]
    public void A_retirement_takes_the_followers_along_and_leaves_the_campaign_behind()
    {
        Assert.Equal(Before, LongCampaign.State);
        Assert.True(manager.Retire());
        // No frame has run since the first call, so that retirement is still under way and a
        // second one is refused.
        Assert.False(manager.Retire());
        game.WaitUntil(GameManager.IsReady);
        Assert.Equal(After, LongCampaign.State);
        // The office that was given up is kept as a counter of the default mode, outside the
        // campaign that was reset.
        Assert.Equal((false, 0, 12), (manager.retiring, manager.prestigeInBank, UserManager.instance.GetCounter("maxRetirementLevel", GameMode.Default)));
        // Only the part of a statistic that belongs to the campaign goes back to 0; the lifetime
        // maximum on the next line is still 12.
        Assert.All(LongCampaign.user.savedStats!.Values, stat => Assert.Equal(0, stat.game));
        Assert.Equal(12, CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.None));
        // Starting again after a kill shows that the result was on disk and not just in memory.
        game.Kill().Start();
        Assert.Equal(After, LongCampaign.State);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Followers_can_be_had_without_retiring()
    {
        // No frame runs in this test, so the lobbies earn nothing and the money can be compared as
        // well.
        Assert.True(manager.ApplyBankedPrestige());
        Assert.Equal(Before.Replace("3 followers", "5 followers"), LongCampaign.State);
        Assert.False(manager.ApplyBankedPrestige());
    }

    [Theory]
    [InlineData(3000, 0)]
    [InlineData(9000, 3)]
    public void Whoever_stays_knows_what_it_takes_until_as_many_come_again(long earned, int followers)
    {
        // Without lobbies the income is 0, and GetWaitAfterClaim then answers in dollars instead
        // of time, which the test can add to the earnings.
        LongCampaign.user.investments = [];
        LongCampaign.user.resources!["Prestige"] = followers;
        // The test keeps hold of this object so that it can raise the earnings later without
        // replacing the statistics.
        var earnings = new SavedStatModel { game = earned };
        LongCampaign.user.savedStats = new() { [RetirementManager.STAT_POINTS_GAINED] = earnings };
        manager.ComputeBankedPrestige();
        Assert.Equal((2, 0), (manager.prestigeInBank, IdleManager.instance.incomePerSecond));
        var missing = manager.GetWaitAfterClaim(); // Who earns nothing is told the dollars.
        Assert.True(manager.ApplyBankedPrestige());
        // One dollar short must leave one follower waiting. In the first case the player then has
        // 2 followers who came in this campaign, and four would cost 3000 + 4000 + 5000 + 6000 =
        // 18000, so 15000 are missing after 3000.
        earnings.game += missing - 1;
        manager.ComputeBankedPrestige();
        Assert.Equal(1, manager.prestigeInBank);
        earnings.game += 1;
        manager.ComputeBankedPrestige();
        Assert.Equal(2, manager.prestigeInBank);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1000)]
    public void The_page_promises_what_the_followers_bring(int followers)
    {
        LongCampaign.user.resources!["Prestige"] = followers;
        LongCampaign.user.savedStats = new() { [RetirementManager.STAT_POINTS_GAINED] = new() { game = 9_000_000_000 } };
        game.Wait(2);
        // Both are read before the claim, which empties the bank and changes the income.
        var (income, bonus) = (IdleManager.instance.incomePerSecond, manager.GetBankBonus());
        Assert.True(manager.ApplyBankedPrestige());
        game.Wait(2);
        // The bonus is in percent: an income of 200 with a bonus of 50 promises 300. The check
        // below allows a tenth either way.
        var promised = BigInteger.ToInt32(income * (100 + bonus) / 100);
        Assert.InRange(BigInteger.ToInt32(IdleManager.instance.incomePerSecond), promised * 0.9, promised * 1.1);
    }

    [Fact]
    public void The_page_sells_followers_and_retires()
    {
        game.Give("Premium", 100);
        // 2 new followers on top of 3 are two thirds more, shown as 66.66 without rounding up.
        Open("+2", "(+66.66%)");
        game.Answer("claimButton");
        game.Wait(1);
        game.Answer("acceptButton");
        game.Wait(1);
        // 50 gold and the 100 given make 150, and the claim costs 60.
        Assert.Equal(LongCampaign.ButMoney(Before.Replace("3 followers 50 gold", "5 followers 90 gold")), LongCampaign.ButMoney(LongCampaign.State));
        // Claiming on the page notes the office too, although nobody has retired yet.
        Assert.Equal(12, UserManager.instance.GetCounter("maxRetirementLevel", GameMode.Default));

        // The bank is empty after the claim, so there is nothing left to buy, but retiring is
        // still possible and keeps the 5 followers.
        var page = Open("NOBODY", "");
        Assert.False(page.claimButton.IsInteractable);
        game.Answer("earlyButton");
        game.WaitUntil(GameManager.IsReady);
        Assert.Equal(After.Replace("50 gold", "90 gold"), LongCampaign.State);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void For_a_day_they_can_come_for_free()
    {
        var day = new RewardConfig { type = RewardType.Spell, parameters = new() { ["name"] = "FreeClaim24hr", ["count"] = 1 } };
        Assert.True(RewardHelper.ApplyReward(day, 1, 0, true, null));
        var page = Open("+2");
        // One second of the day has passed while the page opened.
        Assert.Contains("23h 59m", page.infoText.Value);
        game.Answer("FREE");
        game.Wait(1);
        // The gold is still 50: the claim cost nothing.
        Assert.Equal(LongCampaign.ButMoney(Before.Replace("3 followers", "5 followers")), LongCampaign.ButMoney(LongCampaign.State));

        page = Open();
        Assert.Equal("$Free", page.claimButton.price.text);
        // Moves the clock past the end of the free day while the page stays open; it has to go
        // back to the price in gold by itself.
        game.Now = game.Now.AddDays(1);
        game.Wait(1);
        Assert.Equal(("60", LocalizationManager.instance.GetText("RetirementDialog_Info")), (page.claimButton.price.text, page.infoText.Value));
    }

    [Fact]
    public void Whoever_kills_it_finds_the_campaign_before_or_after()
    {
        var found = new List<string>();
        for (var frames = 0; frames < 24; frames++)
        {
            LongCampaign.Campaign();
            // The campaign must be on disk before the retirement begins, or a kill in the first
            // frames would bring back the result of the previous round.
            SessionManager.instance.SaveLoadedUser();
            Assert.True(manager.Retire());
            for (var i = 0; i < frames; i++)
                game.RunFrame(0.01);
            game.Kill().Start();
            found.Add(LongCampaign.ButMoney(LongCampaign.State)); // Some comes in at once.
        }
        // There may be one change from before to after and no way back. If no kill came late
        // enough to find the new campaign, changed is -1 and Repeat throws, so the test fails then
        // as well.
        var changed = found.IndexOf(LongCampaign.ButMoney(After));
        Assert.Equal([.. Enumerable.Repeat(LongCampaign.ButMoney(Before), changed), .. Enumerable.Repeat(LongCampaign.ButMoney(After), 24 - changed)], found);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_session_restart_that_breaks_it_off_leaves_nothing_half_done(bool alert)
    {
        for (var frames = 0; frames < 12; frames++)
        {
            LongCampaign.Campaign();
            // The result is not asserted, but a retirement or transaction left over from the round
            // before would show in the last check of the loop.
            manager.Retire();
            for (var i = 0; i < frames; i++)
                game.RunFrame(0.01);
            var session = SessionManager.instance;
            if (alert)
                session.StartStep(session.DisplayRestartAlert("SaveFailed", null));
            else
                session.RestartSession();
            game.Wait(1);
            // Closes the alert, if there is one, so that the game can become ready again.
            game.CloseDialogs();
            game.WaitUntil(GameManager.IsReady);
            game.Wait(0.5);
            // Either campaign will do, whichever frame the restart hits, but not a mixture of the
            // two.
            Assert.Contains(LongCampaign.ButMoney(LongCampaign.State), new[] { LongCampaign.ButMoney(Before), LongCampaign.ButMoney(After) });
            Assert.Equal((false, null), (manager.retiring, GameManager.instance.transaction));
        }
    }

    [Fact]
    public void It_waits_for_a_purchase_and_for_a_disk_that_refuses()
    {
        // An open transaction keeps a retirement from starting, and the refusal must leave the
        // game ready.
        using (Transaction.TryBegin("Purchase"))
            Assert.False(manager.Retire());
        Assert.Equal((true, false), (GameManager.IsReady(), manager.retiring));

        // A folder with the name of the file that a save writes makes the save fail until the
        // folder is deleted.
        var blocked = Path.Combine(game.Folder, "user.json.new");
        game.Save(); // What is still being written would be in the way.
        Directory.CreateDirectory(blocked);
        manager.Retire();
        game.Wait(5);
        // After 5 seconds the retirement still holds on, neither finished nor given up. Once the
        // folder is gone it completes without another call.
        Assert.Equal((false, true), (GameManager.IsReady(), manager.retiring));
        Directory.Delete(blocked);
        game.Wait(10);
        Assert.Equal((true, false, After), (GameManager.IsReady(), manager.retiring, LongCampaign.State));

        LongCampaign.Campaign();
        game.Save();
        Directory.CreateDirectory(blocked);
        manager.Retire();
        // This time the obstacle stays until the player is told by an alert.
        game.Wait(40);
        Assert.True(DialogManager.instance.TryGetQueuedDialog<AlertDialog>(out _));
        DialogManager.instance.CloseActiveDialog();
        game.Wait(10);
        // The folder is still there at this point, so closing the alert has to be enough to reach
        // the new campaign.
        Assert.Equal((true, false, After), (GameManager.IsReady(), manager.retiring, LongCampaign.State));
        Directory.Delete(blocked);
    }

    [Fact]
    public void An_event_retires_by_itself()
    {
        LiveEvent.Enter(game, new() { name = "fair" });
        // These values go to the event's own user, and the campaign outside must not notice them.
        LongCampaign.user.resources!["Points"] = 77;
        LongCampaign.user.selectedCandidate!.level = 99;
        manager.Retire();
        game.WaitUntil(GameManager.IsReady);
        Assert.StartsWith("$50 ", LongCampaign.State);
        LiveEvent.Leave(game);
        // Neither the campaign nor its counter was touched by retiring inside the event.
        Assert.Equal((Before, 0), (LongCampaign.State, UserManager.instance.GetCounter("maxRetirementLevel", GameMode.Default)));
    }

    /// <summary>Whatever a retirement leaves behind in the program would be there twenty times.</summary>
    [Fact]
    public void Twenty_retirements_leave_nothing_behind()
    {
        string early = "", late = "";
        long earlyMemory = 0, lateMemory = 0;
        for (var retirement = 1; retirement <= 20; retirement++)
        {
            LongCampaign.Campaign();
            Assert.True(manager.Retire());
            game.WaitUntil(GameManager.IsReady);
            game.Wait(6); // until the red dots are back
            // The first five rounds may still create things that are kept for good. From then on
            // the census must not change, and memory, measured after a forced collection, may grow
            // by 1 MiB at most (1 << 20 bytes).
            if (retirement == 5)
                (early, earlyMemory) = (Census(), GC.GetTotalMemory(true));
        }
        (late, lateMemory) = (Census(), GC.GetTotalMemory(true));
        Assert.Equal(early, late);
        Assert.InRange(lateMemory - earlyMemory, long.MinValue, 1 << 20);
        Assert.Empty(game.Errors);
    }

    /// <summary>The lobbies go on earning while a test looks at other things.</summary>

    RetirementDialog Open(params string[] promises)
    {
        // With no promises given, the page is just opened. The second of waiting lets it fill its
        // texts before they are read.
        var page = DialogManager.instance.StackDialog<RetirementDialog>()!;
        game.Wait(1);
        Assert.All(promises, promise => Assert.Contains(promise, page.bonusText.Value));
        return page;
    }

    /// <summary>Objects of the scene, managers and who listens to whom.</summary>
    static string Census()
    {
        const BindingFlags Members = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
        var listeners = new SortedDictionary<string, int>();
        void Count(Type type, object? owner)
        {
            // Finds the lists of listeners by the name of their type and reads Count by
            // reflection, private fields included.
            foreach (var field in type.GetFields(Members).Where(field => field.FieldType.Name.StartsWith("Callbacks", StringComparison.Ordinal)))
            {
                // Without an owner there is no object to read instance fields from, so the pass
                // over types covers static lists and the pass over managers adds those of the
                // instances.
                if (field.IsStatic || owner != null)
                    listeners[$"{type.Name}.{field.Name}"] = (int)field.FieldType.GetProperty("Count")!.GetValue(field.GetValue(field.IsStatic ? null : owner))!;
            }
        }
        // Static fields of an open generic type cannot be read by reflection, so such types are
        // left out.
        foreach (var type in typeof(GameManager).Assembly.GetTypes().Where(type => !type.ContainsGenericParameters))
            Count(type, null);
        var managers = ((IEnumerable)ManagerSingletons.instances).Cast<object>().ToList();
        managers.ForEach(one => Count(one.GetType(), one));
        var objects = World.Current.Roots.Sum(CountObjects);
        // Empty lists are dropped and the names come sorted, so that two censuses can be compared
        // as text and a difference shows which list has grown.
        return $"{managers.Count} managers, {objects} objects, " + string.Join(' ', listeners.Where(list => list.Value > 0).Select(list => $"{list.Key}:{list.Value}"));
    }

    static int CountObjects(SceneObject o) => 1 + o.Children.Sum(CountObjects);
}
