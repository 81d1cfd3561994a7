/*
 * Checks the lobbies: their prices, ranks, income per cycle, purchases, and how they cope with bad
 * configs or saves. Most tests start a game, call Prepare to give the first lobby round numbers,
 * and then Own to set its units and the player's money. That order matters, since Prepare changes
 * the config and stats of the running game and Own refreshes the cost stat. Expected values can
 * then be worked out by hand from a cost of 100 and an income of 3.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class InvestmentTests
{
    const string First = "investment_default_1";

    static InvestmentManager lobbies => InvestmentManager.instance;

    /// <summary>A lobby whose first unit costs 100 and pays 3 each second, with ranks at 10 (x2) and 25 units (twice as fast).</summary>
    static InvestmentItemConfig Prepare()
    {
        // This is the manager's own config object, so changes to its time and ranks take effect in
        // the running game.
        var investment = lobbies.GetInvestmentConfig(First)!;
        investment.time = 1;
        investment.ranks = [new() { requiredAmount = 10, bonusPercent = 100 }, new() { requiredAmount = 25, timePercent = -50 }];
        // ModifyBase adds to the base, so it is given the difference from the configured value: a
        // cost of 40 would need 60 more. This counts on the base still being the configured one,
        // so call Prepare once per game.
        lobbies.GetCostStat(First)!.ModifyBase(100 - investment.cost);
        lobbies.GetBonusStat(First)!.ModifyBase(3 - investment.bonus);
        return investment;
    }

    /// <summary>
    /// Sets units and money without buying. Points come as text because attributes can't hold a
    /// BigInteger and some amounts are far too large for an int.
    /// </summary>
    static void Own(int amount, string points = "0")
    {
        lobbies.SetInvestmentAmount(First, amount);
        ResourceManager.instance.SetResource(ResourceType.POINTS, new BigInteger(points), GameMode.None);
        // No purchase took place, so the cost stat is told by hand that the amount has changed.
        lobbies.GetCostStat(First)!.OnInvestmentPurchased();
    }

    [Theory]
    [InlineData(0, 0, 1, "0")]
    [InlineData(9, 0, 1, "27")]
    [InlineData(10, 1, 1, "60")]
    [InlineData(25, 2, 0.5, "150")]
    [InlineData(1000, 2, 0.5, "6000")]
    public void Ranks_raise_the_income_or_shorten_the_cycle(int owned, int rank, float interval, string income)
    {
        using var game = new HeadlessGame();
        game.Start();
        var investment = Prepare();
        // Income is per cycle: 9 * 3 = 27, 10 * 3 * 2 = 60 and 25 * 3 * 2 = 150. The second rank
        // halves the cycle to 0.5 seconds and leaves the income of a cycle as it is.
        Own(owned);
        Assert.Equal((rank, interval, new BigInteger(income)),
            (lobbies.GetCurrentRank(investment), lobbies.GetProductionInterval(investment), lobbies.GetBonusStat(First)!.GetArbitraryStatValue(owned)));
        // A rank beyond the last one answers with the last rank's 25 units, and rank 0 needs none.
        Assert.Equal((25, 0), (lobbies.GetRequiredAmountForRank(investment, 5), lobbies.GetRequiredAmountForRank(investment, 0)));
    }

    [Fact]
    public void Prices_grow_by_the_unit_and_from_the_hundredth_on_by_the_table()
    {
        using var game = new HeadlessGame();
        game.Start();
        Prepare();
        Own(0);
        var cost = lobbies.GetCostStat(First)!;
        // Each unit costs 15 % more than the one before, in whole numbers: 100, 115, then 132.25
        // as 132. Tiers count from 1.
        Assert.Equal(new BigInteger[] { 100, 115, 132 }, new[] { 1, 2, 3 }.Select(cost.CalculateInvestmentTierCost));
        // The hundredth unit reads the table at index 98, two below its tier.
        Assert.Equal(100 * lobbies.GetCostCoefficient(98), cost.CalculateInvestmentTierCost(100));
        // The sum of the first three prices: 100 + 115 + 132.
        Assert.Equal(347, cost.GetPurchaseCost(3));
        // Modifiers are in hundredths of a percent, so -1000 takes off 10 %. The -20000 below
        // would push the price under zero.
        cost.AddMultiplier(new GameplayStatModifier("sale", -1000));
        Assert.Equal(90, cost.CalculateInvestmentTierCost(1));
        cost.AddMultiplier(new GameplayStatModifier("sale", -20000));
        Assert.Equal(1, cost.CalculateInvestmentTierCost(1)); // Never for nothing.
        // Removes by id, so both sales go at once and the full price returns.
        cost.RemoveMultipliersWithId("sale");
        Assert.Equal(100, cost.CalculateInvestmentTierCost(1));

        // A discount for each piece of gold grows with the gold.
        cost.AddMultiplier(new BonusByResourceAmountModifier("gold", ResourceType.PREMIUM, -10));
        // Here the -10 means 10 % for each piece of gold, unlike the hundredths above: three
        // pieces take off 30 %.
        foreach (var (gold, price) in new[] { (0, 100), (1, 90), (3, 70) })
        {
            game.Set(ResourceType.PREMIUM, gold);
            // Frames have to run after the gold changes, before the price is read.
            game.Wait(0.1);
            Assert.Equal(price, cost.GetPurchaseCost(1));
        }
    }

    [Theory]
    [InlineData("346", 2)]
    [InlineData("347", 3)]
    [InlineData("99", 0)]
    [InlineData("1e300", 1000)]
    public void As_many_as_possible_is_what_the_money_pays_and_the_lobby_still_has(string points, int amount)
    {
        using var game = new HeadlessGame();
        game.Start();
        Prepare();
        // Three units cost 347, so 346 pays for only two, and 99 doesn't reach the first price of
        // 100. With 1e300 the maximum of 1000 units is the limit.
        Own(0, points);
        Assert.Equal(amount, lobbies.GetMaxPurchasableInvestmentAmount(First));
        // Nothing is bought when the amount is 0. After a purchase no further unit may be
        // possible: from 346, 131 is left and the third costs 132.
        Assert.Equal(amount > 0, amount > 0 && lobbies.PurchaseInvestment(First, amount));
        Assert.Equal(0, lobbies.GetMaxPurchasableInvestmentAmount(First));
    }

    [Fact]
    public void A_purchase_takes_its_price_and_tells_everybody_or_changes_nothing()
    {
        using var game = new HeadlessGame();
        game.Start();
        Prepare();
        // Two units below the maximum and with too little money, so that buying 1 fails on the
        // price and buying 3 on the maximum.
        Own(998, "99");
        var told = new List<int>();
        lobbies.investmentPurchasedCallbacks.Add((_, amount) => told.Add(amount));
        Assert.False(lobbies.PurchaseInvestment(First, 1));
        Assert.False(lobbies.PurchaseInvestment(First, 3));
        Assert.Contains(Log.Entries, e => e.Message == $"Buying 3 {First} will break the max of 1000.");
        Assert.Empty(told);

        // The price of five is cut to the two units still left, so it equals the price of two.
        var price = lobbies.GetInvestmentPurchaseCost(First, 5);
        Assert.Equal(price, lobbies.GetInvestmentPurchaseCost(First, 2));
        // Seven more than the price, to show that exactly the price is taken.
        Own(998, (price + 7).ToString());
        Assert.True(lobbies.PurchaseInvestment(First, 2));
        Assert.Equal((new BigInteger("7"), 1000), (ResourceManager.instance.GetResourceAmount(ResourceType.POINTS), lobbies.GetInvestmentAmount(First)));
        Assert.Equal([2], told);
        // The 998 units set by Own are not counted, only the two bought.
        Assert.Equal(2, UserManager.instance.GetSavedStatAllValue("investment_count_" + First, GameMode.Default));
    }

    /// <summary>Ranks of 100 and 50 % make three times the income, and each follower adds 2 % of all that.</summary>
    [Theory]
    [InlineData(10, 0, 60)]
    [InlineData(25, 0, 225)]
    [InlineData(25, 40, 405)]
    public void Ranks_compound_and_followers_add_to_the_whole(int owned, int followers, int income)
    {
        using var game = new HeadlessGame();
        game.Start();
        Prepare().ranks = [new() { requiredAmount = 10, bonusPercent = 100 }, new() { requiredAmount = 25, bonusPercent = 50 }];
        Own(owned);
        // Ranks multiply: 25 * 3 * 2 * 1.5 = 225.
        var perFollower = GameplayStatManager.instance.GetGameplayStat(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT)!;
        // 200 is 2 % in hundredths of a percent. Forty followers make 80 %, and 225 * 1.8 = 405.
        perFollower.ModifyBase(200 - perFollower.baseValue);
        ResourceManager.instance.SetResource(ResourceType.PRESTIGE, followers, GameMode.None);
        Assert.Equal(income, lobbies.GetBonusStat(First)!.statValue);
    }

    [Fact]
    public void What_a_lobby_earns_is_paid_and_counted()
    {
        using var game = new HeadlessGame();
        game.Start();
        Prepare();
        // Nine units stay below the first rank and earn 27 a cycle. The half second beyond ten
        // cycles keeps the last payment away from the edge of the wait: 10 * 27 = 270.
        Own(9);
        game.Wait(10.5);
        var earned = UserManager.instance.GetSavedStatAllValue("investment_earned_" + First, GameMode.Default);
        Assert.Equal(270, earned);
        Assert.Equal(earned, ResourceManager.instance.GetResourceAmount(ResourceType.POINTS));
        Assert.Equal(earned, UserManager.instance.GetSavedStatAllValue("resource_Points", GameMode.Default));
    }

    [Fact]
    public void Ranks_that_make_no_sense_are_named_and_loading_goes_on()
    {
        using var game = new HeadlessGame();
        // Has to be set before the manager starts, because the ranks are checked while loading.
        game.Configs["investments"] = """
            { "maxInvestmentAmount": 50, "investments": [
              { "name": "plain", "time": 1 },
              { "name": "twice", "time": 1, "ranks": [{ "requiredAmount": 10 }, null, { "requiredAmount": 10 }] }
            ] }
            """;
        game.StartOnly(typeof(InvestmentManager));
        Assert.Equal(
            [
                "No ranks defined for plain.",
                "twice has an empty rank.",
                "twice has a previous required amount (10) larger the the current required amount (10).",
            ],
            game.Errors.Select(error => error.Split('\n')[0]));
        // Both ranks that ask for 10 units count as reached, while the empty one does not.
        lobbies.SetInvestmentAmount("twice", 10);
        Assert.Equal((0, 2), (lobbies.GetCurrentRank("plain"), lobbies.GetCurrentRank("twice")));
    }

    /// <summary>Neither the length of a cycle nor the speed may lose the last cycle by a rounding.</summary>
    [Theory]
    [InlineData(0.6f, 100, 600, 1000)]
    [InlineData(1.1f, 100, 11, 10)]
    [InlineData(1, 130, 600, 780)]
    [InlineData(3, 100, 10, 3)]
    [InlineData(0.125f, 100, 0.125, 0)]
    public void Whole_cycles_are_paid(float cycle, int speedPercent, double seconds, int cycles)
    {
        using var game = new HeadlessGame();
        game.Start();
        // Paused so that the direct call below is the only thing that moves the production time.
        IdleManager.instance.Pause();
        Prepare().time = cycle;
        Own(1);
        GameplayStatManager.instance.GetGameplayStat("investment_speed_" + First)!.AddAdditive(new GameplayStatModifier("boost", speedPercent));
        // One unit pays 3 a cycle. A null result counts as nothing paid.
        Assert.Equal(3 * cycles, lobbies.GetBonusStat(First)!.ApplyInvestmentBonus(seconds, null, ignoreSpeedMultiplier: false) ?? 0);
        // What is left of the sped-up time stays for the next cycle: 10 seconds in cycles of 3
        // leave 1. The cast through decimal turns 0.6f into 0.6; as a plain double it is about
        // 0.00000002 too large, which over 1000 cycles would exceed the tolerance.
        Assert.Equal(seconds * speedPercent / 100 - cycles * (double)(decimal)cycle, lobbies.GetInvestmentProductionTime(First), 1e-6);
    }

    [Fact]
    public void A_lobby_that_a_save_holds_as_nothing_is_not_owned()
    {
        using var game = new HeadlessGame();
        game.Start();
        Prepare();
        Own(1, "1000");
        // A null entry must count as zero units in the totals and stay out of the active lobbies.
        UserManager.instance.GetUser(GameMode.None)!.investments!["investment_default_2"] = null!;
        Assert.True(lobbies.PurchaseInvestment(First, 2));
        Assert.Equal((3, 0), (lobbies.GetAllInvestmentsAmount(), lobbies.GetInvestmentAmount("investment_default_2")));
        Assert.Equal([First], lobbies.GetActiveInvestmentNames());
        // Adding to the null entry has to make it a real one with 1 unit: 3 + 1 = 4. The wait then
        // runs frames over it.
        lobbies.ModifyInvestmentAmount("investment_default_2", 1);
        game.Wait(0.5);
        Assert.Equal(4, lobbies.GetAllInvestmentsAmount());
        Assert.Empty(game.Errors);
    }
}
