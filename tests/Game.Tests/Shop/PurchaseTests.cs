using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Paying with what the player has, and gifts.</summary>
public sealed class PurchaseTests : IDisposable
{
    readonly SmallShop m_shop = new();
    readonly List<string> m_heard = [];

    public PurchaseTests() => ShopManager.PurchaseEvents.OnAttemptEnded.Add(Note);

    public void Dispose()
    {
        ShopManager.PurchaseEvents.OnAttemptEnded.Remove(Note);
        m_shop.Dispose();
    }

    /// <summary>Item, gold, the player's answer ("" where nothing is asked), the purse afterwards, and what the caller and everybody else hear.</summary>
    [Theory]
    [InlineData("crumb", 25, "yes", "15 0 3 0 0 0", "crumb done, crumb True")]
    [InlineData("crumb", 25, "no", "25 0 0 0 0 0", "crumb False")]
    [InlineData("crumb", 9, "yes", "9 0 0 0 0 0", "crumb False")]
    [InlineData("sample", 0, "", "0 0 1 0 0 0", "sample done, sample True")]
    [InlineData("nothing", 25, "yes", "25 0 0 0 0 0", "nothing False")]
    [InlineData("rotating", 60, "yes", "10 0 0 0 1 0", "rotating done, rotating True")]
    public void What_is_bought_is_paid_given_and_told_once(string item, int gold, string answer, string purse, string heard)
    {
        m_shop.Hold(gold);
        Buy(m_shop[item]);
        Assert.Equal(answer != "", m_shop.Answer(answer == "yes"));
        Assert.Equal((purse, heard), (m_shop.Purse, string.Join(", ", m_heard)));
        Assert.Equal(heard.Contains("done") ? 1 : 0, m_shop.users.GetCounter(item + "_purchased", GameMode.None));
        Assert.Empty(m_shop.game.Errors);

        m_shop.Restart();
        if (heard.Contains("done"))
            Assert.Equal(purse, m_shop.Purse);
    }

    /// <summary>The poster in the shop is called like none of the things that it sells.</summary>
    [Theory]
    [InlineData("BackRoom", "$", "15 campaign buttons", "All lobbies twice as fast", "1 friend, epic or better")]
    [InlineData("PoliticianDeal", "3 friends", "1 friend, rare", "1 friend, epic")]
    public void The_question_says_what_is_sold_by_an_offer_that_changes(string offer, params string[] goods)
    {
        using var game = new HeadlessGame().Start();
        game.Set("investment_default_1", 25);
        game.Give("Premium", 100);
        var item = ShopManager.instance.GetShopItemConfigByName(offer)!;
        Assert.Equal(item.rewards!.Count, goods.Length);
        foreach (var (place, words) in goods.Index())
        {
            item.SetSelectedScalableRewardPlayfabKey(place);
            Buy(item);
            game.Wait(0.1);
            Assert.Contains(words, game.Dialog<FancyConfirmDialog>().messageText.Value);
            game.CloseDialogs();
        }
    }

    [Fact]
    public void What_changes_while_the_question_is_open_counts()
    {
        m_shop.Hold(100, 100);
        var item = m_shop["cheaper"];
        Buy(item);
        item.resourceType = ResourceType.CONTRACT; // The wallet was switched: gold was agreed on.
        m_shop.users.SetCounter("cheaper_purchased", 1, GameMode.None);
        m_shop.Answer(true);
        Assert.Equal("10 100 1 0 0 0", m_shop.Purse);

        item.resourceType = ResourceType.PREMIUM;
        Buy(m_shop["crumb"]);
        m_shop.Hold(5);
        m_shop.Answer(true);
        Assert.Equal("5 0 1 0 0 0", m_shop.Purse);
    }

    [Fact]
    public void A_sale_that_ends_while_the_question_is_open_leads_to_another_question()
    {
        m_shop.Hold(200);
        for (var sales = 0; sales < 2; sales++)
        {
            m_shop.users.SetFlag("sale", true, GameMode.None);
            Buy(m_shop["onSale"]);
            m_shop.users.SetFlag("sale", false, GameMode.None);
            Assert.True(m_shop.Answer(true));
            Assert.Equal("200 0 0 0 0 0", m_shop.Purse);
            Assert.True(m_shop.Answer(sales == 1)); // 80 in place of 60?
        }
        Assert.Equal("120 0 1 0 0 0", m_shop.Purse);
    }

