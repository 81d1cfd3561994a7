/*
 * Pins down the arithmetic of a GameplayStat: the base goes through the multipliers, each step is
 * rounded, and the additives are added last. Most tests build a stat of their own and need the
 * campaign only for its config and for what the player owns, which the counted modifiers read.
 * 10000 is one hundred percent.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class GameplayStatTests(SmallCampaign campaign) : IClassFixture<SmallCampaign>
{
    /// <summary>
    /// 1000 with 50 and 10 percent is 1500, then 1650, and 7 more make 1657. Halves go to the even
    /// number: 4.5 becomes 4 and 1.5 becomes 2. The fourth modifier of 90000 must not wait for its
    /// turn: after three small steps rounded back to 10 it would only reach 100, while the largest
    /// first gives 100, 105, 109, 111.
    /// </summary>
    [Theory]
    [InlineData("1000", "5000 1000", "7", "1657")]
    [InlineData("1000", "5000 5000", "", "2250")]
    [InlineData("3", "5000", "", "4")]
    [InlineData("3", "-5000", "", "2")]
    [InlineData("0", "5000", "5", "5")]
    [InlineData("10", "400 500 200 90000", "", "111")]
    [InlineData("10", "400", "", "10")]
    [InlineData("1000", "-10000 5000", "-3 1", "-2")]
    [InlineData("1000000000000000000000000000001", "2500", "1", "1250000000000000000000000000002")]
    public void Multipliers_compound_in_their_order_and_additives_come_last(string baseValue, string multipliers, string additives, string value)
    {
        var stat = new GameplayStat("test", new BigInteger(baseValue));
        Modifiers(multipliers).ForEach(stat.AddMultiplier);
        Modifiers(additives).ForEach(stat.AddAdditive);
        Assert.Equal(new BigInteger(value), stat.statValue);
    }

    /// <summary>After a restart the same effects come in another order. Each step is rounded.</summary>
    [Fact]
    public void The_value_does_not_depend_on_who_came_first()
    {
        // These numbers do depend on the order if taken as they come: "0123" would go 11, 16, 17,
        // 23 and "1302" would go 15, 20, 22, 24.
        GameplayStatModifier[] modifiers = [new("a", 900), new("b", 5000), new("c", 700), new("d", 3333)];
        var values = new[] { "0123", "3210", "1302", "2031" }.Select(order =>
        {
            var stat = new GameplayStat("test", 10);
            foreach (var place in order)
                stat.AddMultiplier(modifiers[place - '0']);
            return stat.statValue;
        });
        Assert.Single(values.Distinct());
    }

    [Fact]
    public void A_change_shows_in_the_same_frame_and_ids_take_back_all_their_modifiers()
    {
        var stat = new GameplayStat("test", 100);
        // A modifier with a null or empty id is kept under "default_Id", so removing "" changes
        // nothing and "default_Id" takes both. The reset sets the base to 0, not back to 100,
        // which leaves the additive of 10.
        var changes = new (Action Change, int Value)[]
        {
            (() => stat.AddAdditive(new("a", 1)), 101),
            (() => stat.AddAdditive(new("b", 10)), 111),
            (() => stat.AddAdditive(new("a", 2)), 113),
            (() => stat.AddMultiplier(new(null, 10000)), 213),
            (() => stat.AddMultiplier(new("", 10000)), 413),
            (() => stat.ModifyBase(5), 433),
            (() => stat.RemoveAdditivesWithId("a"), 430),
            (() => stat.RemoveMultipliersWithId(""), 430),
            (() => stat.RemoveMultipliersWithId("default_Id"), 115),
            (() => stat.RemoveAdditivesWithId("nobody"), 115),
            (stat.ResetBase, 10),
        };
        foreach (var (change, value) in changes)
        {
            change();
            Assert.Equal(value, stat.statValue);
        }
    }

    public static TheoryData<string, Func<GameplayStatModifier>, string> CountedModifiers => new()
    {
        { "chunks of one investment", () => new BonusByInvestmentAmountModifier("m", "toys", 5, 10), "1000" },
        { "fewer than a chunk", () => new BonusByInvestmentAmountModifier("m", "toys", 5, 26), "0" },
        { "no size means each", () => new BonusByInvestmentAmountModifier("m", "toys", 5, 0), "12500" },
        { "all investments, not in percent", () => new BonusByInvestmentAmountModifier("m", "", 1.5f, 10, false), "15" },
        { "a resource", () => new BonusByResourceAmountModifier("m", "Prestige", 0.25f), "1000" },
        { "all investments with less and less effect", () => new SpellDefault2Modifier("m"), "2128" },
    };

    /// <summary>
    /// The player has 25 toys, 75 coal and 40 prestige. Two full tens of toys at 5 percent are
    /// 1000, and a chunk of 26 is never filled. The rows hold functions because they can be built
    /// before there is a campaign to count in.
    /// </summary>
    [Theory]
    [MemberData(nameof(CountedModifiers))]
    public void Counted_modifiers_follow_what_the_player_has(string what, Func<GameplayStatModifier> create, string value) =>
        Assert.True(new BigInteger(value) == create().modValue, $"{what}: {create().modValue}");

    [Fact]
    public void A_count_is_read_once_a_frame_and_may_have_any_size()
    {
        var stat = new GameplayStat("test", 1000);
        stat.AddMultiplier(new BonusByResourceAmountModifier("m", "Premium", 1));
        foreach (var count in new BigInteger[] { 100, 3_000_000_000, new("1e30"), 0 })
        {
            var before = stat.statValue;
            campaign.Hold("Premium", count);
            Assert.Equal(before, stat.statValue);
            campaign.NextFrame();
            // Each one held adds 1 percent of 1000, which is 10. The last count of 0 also leaves
            // nothing behind for other tests.
            Assert.Equal(1000 + 10 * count, stat.statValue);
        }
    }

    [Theory]
    [InlineData(10000, 100, 0)]
    [InlineData(150, 1, 0)]
    [InlineData(99, 1, 1)]
    public void A_percent_is_a_hundredth_of_the_scale_and_never_nothing(int denominator, int factor, int errors)
    {
        var config = GameManager.instance.config!;
        var usual = config.defaultGameStatDenominator;
        using var log = new LogCapture();
        config.defaultGameStatDenominator = denominator;
        // 150 is cut to 1, while 99 would give 0 and becomes 1 with an error. Asking twice shows
        // that the error is logged only once.
        Assert.Equal([factor, factor], [GameplayStat.GetMultiplierFactorForPercent(), GameplayStat.GetMultiplierFactorForPercent()]);
        config.defaultGameStatDenominator = usual;
        Assert.Equal(Enumerable.Repeat("Error: game stat denominator is smaller than required magnitude of 100 , defaulting to 1.", errors), log.Lines);
    }

    static List<GameplayStatModifier> Modifiers(string values) =>
        [.. values.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(value => new GameplayStatModifier("m", new BigInteger(value)))];
}
