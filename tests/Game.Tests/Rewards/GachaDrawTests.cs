using Xunit;

namespace Quillfen.Tests;

/// <summary>What comes out of boxes, how often, and what it costs. No screen is needed: all is given before anything is shown.</summary>
public sealed class GachaDrawTests : IDisposable
{
    readonly HeadlessGame m_game = new();

    static GachaBoxManager boxes => GachaBoxManager.instance;

    public void Dispose() => m_game.Dispose();

    /// <summary>What the box says of its odds is what a hundred thousand draws give.</summary>
    [Fact]
    public void The_odds_hold()
    {
        var box = Start("""{"name":"sack","type":"Unlimited","boxItems":[ITEMS]}""", "a Common 60", "b Rare 25", "c Epic 12", "d Legendary 3");
        var chances = box.boxItems.ConvertAll(item => boxes.GetPullChance(item, "sack"));
        Assert.Equal([0.6f, 0.25f, 0.12f, 0.03f], chances);
        for (var i = 0; i < 1000; i++)
            boxes.PullGachaBox(box, 100, false, false);
        foreach (var (item, chance) in box.boxItems.Zip(chances))
            Assert.Equal(chance, Held(item.name) / 100_000f, tolerance: 4 * MathF.Sqrt(chance * (1 - chance) / 100_000));
    }

    [Fact]
    public void What_was_promised_comes_when_it_was_promised()
    {
        var box = Start("""{"name":"sack","type":"Unlimited","forceNonCommonPull":3,"boxItems":[ITEMS]}""", "a Common 98", "b Rare 1", "c Rare 1");
        for (var i = 0; i < 2000; i++)
        {
            var (before, promised) = (Held("a"), boxes.GetPullsUntilPromise("sack") == 1);
            Assert.Equal(promised, boxes.GetPullChance(box.boxItems[0], "sack") == 0);
            boxes.PullGachaBox(box, 1, false, false);
            Assert.True(!promised || Held("a") == before);
            Assert.InRange(boxes.GetConsecutiveCommonPulls("sack"), 0, 3);
        }
    }

    /// <summary>Neither the list nor a sponsor's film may speak of somebody who isn't in there any more.</summary>
    [Fact]
    public void Nothing_is_promised_that_cannot_come()
    {
        var box = Start("""{"name":"sack","forceNonCommonPull":3,"boxItems":[ITEMS]}""", "a Common 9", "b Rare 1");
        Assert.Equal((true, 4), (boxes.HasBetterLeft(box), boxes.GetPullsUntilPromise("sack")));
        boxes.PullGachaBox(box, 1, false, nonCommonPull: true);
        Assert.Equal((false, 0), (boxes.HasBetterLeft(box), boxes.GetPullsUntilPromise("sack")));
    }

    /// <summary>A better one was paid for: what is in the box, what can come, and what never does.</summary>
    [Theory]
    [InlineData("c", "", "a Common 50", "c Rare 1")]
    [InlineData("c", "d", "a Common 50", "c Rare 1", "d Epic 9")]
    [InlineData("c d", "e", "c Rare 1", "a Common 50", "d Epic 1", "e Rare 99")]
    [InlineData("a", "", "a Common 50")]
    public void A_better_draw_takes_every_kind_but_the_last(string possible, string never, params string[] items)
    {
        var box = Start("""{"name":"sack","type":"Unlimited","boxItems":[ITEMS]}""", items);
        for (var i = 0; i < 100; i++)
            boxes.PullGachaBox(box, 1, false, nonCommonPull: true);
        Assert.All(possible.Split(' '), name => Assert.InRange(Held(name), 1, 100));
        Assert.Equal(0, never == "" ? 0 : Held(never));
        Assert.Equal(100, possible.Split(' ').Sum(Held));
    }

