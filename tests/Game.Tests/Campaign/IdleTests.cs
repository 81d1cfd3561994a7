/*
 * Checks what a player earns while the game is closed, paused or skipped ahead, against what the
 * same time earns in play. Nearly all tests begin with Rich, which starts a headless game and
 * fills its lobbies; then they note Points, let time pass and compare the difference. The managers
 * are reached through static instances that belong to the running game, so a game has to be
 * started before Points is read, and is disposed before the next one starts. Wait plays the time
 * through, while Away stands for a closed game.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class IdleTests
{
    /// <summary>
    /// Read anew at each use, so a test has to keep the earlier value in a variable to get a
    /// difference.
    /// </summary>
    static BigInteger Points => ResourceManager.instance.GetResourceAmount(ResourceType.POINTS);

    /// <summary>A player with some of each lobby that is open to everybody.</summary>
    static HeadlessGame Rich()
    {
        var game = new HeadlessGame();
        game.Start();
        // The first lobby gets 300 units, the second 270, the third 240, so that each lobby
        // contributes a different amount.
        foreach (var (i, investment) in InvestmentManager.instance.GetUnlockedInvestmentConfigs().Index())
            InvestmentManager.instance.SetInvestmentAmount(investment.name, 300 - (30 * i));
        // Setting an amount is no purchase and leaves the purchase counters alone, so one purchase
        // is recorded by hand.
        UserManager.instance.ModifySavedStat("investment_count_all", 1, GameMode.Default);
        game.Wait(1);
        return game;
    }

    [Fact]
    public void Time_away_pays_what_the_same_time_in_the_game_pays()
    {
        const int Hour = 3600;
        // The ratio is scaled by 1000 before the whole-number division, which would otherwise
        // leave just 0 or 1. Equal pay gives 1000, and the accepted range is about 0.2 % to either
        // side.
        BigInteger played, away;
        using (var game = Rich())
        {
            var before = Points;
            game.Wait(Hour);
            played = Points - before;
        }
        using (var game = Rich())
        {
            var before = Points;
            game.Away(Hour);
            away = Points - before;
        }
        // The moments of closing and opening fall between two cycles of each lobby.
        Assert.InRange(BigInteger.ToInt32(away * 1000 / played), 998, 1002);
    }

    [Fact]
    public void Short_boosts_are_no_lasting_income_and_go_on_when_somebody_asks()
    {
        using var game = Rich();
        game.SetLevel(20);
        game.Wait(1);
        // Taken before any boost is active. At this point the lasting income and an hour of time
        // warp have to be the same.
        var lasting = IdleManager.instance.GetLastingIncome();
        Assert.Equal(IdleManager.instance.CalculateTimeWarpPoints(3600), lasting);

        // Boosts from four sources are started together: a spell, an ad reward, a given item and
        // the speed boost. Together they must at least quadruple the hour.
        Assert.True(SpellManager.instance.CastSpell("AllInvestmentBonus", 1, 0));
        AdManager.instance.ProcessAdReward(AdType.Stackable);
        game.Give("ChiefOfStaff", 1);
        InvestmentSpeedBoostManager.instance.ActivateBoost();
        game.Wait(1);
        var boosted = IdleManager.instance.CalculateTimeWarpPoints(3600);
        Assert.True(boosted >= 4 * lasting);
        // Under 1 % of growth is tolerated: with 1000 before, 1009 passes and 1010 fails.
        Assert.True(IdleManager.instance.GetLastingIncome() < lasting * 101 / 100);
        // Asked again after GetLastingIncome, which has to leave the running boosts as it found
        // them.
        Assert.Equal(boosted, IdleManager.instance.CalculateTimeWarpPoints(3600));
    }

    [Fact]
    public void At_most_a_week_is_paid_and_a_clock_set_back_pays_nothing()
    {
        using var game = Rich();
        var before = Points;
        // The limit is in seconds, and ten times the limit shows as 70d below, so it is 7 days or
        // 604800 seconds.
        game.Away(IdleManager.MAX_OFFLINE_BONUS_DURATION);
        var week = Points - before;
        Assert.True(week > 0);
        before = Points;
        game.Away(IdleManager.MAX_OFFLINE_BONUS_DURATION * 10);
        // Ten weeks must pay the same as one, to about a thousandth.
        Assert.InRange(BigInteger.ToInt32((Points - before) * 1000 / week), 999, 1001);
        Assert.Contains(game.World.FindAll<Text>(), text => text.Value.Contains("70d")); // The welcome tells how long it really was.
        before = Points;
        game.Away(-86400);
        // Two seconds' worth of the week's average income. Multiplying first keeps the division
        // from rounding the bound down too early.
        Assert.True(Points - before < 2 * week / IdleManager.MAX_OFFLINE_BONUS_DURATION); // the second in which the game was closed, and the first one now
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_clock_set_back_while_playing_stops_no_income()
    {
        using var game = Rich();
        GameplayStatManager.instance.AddGameplayStatAdditive(StatConstants.STAT_STAFFERS, new GameplayStatModifier("friends", 5));
        var paid = 0;
        IdleManager.instance.onStaffersClickCallbacks.Add(_ => paid++);
        // The clock goes back six hours before any waiting. A payment that waited for the old
        // clock time to return would not come within these ten seconds.
        game.Now = game.Now.AddHours(-6);
        game.Wait(10);
        // One payment is due each second; the tenth may fall just outside the wait.
        Assert.InRange(paid, 9, 10);
    }

    /// <summary>Time away is paid in one frame, and bonuses end within it.</summary>
    [Fact]
    public void Staffers_who_leave_are_not_paid_for_the_rest_of_the_frame()
    {
        using var game = Rich();
        var stats = GameplayStatManager.instance;
        stats.AddGameplayStatAdditive(StatConstants.STAT_STAFFERS, new GameplayStatModifier("friends", 5));
        // The same stat object is asked before and after the removal, with no frame run in
        // between. A value remembered for the frame would still be above 0.
        var pay = (StafferBonusStat)stats.GetGameplayStat(StatConstants.STAT_STAFFER_BONUS)!;
        Assert.True(pay.CalculateStafferBonus(60) > 0);
        stats.GetGameplayStat(StatConstants.STAT_STAFFERS)!.RemoveAdditivesWithId("friends");
        Assert.Equal(0, pay.CalculateStafferBonus(60));
    }

    /// <summary>A bonus that doubled the staffers' pay ended a quarter of an hour after the player had left, and he was away for an hour.</summary>
    [Fact]
    public void A_bonus_that_ended_while_away_stops_counting()
    {
        using var game = Rich();
        // Their cycles don't end with the hour.
        foreach (var lobby in InvestmentManager.instance.GetAllInvestmentNames())
            InvestmentManager.instance.SetInvestmentAmount(lobby, 0);
        GameplayStatManager.instance.AddGameplayStatAdditive(StatConstants.STAT_STAFFERS, new GameplayStatModifier("friends", 5));
        // Pays an hour from second 0 to 3600. The number of additives must be the same afterwards,
        // so that what was applied for the calculation is gone and the next call starts from the
        // same state.
        BigInteger Pay(OfflineActions bonuses)
        {
            var before = GameplayStatManager.instance.GetGameplayStat(StatConstants.STAT_STAFFERS)!.additives.Count;
            var paid = IdleManager.PayAbsence(0, 3600, bonuses);
            Assert.Equal(before, GameplayStatManager.instance.GetGameplayStat(StatConstants.STAT_STAFFERS)!.additives.Count);
            return paid;
        }
        var plain = Pay(new());
        Assert.True(plain > 0);
        var bonuses = new OfflineActions();
        // The action is filed under the second at which its bonus ends. For 900 seconds ten
        // staffers are paid, for the other 2700 only five: 2 * 900 + 2700 = 4500, which is 5/4 of
        // 3600.
        bonuses.AddAction(900, new MoreFriends());
        Assert.Equal(plain * 5 / 4, Pay(bonuses));
    }

    /// <summary>
    /// Adds five staffers under an id of its own, so that RemoveBonus takes away these and leaves
    /// the "friends" alone.
    /// </summary>
    sealed class MoreFriends : IOfflineAction
    {
        public void ApplyBonus() => GameplayStatManager.instance.AddGameplayStatAdditive(StatConstants.STAT_STAFFERS, new GameplayStatModifier("more", 5));

        public void RemoveBonus() => GameplayStatManager.instance.RemoveGameplayStatAdditiveWithId(StatConstants.STAT_STAFFERS, "more");
    }

    /// <summary>The counter is never behind. Only then, and once for all absences, the player sees and hears the money come in.</summary>
    [Fact]
    public void Several_absences_end_in_one_welcome_and_gifts_wait_until_its_coins_have_flown()
    {
        using var game = Rich();
        foreach (var hours in new[] { 2, 3 })
        {
            // An absence is played as one frame of 2 or 3 hours between Pause and Unpause. The
            // short wait that follows is too brief to dismiss a welcome, so the second absence has
            // to join the first: 2 + 3 = 5h.
            IdleManager.instance.Pause();
            game.RunFrame(hours * 3600);
            IdleManager.instance.Unpause();
            game.Wait(0.1);
        }
        // Inactive children are searched too, so a second welcome hidden behind the first would
        // also fail the test.
        var welcome = Assert.Single(DialogManager.instance.m_dialogPanel!.GetComponentsInChildren<FancyAlertDialog>(true));
        Assert.Contains("5h", welcome.alertMessage!.Value);
        game.Wait(1);
        var counter = PointsPanel.instance.pointsLabel!;
        Assert.Equal("$" + BigIntegerUtil.Abbreviate(Points, 3, false), counter.Value);

        DialogManager.instance.CloseActiveDialog();
        // At 0.9 seconds after closing, coins are still in the air, the counter is swollen and no
        // other dialog may be open. Half a second later the gift's timer has to be set and its
        // dialog open.
        game.Wait(0.9);
        Assert.InRange(game.World.FindAll<MoneyFly>().Count(), 5, 24);
        Assert.InRange(counter.Object.Scale.X, 1.05f, 1.3f);
        Assert.False(DialogManager.instance.HasActiveDialog());
        game.Wait(0.5);
        Assert.True(UserManager.instance.GetTimer("WelcomeAboard", 0, GameMode.None) > 0);
        Assert.True(DialogManager.instance.HasActiveDialog());
    }

    [Fact]
    public void A_time_warp_pays_what_it_promised_and_moves_the_time_played()
    {
        using var game = Rich();
        var promised = IdleManager.instance.CalculateTimeWarpPoints(7200);
        var (before, time) = (Points, UserManager.instance.GetSavedStatAllValue("game_time", GameMode.Default));
        // No frame runs between the promise and the payment, so no ordinary income gets in and the
        // amounts must match exactly.
        IdleManager.instance.ProcessTimeWarp(7200, displayDialog: false);
        Assert.Equal(promised, Points - before);
        Assert.Equal(time + 7200, UserManager.instance.GetSavedStatAllValue("game_time", GameMode.Default));
    }
}
