using Xunit;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Quillfen.Tests;

/// <summary>What an item costs, and when it can be had.</summary>
public sealed class ShopItemTests : IDisposable
{
    const int HOUR = 3600;
    const int DAY = 24 * HOUR;

    readonly SmallShop m_shop = new();

    public void Dispose() => m_shop.Dispose();

    [Theory]
    [InlineData("crumb", 0, "10")]
    [InlineData("sample", 0, "0")]
    [InlineData("cheaper", 0, "100")]
    [InlineData("cheaper", 3, "72")] // 90, 81 and 72.9
    [InlineData("cheaper", 500, "1")] // Never for nothing.
    [InlineData("dearer", 2, "108160000000000000000")] // Whole percent: 4 in place of 5.
    [InlineData("onSale", 0, "80")]
    [InlineData("onSale sale", 0, "60")]
    [InlineData("crumb spell", 0, "0")]
    [InlineData("rotating", 2, "50")]
    [InlineData("rotating cell", 0, "30")]
    [InlineData("rotating cell second", 2, "120")]
    public void The_price_follows_what_was_bought_and_what_is_on(string words, int bought, string price)
    {
        var item = m_shop[words.Split(' ')[0]];
        m_shop.users.SetCounter(item.name + "_purchased", bought, GameMode.None);
        m_shop.users.SetFlag("sale", words.Contains("sale"), GameMode.None);
        item.SetFreeViaSpell(words.Contains("spell"));
        if (words.Contains("second"))
            item.SetSelectedScalableRewardPlayfabKey(1);
        for (var i = 0; i < bought && item.type == ShopGridItemType.ShopScalableGridItem; i++)
            item.IncreaseBoughtAmount();
        if (words.Contains("cell"))
            item.GetCurrentResourceCost(new PoliticianGroupGridItemScalable());
        Assert.Equal(price, item.GetCurrentResourceCost().ToString());
        Assert.Equal(words.Contains("sale") ? "-25%" : "", item.LocalizeSale());
    }

    /// <summary>Seconds from now until what was bought before ends.</summary>
    [Theory]
    [InlineData(-500, 60)]
    [InlineData(100, 160)]
    public void Stacked_time_is_added_to_what_is_left(int left, int after)
    {
        var item = new ShopItemConfig
        {
            name = "FrontPage", type = ShopGridItemType.ShopStackeableAndTimedGridItem,
            rewards = [new() { type = RewardType.Spell, parameters = new() { ["name"] = "party", ["count"] = 1L } }],
        };
        m_shop.users.SetTimer("timed_and_stackeable_shop_item_FrontPage", TimeManager.instance.serverTime + left, GameMode.None);
        item.NotePurchase();
        Assert.Equal(after, item.GetCountdown(), 2.0);
    }

    [Fact]
    public void Offers_with_a_date_or_a_weekday_come_and_go()
    {
        var (monday, fair) = (m_shop["monday"], m_shop["fair"]);
        (bool, bool) Offered() => (monday.IsInSeason(), fair.IsInSeason());
        Assert.Equal((true, false), Offered());
        Assert.Equal(50000 - (12 * HOUR), monday.GetCountdown(), 5.0);

        m_shop.game.RunFrame(2 * HOUR); // Its hours are over.
        Assert.Equal((false, false), Offered());
        m_shop.game.RunFrame(DAY);
        Assert.Equal((false, true), Offered());
        Assert.Equal(10 * HOUR, fair.GetCountdown(), 5.0);
        m_shop.game.RunFrame(DAY);
        Assert.Equal((false, false), Offered());
        m_shop.game.RunFrame((5 * DAY) - (2 * HOUR));
        Assert.Equal((true, false), Offered());
    }

    /// <summary>What was had in one year, as old saves know it too, doesn't count in the next, also for who never closes the game.</summary>
    [Fact]
    public void A_yearly_offer_comes_again_and_counts_anew()
    {
        var (game, ball) = (m_shop.game, m_shop["fair"]);
        Parameters Dated(string type, string date) => new() { ["type"] = type, ["date"] = date, ["yearly"] = true };
        (ball.prereqs, ball.yearlyLimit) = ([Dated("start", "2026-12-28"), Dated("end", "2027-01-04")], 2);
        m_shop.users.SetCounter("fair_2028_purchased", 1, GameMode.None);
        m_shop.Hold(gold: 1000);
        var sold = new List<string>();
        for (game.Now = new DateTime(2027, 6, 1, 12, 0, 0); game.Now.Year < 2037; game.Now = game.Now.AddDays(1))
        {
            game.RunFrame(0);
            Assert.Equal(SmallShop.shop.IsShopItemActive(ball), ball.IsInSeason() && ball.GetItemCurrentBoughtAmount() < 2);
            if (SmallShop.shop.IsShopItemActive(ball) && SmallShop.shop.PurchaseNoConfirmation(ball, ""))
                sold.Add($"{game.Now:yyyy-MM-dd} {Math.Round(ball.GetCountdown() / (double)DAY, 1)}");
        }
        Assert.Equal(["2027-12-28 6.5", "2028-12-28 6.5", "2028-12-29 5.5", "2029-12-28 6.5"], sold.Take(4));
        Assert.Equal(["2035-12-29 5.5", "2036-12-28 6.5", "2036-12-29 5.5"], sold.TakeLast(3));
        Assert.Equal(19, sold.Count);
    }

