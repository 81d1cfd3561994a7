/*
 * Tests what GrantHelper gives to players and when. The first tests play whole headless games to
 * check the balance: gifts must be felt, and absences and ascensions must bring a set number of
 * offices. The last two use a small store to follow TryGrantUser, which gives one due gift per
 * call, notes the time under the name of the grant and reports what was given. Each test starts
 * its own game, since gifts change what later ones are worth.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class GrantHelperTests
{
    /// <summary>A tap begins at ten dollars, so that a few percent more of it are nothing.</summary>
    [Fact]
    public void Buttons_come_in_such_numbers_that_a_new_player_feels_them()
    {
        using var game = new HeadlessGame().Start();
        var gifts = GrantHelper.GetGrantConfigs()!.SelectMany(grant => grant.rewards).Where(reward => reward.type == RewardType.Item).ToArray();
        // Assert.All passes on an empty list, so the test would prove nothing if no grant held an
        // item.
        Assert.NotEmpty(gifts);
        Assert.All(gifts, gift =>
        {
            // The gifts add up in the same game, so the value is read anew before each one. Stats
            // are whole numbers, and 4 percent more of 10 is still 10.
            var before = GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_CLICK_BONUS);
            RewardHelper.ApplyRewards([gift], 1, 0, true, null);
            game.Wait(0.1);
            Assert.True(GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_CLICK_BONUS) > before);
        });
    }

    /// <summary>What an absence earns beyond one election is lost, so a week would win no more than a night.</summary>
    [Theory]
    [InlineData(8, 0)]
    [InlineData(24, 1)]
    [InlineData(168, 3)]
    public void Whoever_was_missed_has_won_offices_meanwhile(int hours, int offices)
    {
        using var game = new HeadlessGame().Start();
        game.SetAlignment("liberal");
        game.SetLevel(12);
        game.Set("investment_default_1", 50);
        game.SetTimer(InvestmentSpeedBoostManager.BOOST_START_TIMER_KEY, 0);
        game.Away(hours * 3600);
        // Closing a dialog may bring up another one a little later, so the loop waits after each
        // until none appears.
        for (game.Wait(3); game.Dialogs.Length > 0; game.Wait(3))
            game.CloseDialog();
        Assert.Equal(12 + offices, CandidateManager.instance.GetCandidateLevel());
        Assert.Empty(game.Errors);
    }

    /// <summary>Nobody taps again for dozens of offices after each ascension. They pay nothing, or they would pay more than a campaign earns.</summary>
    [Theory]
    [InlineData(1, 40)]
    [InlineData(6, 92)]
    [InlineData(12, 155)]
    public void Old_offices_come_back_with_the_first_candidate_of_a_round(int ascensions, int office)
    {
        using var game = new HeadlessGame().Start();
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, ascensions, GameMode.Default);
        game.Away(1).CloseDialogs();
        // Measured after the messages of the absence are closed, so the difference below covers
        // only what choosing the candidate brings.
        var earned = UserManager.instance.GetSavedStatAllValue(StatConstants.PRE_RESOURCE + ResourceType.POINTS, GameMode.Default);
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        for (game.Wait(3); game.Dialogs.Length > 0; game.Wait(3))
            game.CloseDialog();
        Assert.Equal(office, CandidateManager.instance.GetCandidateLevel());
        Assert.True(UserManager.instance.GetSavedStatAllValue(StatConstants.PRE_RESOURCE + ResourceType.POINTS, GameMode.Default) - earned < 10_000);
        // The goal must still be a positive number at an office as high as 155.
        Assert.True(CandidateManager.instance.electionGoal > 0);

        // Once a round.
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config.candidates[1]);
        Assert.Empty(game.Dialogs);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Gifts_that_are_due_come_one_after_the_other()
    {
        using var store = new SmallStore();
        // Nothing is due at first. The flag "hungry" makes a gift due, and "noGrants" holds it
        // back all the same.
        Assert.False(GrantHelper.TryGrantUser());
        UserManager.instance.SetFlag("hungry", true, GameMode.None);
        UserManager.instance.SetFlag("noGrants", true, GameMode.None);
        Assert.False(GrantHelper.TryGrantUser());
        UserManager.instance.SetFlag("noGrants", false, GameMode.None);

        var tracked = new List<string>();
        AnalyticsHelper.OnEvent.Add((table, data) =>
        {
            if (table == "economy_transactions")
                tracked.Add($"{data["type"]}: {data["resources_summary"]}: {data["hard_currency_change"]}");
        });
        Assert.True(GrantHelper.TryGrantUser());
        Assert.Equal("Premium 5, crumb 3, mug 0", store.Held("Premium, crumb, mug"));
        // The timer under the name of the grant records when it was given.
        Assert.Equal(TimeManager.instance.serverTime, UserManager.instance.GetTimer("muffins", 0, GameMode.None));

        // Closing each message brings the next gift.
        store.game.Wait(1);
        DialogManager.instance.CloseActiveDialog();
        Assert.Equal("Premium 5, crumb 3, mug 1", store.Held("Premium, crumb, mug"));
        // Each entry holds the grant, what it gave and the change in Premium. One crumb3 counts as
        // 3 crumbs in the store.
        Assert.Equal(["muffins: +5 Premium, +1 crumb3: 5", "tea: +1 mug1: 0"], tracked);
    }

    [Fact]
    public void Only_what_was_given_is_announced()
    {
        using var store = new SmallStore();
        UserManager.instance.SetFlag("hungry", true, GameMode.None);
        // No such resource can be given, so the first reward of the muffins drops out and only the
        // crumbs remain.
        GrantHelper.GetGrantConfigs()!.Find(grant => grant.name == "muffins")!.rewards[0].parameters!["resourceType"] = "Tulips";
        store.Hold("mug 3");
        var tracked = new List<object?>();
        AnalyticsHelper.OnEvent.Add((table, data) => tracked.Add(table == "economy_transactions" ? data["resources_summary"] : null));
        Assert.True(GrantHelper.TryGrantUser());
        // This compares whole entries, so a summary that mentioned the tulips next to the crumbs
        // would not match.
        Assert.Contains("+1 crumb3", tracked);

        // There is no room for the mug, so it stays due and nobody speaks of it.
        Assert.False(GrantHelper.TryGrantUser());
        Assert.Equal(0, UserManager.instance.GetTimer("tea", 0, GameMode.None));
        // With room for the mug again the same gift goes through, which shows that the failed try
        // did not use it up.
        store.Hold("mug 0");
        Assert.True(GrantHelper.TryGrantUser());
    }
}
