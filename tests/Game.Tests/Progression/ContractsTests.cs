/*
 * Checks the rules for missions and their rewards below the screen: when days and weeks end, what
 * survives midnight, a restart or an absence, and that a reward is paid once. SmallMissions holds
 * the game and the missions. Shake makes progress, Claim tries to collect, Favors shows what was
 * paid, and Seen lists the missions with two digits each, the tiers reached and the tiers paid.
 * Many tests turn on whether a frame has run since midnight, so a Wait between two steps matters.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class ContractsTests : IDisposable
{
    readonly SmallMissions m_missions = new();

    static ContractsManager missions => SmallMissions.missions;

    public void Dispose() => m_missions.Dispose();

    /// <summary>
    /// 3 March 2027 is a Wednesday. At its first moment the new week has begun, so that row gets
    /// the Wednesday after, not the same day.
    /// </summary>
    [Theory]
    [InlineData("03-01 12:00:00", "03-02", "03-03")]
    [InlineData("03-03 00:00:00", "03-04", "03-10")]
    [InlineData("03-09 23:59:59", "03-10", "03-10")]
    public void Days_end_at_midnight_and_weeks_before_the_next_Wednesday(string now, string day, string week)
    {
        m_missions.game.Now = DateTime.Parse("2027-" + now + "Z").ToUniversalTime();
        // The reset times are worked out from the time last read, so the new clock has to be read
        // first.
        GameTime.ReadUtc();
        missions.SetResetTimeDaily();
        missions.SetResetTimeWeekly();
        Assert.Equal([day, week], new[] { ContractType.DAILY, ContractType.WEEKLY }
            .Select(type => TimeUtil.GetUnixDateTime().AddSeconds(missions.GetResetTime(type)).ToString("MM-dd")));
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("restart")]
    [InlineData("midnight")]
    [InlineData("midnight and a restart")]
    [InlineData("days away")]
    public void A_claimed_reward_is_never_paid_again_whatever_comes_between(string between)
    {
        m_missions.Shake(3);
        Assert.True(SmallMissions.Claim("hands"));
        Assert.Equal(5, BankManager.instance.GetBankAccountAmount(BankAccountNames.BANKED_PREMIUM)); // The vault has its part of it.
        Pass(between);
        Assert.False(SmallMissions.Claim("hands"));
        // The favors and the count of daily missions must agree on a single payment, after the
        // refused claim too.
        Assert.Equal(2, m_missions.Favors);
        Assert.Equal(1, UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_DAILY_MISSIONS, GameMode.Default));
    }

    /// <summary>It waits for its claim, and today's deeds count for today.</summary>
    [Theory]
    [InlineData("midnight")]
    [InlineData("midnight and a restart")]
    [InlineData("days away")]
    public void What_was_done_yesterday_still_pays_once_and_then_begins_anew(string between)
    {
        m_missions.Shake(4);
        Pass(between);
        // "10" means one tier reached and none paid. Both finished missions have come through the
        // night with their rewards waiting.
        Assert.Equal("hands 10, tiers 10, left 00, right 00", SmallMissions.Seen(ContractType.DAILY));
        m_missions.Shake(5); // Would reach the second tier of yesterday's mission.
        Assert.Equal("hands 10, tiers 10, left 00, right 00", SmallMissions.Seen(ContractType.DAILY));
        Assert.True(SmallMissions.Claim("hands") && SmallMissions.Claim("tiers"));
        // 2 for "hands" and 10 for the first tier of "tiers".
        Assert.Equal(12, m_missions.Favors);

        // The frames let the paid missions begin anew with the 5 shakes made today. Those reach
        // both tiers, and one claim pays both: 12 + 2 + 10 + 100 = 124.
        m_missions.game.Wait(1);
        Assert.True(SmallMissions.Claim("hands") && SmallMissions.Claim("tiers"));
        Assert.Equal(124, m_missions.Favors);
        Assert.False(SmallMissions.Claim("hands") || SmallMissions.Claim("tiers"));
    }

    /// <summary>A tap is heard before the new day begins.</summary>
    [Fact]
    public void Whoever_claims_in_the_first_moment_of_a_day_is_paid_once()
    {
        m_missions.Shake(3);
        // The clock stands 1 ms past midnight but no frame has run, so the missions are still
        // yesterday's when the claim arrives.
        m_missions.game.Now = m_missions.game.Now.Date.AddDays(1).AddMilliseconds(1);
        GameTime.ReadUtc();
        Assert.True(SmallMissions.Claim("hands"));
        // Begins the new day by hand. The claim before it must not be payable again afterwards.
        missions.UpdateContracts();
        Assert.False(SmallMissions.Claim("hands"));
        Assert.Equal(2, m_missions.Favors);
    }

    [Fact]
    public void A_tier_that_is_reached_after_the_first_was_paid_outlives_midnight()
    {
        m_missions.Shake(2);
        Assert.True(SmallMissions.Claim("tiers"));
        // 2 + 3 shakes reach the second tier, worth 100 on top of the 10 already paid. Midnight
        // must keep it although a part of the mission was claimed.
        m_missions.Shake(3);
        m_missions.PassMidnight();
        Assert.True(SmallMissions.Claim("tiers"));
        Assert.Equal(110, m_missions.Favors);
        // Once paid, "tiers" starts the new day from nothing, while "hands", not yet claimed,
        // still waits.
        Assert.Equal("hands 10, tiers 00, left 00, right 00", SmallMissions.Seen(ContractType.DAILY));
    }

    [Fact]
    public void Unclaimed_tiers_of_the_week_lapse_and_the_next_week_begins_empty_also_during_an_event()
    {
        m_missions.Shake(4);
        Assert.True(SmallMissions.Claim("week"));
        m_missions.Shake(4);
        // Two tiers reached, one paid. Unlike a daily mission, the weekly one does not hold the
        // open tier over into the next week.
        Assert.Equal("week 21", SmallMissions.Seen(ContractType.WEEKLY));
        GameManager.instance.gameMode = GameMode.UserEvent;
        // The second midnight is the one that leads into Wednesday, where the week turns, and the
        // game is in an event all the while.
        m_missions.PassMidnight();
        m_missions.PassMidnight();
        GameManager.instance.gameMode = GameMode.Default;
        m_missions.game.Wait(1);
        Assert.Equal("week 00", SmallMissions.Seen(ContractType.WEEKLY));
        Assert.False(SmallMissions.Claim("week"));
        Assert.Equal(1000, m_missions.Favors);
    }

    [Fact]
    public void Only_one_of_two_linked_missions_pays()
    {
        m_missions.game.SetFlag("left");
        m_missions.game.Wait(1);
        Assert.True(SmallMissions.Claim("left"));
        m_missions.game.SetFlag("right");
        m_missions.game.Wait(1);
        Assert.False(SmallMissions.Claim("right"));
        // Paying "left" takes its partner off the list, and fulfilling "right" afterwards does not
        // bring it back.
        Assert.DoesNotContain("right", SmallMissions.Seen(ContractType.DAILY));
        // The flags would fulfil both missions again on the new day, so they are cleared before
        // midnight.
        m_missions.game.SetFlag("left", false);
        m_missions.game.SetFlag("right", false);
        m_missions.PassMidnight();
        Assert.Contains("left 00, right 00", SmallMissions.Seen(ContractType.DAILY));
        Assert.Equal(100000, m_missions.Favors);
    }

    [Fact]
    public void Nothing_is_paid_in_the_middle_of_something_else()
    {
        m_missions.Shake(3);
        // A claim needs a transaction of its own, so it is refused while another is open. The
        // refusal must not use up the reward, which is paid once the purchase has ended.
        using (Transaction.TryBegin("Purchase"))
            Assert.False(SmallMissions.Claim("hands"));
        Assert.Equal(0, m_missions.Favors);
        Assert.True(SmallMissions.Claim("hands"));
    }

    /// <summary>Purchases together with the goods, so that no kill comes between.</summary>
    [Fact]
    public void Deeds_that_nobody_else_counts_are_counted()
    {
        AdManager.OnAdViewSuccess.Raise(AdType.Stackable);
        PoliticianEvents.OnPoliticianUpgrade.Raise(null!);
        // Enough for one bag only, so the second purchase fails and must not be counted.
        m_missions.game.Give(ResourceType.PREMIUM, 30);
        foreach (var item in new[] { "ButtonBag", "ButtonBag", "IAPBundle_FreeDailyGacha" }.Select(name => ShopManager.instance.GetShopItemConfigByName(name)!))
        {
            if (item.purchaseType == ShopItemPurchaseType.Free)
                ShopManager.instance.PurchaseShopItem(item, "test", null);
            else
                ShopManager.instance.PurchaseNoConfirmation(item, "test"); // The second one is too dear.
        }
        // The counts are read after a restart, so they must have reached the disk.
        m_missions.Restart();
        string[] deeds =
        [
            ContractsManager.STAT_ADS_WATCHED, ContractsManager.STAT_POLITICIANS_PROMOTED,
            ContractsManager.STAT_GIFTS_OPENED, ContractsManager.STAT_GOODS_BOUGHT,
        ];
        Assert.All(deeds, deed => Assert.Equal(1, UserManager.instance.GetSavedStatValue(StatConstants.TYPE_SAVED_DAILY, deed, GameMode.Default)));
    }

    /// <summary>
    /// Midnight comes before the restart when both are named, so the game starts into the new day
    /// with it already begun. "nothing" matches no branch.
    /// </summary>
    void Pass(string between)
    {
        if (between.Contains("midnight"))
            m_missions.PassMidnight();
        if (between == "days away")
            m_missions.game.Away(4 * 86400).Wait(2);
        if (between.Contains("restart"))
            m_missions.Restart();
    }
}