    [Fact]
    public void Nobody_pays_for_what_there_is_no_room_for_or_what_rests()
    {
        m_shop.Hold(500);
        for (var i = 0; i < 3; i++)
        {
            Buy(m_shop["mug"]);
            Assert.Equal(i < 2, m_shop.Answer(true));
        }
        Assert.Equal("460 0 0 2 0 0", m_shop.Purse);

        Buy(m_shop["hourly"]);
        m_shop.Answer(true);
        Buy(m_shop["hourly"]);
        Assert.False(m_shop.Answer(true));
        m_shop.game.RunFrame(3600);
        Buy(m_shop["hourly"]);
        m_shop.Answer(true);
        Assert.Equal("440 0 0 2 0 2", m_shop.Purse);
    }

    [Fact]
    public void A_gift_is_there_once_in_its_time_also_for_who_kills_the_game()
    {
        m_shop.users.SetFlag("FreeDailyTutorial_FirstPull", true, GameMode.None);
        var gift = m_shop["gift"];
        Buy(gift); // There is nothing in the box, so the player may come again.
        Assert.False(gift.IsResting());

        SurpriseContent.Fill("parcel", """{"type":"Item","parameters":{"name":"spoon","count":1}}""");
        Buy(gift);
        Buy(gift);
        m_shop.game.Wait(0.5);
        Assert.Equal("0 0 0 0 0 1", m_shop.Purse);
        Assert.Equal(7200, gift.GetCountdown(), 2.0);
        m_shop.Restart();
        Assert.Equal("0 0 0 0 0 1", m_shop.Purse);
        Assert.True(m_shop["gift"].IsResting());
    }

    [Fact]
    public void A_box_that_contains_itself_comes_to_an_end()
    {
        m_shop.users.SetFlag("FreeDailyTutorial_FirstPull", true, GameMode.None);
        SurpriseContent.Fill("parcel", """{"type":"SurpriseBoxPull","parameters":{"boxName":"parcel","pullAmount":1}}""");
        Buy(m_shop["gift"]);
        for (var boxes = 0; boxes < 20; boxes++)
        {
            m_shop.game.CloseDialogs();
            m_shop.game.Wait(1);
        }
        Assert.Empty(m_shop.game.Dialogs);
        Assert.Contains("contains itself", Assert.Single(m_shop.game.Errors));
    }

    [Fact]
    public void Nobody_is_paid_for_buying()
    {
        m_shop.Hold(100);
        m_shop["crumb"].resourceCost = -60;
        Buy(m_shop["crumb"]);
        Assert.False(m_shop.Answer(true) || SmallShop.shop.PurchaseNoConfirmation(m_shop["crumb"], "test"));
        Assert.Equal("100 0 0 0 0 0", m_shop.Purse);
    }

    [Fact]
    public void A_spell_that_cant_be_cast_so_often_costs_nothing()
    {
        m_shop.Hold(5000);
        SmallShop.shop.PurchaseSpellGroupItem(m_shop["crumb"], SpellManager.instance.GetSpellConfig("party"), 99, "test");
        Assert.True(m_shop.Answer(true));
        Assert.Equal(("5000 0 0 0 0 0", "crumb False"), (m_shop.Purse, string.Join(", ", m_heard)));
    }

    [Fact]
    public void A_sale_of_an_event_hears_of_every_end()
    {
        UserEventSaleItemConfig[] saleItems = [new() { name = "a", purchaseType = "IAP", iapBundleReference = "lost" }, new() { name = "b", purchaseType = "Barter" }];
        foreach (var saleItem in saleItems)
            Assert.True(SmallShop.shop.TryPurchase_UserEventDailySaleItem(saleItem, (success, item) => m_heard.Add($"{item!.name} {success}")));
        Assert.False(SmallShop.shop.TryPurchase_UserEventDailySaleItem(null, null));
        Assert.Equal(["a False", "b False"], m_heard);
    }

    [Fact]
    public void Headers_arent_for_sale_and_sellers_open()
    {
        using var log = new LogCapture();
        Buy(SmallShop.shop.GetShopItemConfigByName("PermanentGroupPanel")!);
        Assert.Equal(["Warning: Unhandled type PermanentGroup"], log.Lines);
        Assert.Empty(m_heard);
    }

    void Buy(ShopItemConfig item) => SmallShop.shop.PurchaseShopItem(item, "test", (bought, success) => m_heard.Add($"{bought.name} {(success ? "done" : "failed")}"));

    void Note(ShopItemConfig item, bool success) => m_heard.Add($"{item.name} {success}");
}