    [Fact]
    public void A_sale_may_begin_before_the_offer_does()
    {
        var fair = m_shop["fair"];
        fair.saleOverride = m_shop["onSale"].saleOverride;
        foreach (var isOn in new[] { false, true })
        {
            m_shop.game.SetFlag("sale", isOn);
            Assert.Equal((isOn, isOn), (SmallShop.shop.IsShopItemActive(fair), fair.IsInSeason()));
        }
        fair.prereqs!.Add(new() { ["type"] = "disabled" });
        Assert.False(SmallShop.shop.IsShopItemActive(fair)); // Only the dates give way.
    }

    [Fact]
    public void A_weekly_offer_that_was_bought_is_there_again_a_week_later()
    {
        m_shop.Hold(gold: 100);
        Assert.True(SmallShop.shop.PurchaseNoConfirmation(m_shop["monday"], ""));
        Assert.False(m_shop["monday"].IsInSeason());
        m_shop.Restart();
        Assert.False(m_shop["monday"].IsInSeason());
        m_shop.game.RunFrame(7 * DAY); // Also for who never closes the game.
        m_shop.game.Wait(1);
        Assert.True(m_shop["monday"].IsInSeason());

        Assert.True(SmallShop.shop.PurchaseNoConfirmation(m_shop["monday"], ""));
        m_shop.game.Quit().Wait(7 * DAY).Start();
        Assert.True(m_shop["monday"].IsInSeason());
    }

    /// <summary>How long ago it was bought when the game starts.</summary>
    [Theory]
    [InlineData(DAY - 60, false)]
    [InlineData(DAY + 1, true)]
    public void A_weekly_offer_rests_for_a_day(int ago, bool isBack)
    {
        m_shop.users.SetCounter("monday_purchased", 1, GameMode.Default);
        m_shop.users.SetTimer("OnPurchase_monday", TimeManager.instance.serverTime - ago, GameMode.Default);
        m_shop.game.Save();
        m_shop.Restart();
        m_shop.game.Wait(100); // Only a new day changes that.
        Assert.Equal(isBack, m_shop["monday"].IsInSeason());
    }

    [Fact]
    public void All_rewards_of_a_rotation_have_their_turn_before_one_comes_again()
    {
        var rotation = new ScalableRotationModel { open = [0, 1, 2], close = [] };
        rotation.MarkCurrentRewardIndexAsUsed(1);
        rotation.MarkCurrentRewardIndexAsUsed(1);
        Assert.Equal((false, "0", "1 2"), (rotation.IsEmpty(), string.Join(' ', rotation.open!), string.Join(' ', rotation.close!)));
        rotation.MarkCurrentRewardIndexAsUsed(5);
        rotation.MarkCurrentRewardIndexAsUsed(0);
        Assert.True(rotation.IsEmpty());
        rotation.Reset();
        Assert.Equal(("1 2 0", ""), (string.Join(' ', rotation.open!), string.Join(' ', rotation.close!)));
    }

    [Fact]
    public void A_rotating_offer_changes_with_the_hours_and_closes_each_round_with_the_best()
    {
        var (item, box) = (m_shop["rotating"], new ScalableBoxConfig { boxName = "rotating", loopTime = HOUR });
        item.rewards = [.. "0123".Select(name => new RewardConfig { type = RewardType.Item, parameters = new() { ["name"] = name.ToString() } })];
        string Shown() => item.rewards[item.GetSelectedScalableRewardPlayfabValue()].parameters!["name"]!.ToString()!;
        Assert.False(item.TryRotate(box)); // The first one has its moment.
        var rounds = new List<string>();
        for (var round = 0; round < 3; round++)
        {
            rounds.Add("");
            for (var turn = 0; turn < 4; turn++)
            {
                m_shop.game.RunFrame(turn + round == 0 ? 1 : HOUR);
                item.IncreaseBoughtAmount();
                Assert.True(item.TryRotate(box));
                Assert.Equal((0, false), (item.GetItemCurrentBoughtAmount(), item.TryRotate(box)));
                rounds[^1] += Shown();
            }
        }
        Assert.All(rounds, round => Assert.Equal(("0123", '3'), (string.Concat(round.Order()), round[^1])));

        // Somebody is being asked whether to buy it.
        m_shop.Hold(100);
        m_shop.game.RunFrame(HOUR);
        SmallShop.shop.PurchaseShopItem(item, "test", null);
        Assert.False(item.TryRotate(box));
        m_shop.Answer(false);
        Assert.True(item.TryRotate(box));

        item.rewards.RemoveAt(3); // The content has changed since.
        for (var turn = 0; turn < 3; turn++)
        {
            m_shop.game.RunFrame(HOUR);
            Assert.True(item.TryRotate(box));
            Assert.InRange(item.GetSelectedScalableRewardPlayfabValue(), 0, 2);
        }
    }

    /// <summary>How long ago the last turn ended, and how long the next one lasts.</summary>
    [Theory]
    [InlineData(600, 3000)]
    [InlineData(4000, 400)]
    [InlineData(30 * DAY, 0)]
    public void The_rhythm_of_a_rotating_offer_stays_the_same(int late, int left)
    {
        m_shop.users.SetTimer("scalable_shopItem_rotating_expire_time", TimeManager.instance.serverTime - late, GameMode.None);
        Assert.True(m_shop["rotating"].TryRotate(new() { loopTime = HOUR }));
        Assert.Equal(left, m_shop["rotating"].GetCountdown());
    }
}
