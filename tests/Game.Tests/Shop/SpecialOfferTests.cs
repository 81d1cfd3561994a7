using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The sections with cells of their own: what is special today, and politicians.</summary>
public sealed class SpecialOfferTests : IDisposable
{
    const string SHOP = """
        {
          "shopGroupGridItems": [{ "name": "FeaturedGroupPanel", "purchaseType": "FeaturedGroup" }, { "name": "PoliticianGroupPanel", "purchaseType": "PoliticianGroup" }],
          "featuredShopItems": [
            { "name": "gift", "type": "CooleableShopGridItem", "cooldownDuration": 7200, "purchaseType": "Free", "needsRefreshInShop": true,
              "rewards": [{ "type": "SurpriseBoxPull", "parameters": { "boxName": "parcel", "pullAmount": 1 } }] },
            { "name": "monday", "type": "WeeklyTimedShopGridItem", "activeOnDayOfTheWeek": "Monday", "duration": 86400, "purchaseType": "Resource",
              "resourceType": "Premium", "resourceCost": "10", "needsRefreshInShop": true, "rewards": [{ "type": "Item", "parameters": { "name": "spoon", "count": 1 } }] },
            { "name": "hats", "purchaseType": "IAP", "iapBundleName": "gold" },
            { "name": "boxed", "purchaseType": "IAP", "iapBundleName": "gold", "subGroupPointer": "Kitchen" },
            { "name": "later", "purchaseType": "IAP", "iapBundleName": "hats", "subGroupPointer": "Kitchen", "prereqs": [{ "type": "flag", "string": "late", "bool": true }] }
          ],
          "politicianGroupGridItems": [
            { "name": "always", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "20", "subGroupPointer": "Kitchen",
              "rewards": [{ "type": "Item", "parameters": { "name": "spoon", "count": 1 } }] },
            { "name": "rotating", "type": "ShopScalableGridItem", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "50",
              "rewards": [{ "type": "Item", "parameters": { "name": "spoon", "count": 1, "baseCost": "30" } }] },
            { "name": "daily", "type": "ShopTimedGridItem", "CountdownTimeForTimedItem": 3600, "purchaseType": "Resource", "resourceType": "Premium",
              "resourceCost": "10", "rewards": [{ "type": "Item", "parameters": { "name": "spoon", "count": 1 } }] }
          ]
        }
        """;

    readonly SmallShop m_shop = new(("shop", SHOP), ("shopscalableboxes", """{ "boxes": [{ "boxName": "rotating", "loopTime": 3600 }] }"""));

    public SpecialOfferTests()
    {
        m_shop.Hold(100, 100);
        m_shop.game.ShowPage("shop");
    }

    static FeaturedGroupPurchaseDialog Today => FeaturedGroupPurchaseDialog.instance;

    public void Dispose() => m_shop.Dispose();

    [Fact]
    public void Offers_of_a_day_go_with_it_and_bundles_when_they_are_bought()
    {
        Assert.Equal("gift monday hats boxed later", Shown(Today));
        IAPManager.instance.SetBundlePurchaseCounter(IAPManager.instance.GetBundleConfig("gold")!, 1);
        Today.Refresh();
        Assert.Equal(("gift monday boxed later", Price.owned), (Shown(Today), Cell(Today, "boxed").buttonBuy.price));
        Assert.False(Cell(Today, "later").buttonBuy.IsInteractable);

        m_shop.game.RunFrame(86400);
        m_shop.game.Wait(1.1);
        Assert.Equal("gift boxed later", Shown(Today));
        Assert.Empty(m_shop.game.Errors);
    }

    [Fact]
    public void The_gift_says_how_it_stands()
    {
        var gift = (FeaturedGroupGridItemCooleable)Cell(Today, "gift");
        Assert.Equal((FreeGift.States.ACTIVE, Price.free), (gift.gift.currentState, gift.buttonBuy.price));
        m_shop.users.SetTimer("ItemCooldownTime_gift", TimeManager.instance.serverTime + 100, GameMode.None);
        m_shop.game.Wait(1.1);
        Assert.Equal((FreeGift.States.COOLDOWN, true), (gift.gift.currentState, gift.buttonBuy.IsInteractable)); // One may look what could be in it.
        Assert.InRange(gift.panelTimer.seconds, 90, 100);
        m_shop.game.Wait(100);
        Assert.Equal(FreeGift.States.ACTIVE, gift.gift.currentState);
    }

    [Fact]
    public void A_tutorial_leads_to_the_gift()
    {
        Assert.False(Today.TryGetShopGridItem("nothing", out _));
        Assert.True(Today.TryGetShopGridItem("gift", out var gift));
        Assert.Equal([true, false], [gift.AddBuyButtonPointer(), gift.AddBuyButtonPointer()]);
        Today.DisableAllShopItems(["gift"]);
        Today.EnableCloseButton(false);
        ShopDialog.instance.GetShopGroupGridItemByName("FeaturedGroupPanel")!.buttonEnter.Click();
        m_shop.game.Wait(2);
        Assert.Equal((true, false), (gift.buttonBuy.IsInteractable, Cell(Today, "monday").buttonBuy.IsInteractable));

        Assert.Equal([true, false], [gift.RemoveBuyButtonPointer(), gift.RemoveBuyButtonPointer()]);
        Today.EnableAllShopItems(null);
        Today.EnableCloseButton(true);
        Assert.True(Cell(Today, "monday").buttonBuy.IsInteractable);
        ShopDialog.instance.CloseAllShopGroups();
        m_shop.game.Wait(0.1);
        Assert.True(Today == null);
    }

    [Fact]
    public void Politicians_have_a_price_in_one_coin_or_in_the_chosen_one()
    {
        ShopDialog.instance.GetShopGroupGridItemByName("PoliticianGroupPanel")!.buttonEnter.Click();
        m_shop.game.Wait(1.5);
        var section = ShopDialog.instance.Object.GetComponentInChildren<PoliticianGroupPurchaseDialog>()!;
        Assert.Equal("rotating daily always", string.Join(' ', section.cells.Keys));
        ShopDialog.instance.SetResource(ResourceType.CONTRACT);
        string Faces() => string.Join(", ", section.cells.Keys.Select(name => $"{Cell(section, name).buttonBuy.price.face} {Cell(section, name).buttonBuy.price.text}"));
        Assert.Equal("button-gold 30, button-gold 10, button-blue 20", Faces());

        foreach (var name in section.cells.Keys)
        {
            Cell(section, name).buttonBuy.Click();
            Assert.True(m_shop.Answer(true));
        }
        Assert.Equal("60 80 0 0 0 3", m_shop.Purse);
        Assert.Equal("button-gold 60, button-gold 10, button-blue 20", Faces());
        Assert.False(Cell(section, "daily").buttonBuy.IsInteractable);
        Assert.Empty(m_shop.game.Errors);
    }

    static ShopOfferGridItem Cell(ShopSection section, string name) => (ShopOfferGridItem)section.cells[name];

    static string Shown(ShopSection section) => string.Join(' ', section.cells.Values.Where(cell => cell.Object.ActiveSelf).Select(cell => cell.config.name));
}