    /// <summary>Draws asked for one after the other, with gold for ten; then what came, what is left of the gold, and whether the box gave its last prize.</summary>
    [Theory]
    [InlineData("1", 1, 90, 0)]
    [InlineData("3", 3, 70, 1)]
    [InlineData("2 2", 3, 70, 1)]
    [InlineData("9 1 1", 3, 70, 1)]
    [InlineData("11", 0, 100, 0)]
    [InlineData("0 -1", 0, 100, 0)]
    public void A_box_is_paid_by_the_draw_and_empty_in_the_end(string pulls, int drawn, int gold, int last)
    {
        var box = Start("""
            {"name":"sack","costs":[{"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":"10"}}],
             "completionItem":{"name":"z","rarity":"Legendary","count":1,"rewards":[{"type":"Item","parameters":{"name":"z"}}]},"boxItems":[ITEMS]}
            """, "a Common 2", "b Rare 1");
        m_game.Set("Premium", 100);
        foreach (var amount in pulls.Split(' ').Select(int.Parse))
            boxes.PullGachaBox(box, amount, false, false);
        Assert.Equal((drawn, gold, last), (Held("a") + Held("b"), Held("Premium"), Held("z")));
        Assert.Equal((3 - drawn, last == 1), (boxes.GetPullsLeft("sack"), boxes.IsGachaBoxCompleted("sack")));
        Assert.Equal(drawn, UserManager.instance.GetSavedStatAllValue(ContractsManager.STAT_BOXES_OPENED, GameMode.Default));
        // An empty box owes nothing any more, and the next start finds it so.
        Assert.Equal(last == 0, boxes.ShouldRedDot(box));
    }

    [Fact]
    public void Rarities_fall_to_the_next_one_and_the_rest_is_paid_in_gold()
    {
        Start("""{"name":"sack","boxItems":[ITEMS]}""", "a Common 9", "b Rare 1", "c Epic 2");
        m_game.Set("Premium", 0);
        var reward = JsonUtil.Deserialize<RewardConfig>("""
            {"type":"ItemFromGachaBoxByRarity","parameters":{"string":"sack","Epic":4,"Common":9,"resourceType":"Premium","int":7}}
            """);
        Assert.True(RewardHelper.ApplyReward(reward, 1, 0, true, null));
        Assert.Equal((9, 1, 2, 7), (Held("a"), Held("b"), Held("c"), Held("Premium")));
    }

    /// <summary>A film that buys nothing, because the gold is gone, leaves the next one in its place.</summary>
    [Theory]
    [InlineData(9, 0, 9)]
    [InlineData(25, 1, 15)]
    public void A_film_counts_only_with_its_draw(int gold, int drawn, int left)
    {
        var box = Start("""{"name":"sack","costs":[{"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":"10"}}],"boxItems":[ITEMS]}""",
            "a Common 9", "b Rare 9");
        m_game.Set("Premium", gold);
        boxes.ProcessFreePullAdBonus(box);
        Assert.Equal((drawn, left, drawn == 1), (Held("b"), Held("Premium"), boxes.GetGachaBox("sack")!.lastFreePullAdViewedTimestamp > 0));
    }

    [Fact]
    public void Another_box_counts_along()
    {
        var box = Start("""{"name":"sack","targetBox":"shelf","boxItems":[ITEMS]},{"name":"shelf","boxItems":[{"name":"a","rarity":"Common","count":5,"rewards":[]}]}""",
            "a Common 3", "b Rare 1");
        boxes.PullGachaBox(box, 4, false, false);
        Assert.Equal((2, 3), (boxes.GetPullsLeft("shelf"), boxes.GetGachaBox("shelf")!.pulledItems!["a"]));
    }

    int Held(string item) => BigInteger.ToInt32(m_game.Amount(item));

    /// <summary>Starts with these boxes; ITEMS are the things in the first one: name, rarity, count.</summary>
    GachaBoxConfig Start(string boxConfigs, params string[] items)
    {
        var things = items.Select(item => item.Split(' ')).Select(item =>
            $$$"""{"name":"{{{item[0]}}}","rarity":"{{{item[1]}}}","count":{{{item[2]}}},"rewards":[{"type":"Item","parameters":{"name":"{{{item[0]}}}"}}]}""");
        m_game.Configs["gacha_boxes"] = $$$"""{"gachaBoxes":[{{{boxConfigs.Replace("ITEMS", string.Join(",", things))}}}]}""";
        m_game.Configs["items"] = """{"items":[{"name":"a"},{"name":"b"},{"name":"c"},{"name":"d"},{"name":"e"},{"name":"z"}]}""";
        m_game.StartOnly(typeof(ResourceManager), typeof(ItemManager), typeof(GachaBoxManager));
        Chance.Seed(7);
        return boxes.GetGachaBoxConfig(0)!;
    }
}
