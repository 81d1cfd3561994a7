/*
 * Checks prices: whether they can be paid, how many units the player could buy, what paying takes
 * away, and how a price reads. Prices are given as JSON and turned into CostConfig lists, so
 * mistakes in configured data are tested as well. One store serves the whole class, so a test that
 * depends on what the player has must set it with Hold first.
 */
using Xunit;

namespace Quillfen.Tests;

public sealed class CostHelperTests(SmallStore store) : IClassFixture<SmallStore>
{
    const string GoldAndMug = """[{"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":"100"}},{"type":"Item","parameters":{"name":"mug","count":1}}]""";
    /// <summary>
    /// The same resource is named twice, so its parts must be added up: 100 and 50 make 150.
    /// Checking each part alone would accept a player with 149.
    /// </summary>
    const string GoldTwice = """
        [{"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":100}},
         {"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":"5e1"}}]
        """;

    /// <summary>
    /// The text null gives a null list, which stands for a price that asks for nothing.
    /// </summary>
    static List<CostConfig>? Read(string costs) => JsonUtil.Deserialize<List<CostConfig>>(costs);

    /// <summary>What the player has, whether so many units can be paid, how many could be at most, and what is left after paying.</summary>
    [Theory]
    [InlineData("null", "Premium 5", 3, true, 0, "Premium 5")]
    [InlineData(GoldAndMug, "Premium 250, mug 3", 2, true, 2, "Premium 50, mug 1")]
    [InlineData(GoldAndMug, "Premium 250, mug 1", 2, false, 1, "Premium 250, mug 1")]
    [InlineData(GoldAndMug, "Premium 0, mug 0", 0, true, 0, "Premium 0, mug 0")]
    [InlineData(GoldAndMug, "Premium 250, mug 2", -1, false, 2, "Premium 250, mug 2")]
    [InlineData(GoldTwice, "Premium 149", 1, false, 0, "Premium 149")]
    [InlineData(GoldTwice, "Premium 151", 1, true, 1, "Premium 1")]
    [InlineData("""[{"type":"Item","parameters":{"name":"crumb","count":2000000000}}]""", "crumb 7", 3, false, 0, "crumb 7")]
    [InlineData("""[{"type":"Resource","parameters":{"resourceType":"Points","resourceAmount":"1"}}]""", "Points 1e20", 5, true, int.MaxValue, "Points 99999999999999999995")]
    [InlineData("""[{"type":"Resource","parameters":{"resourceType":"Points","resourceAmount":"ten"}}]""", "Points 99", 1, false, 0, "Points 99")]
    [InlineData("""[{"type":"Resource","parameters":{"resourceType":"Points","resourceAmount":"-5"}}]""", "Points 99", 1, false, 0, "Points 99")]
    [InlineData("""[{"type":"Item","parameters":{"count":1}}]""", "crumb 9", 1, false, 0, "crumb 9")]
    [InlineData("""[{"type":"Item","parameters":{"name":"crumb"}}]""", "crumb 9", 1, true, 0, "crumb 9")]
    [InlineData("""[{"type":"Item","parameters":{"name":"crumb","count":"lots"}}]""", "crumb 9", 1, false, 0, "crumb 9")]
    [InlineData("""[{"type":"Item","parameters":{"name":"crumb","count":[3]}}]""", "crumb 9", 1, false, 0, "crumb 9")]
    [InlineData("""[{"type":"Item","parameters":{"name":"crumb","count":"2.5"}}]""", "crumb 9", 1, true, 4, "crumb 7")]
    [InlineData(
        """[{"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":5}},{"type":"Resource","parameters":{"resourceType":"Tulips","resourceAmount":5}}]""",
        "Premium 9", 1, false, 0, "Premium 9")]
    [InlineData("""[{"type":"Item","parameters":{"name":"AllEventBadge","count":1}}]""", "fair 9", 1, false, 0, "fair 9")]
    [InlineData("""[{"type":"None"}]""", "crumb 9", 1, true, 0, "crumb 9")]
    public void A_price_is_paid_whole_or_not_at_all(string costs, string held, int units, bool covered, int most, string left)
    {
        // The store still has what the previous row left in it, so the holdings are set anew for
        // each row.
        store.Hold(held);
        // Left over from an event that nobody remembers.
        store.user.resources!["Tulips"] = 100;
        // The two answers can differ. A missing or empty price is covered, yet its most is 0, as
        // nothing limits it. Zero units are covered and -1 is not. A count of 2.5 is cut to 2, so
        // 9 crumbs allow 4 units. With 1e20 points at 1 each, the result stops at int.MaxValue.
        // Unreadable or negative amounts, unnamed items and the Tulips resource make a price
        // unpayable.
        Assert.Equal((covered, most), (CostHelper.CanCoverCosts(Read(costs), units), CostHelper.MaxPurchasableFromCosts(Read(costs))));
        // Deducting must come after the questions above, since it changes the holdings they read.
        // Its result must agree with CanCoverCosts.
        Assert.Equal(covered, CostHelper.DeductCosts(Read(costs), units));
        // For an uncovered price the expected holdings equal the starting ones. With 250 Premium
        // and one mug, two units of gold and mug take no gold either, so every part is checked
        // before the first is taken.
        Assert.Equal(left, store.Held(left));
    }

    /// <summary>For politicians the caller counts the cards; the item in the price is not looked at.</summary>
    [Theory]
    [InlineData("""{"type":"Item","parameters":{"name":"anybody","count":10}}""", 10, true)]
    [InlineData("""{"type":"Item","parameters":{"name":"anybody","count":10}}""", 9, false)]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":"100"}}""", 1, true)]
    [InlineData("""{"type":"None"}""", 1, false)]
    [InlineData("null", 1, false)]
    public void Politicians_are_raised_with_their_own_cards(string cost, int count, bool covered)
    {
        // A resource price is paid from these holdings, while an item price is compared with the
        // count passed in: 10 suffices for 10, and 9 does not. Unlike a null list, a null price
        // counts as not covered.
        store.Hold("Premium 100");
        Assert.Equal(covered, CostHelper.CanCoverPoliticianCost(JsonUtil.Deserialize<CostConfig>(cost), count));
    }

    [Theory]
    [InlineData("null", "", null)]
    [InlineData("""[{"type":"Resource","parameters":{"resourceType":"Event","resourceAmount":"1"}}]""", "1 raffle ticket", "3")]
    [InlineData("""[{"type":"Resource","parameters":{"resourceType":"Event","resourceAmount":"1500000"}}]""", "1.5M raffle tickets", "4.5M")]
    [InlineData("""[{"type":"Item","parameters":{"name":"CampaignButton","count":1234}}, null, {"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":2}}]""",
        "Campaign Button x1,234, 2 gold", "3,702")]
    public void Prices_read_well(string costs, string all, string? firstForThree)
    {
        // Parts are joined by commas and null entries are skipped. An amount of 1 takes the
        // singular, raffle ticket.
        Assert.Equal(all, CostHelper.LocalizeCosts(Read(costs)));
        // Only the amount is written, multiplied by the units: 1,234 times 3 gives 3,702. A null
        // list passes on a null price, which gives null rather than an empty text.
        Assert.Equal(firstForThree, CostHelper.LocalizeCostAmount(Read(costs)?[0], 3));
    }
}
