using Xunit;

namespace Quillfen.Tests;

/// <summary>The shop as it is sold.</summary>
public sealed class CatalogueTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public CatalogueTests()
    {
        foreach (var lobby in InvestmentManager.instance.investmentConfigsByName.Keys)
            UserManager.instance.GetUser(GameMode.None)!.investments![lobby] = new() { amount = 1 };
        BankManager.instance.SetBankAccountAmount(BankAccountNames.BANKED_PREMIUM, 50);
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Whatever_has_a_price_can_be_had_and_does_something()
    {
        var shop = ShopManager.instance;
        Assert.True(shop.TryGetShopItemConfigs(out var items));
        Assert.Equal(items.Count, items.DistinctBy(item => item.name).Count());
        foreach (var item in items.Concat(shop.contractConfig!.items).Where(item => item.purchaseType == ShopItemPurchaseType.Resource))
        {
            ResourceManager.instance.ModifyResource(item.resourceType!, item.resourceCost);
            m_game.RunFrame(0.01);
            var held = ResourceManager.instance.GetResourceAmount(item.resourceType!);
            var before = Goods();
            Assert.True(shop.PurchaseNoConfirmation(item, "test"), item.name);
            Assert.True(ResourceManager.instance.GetResourceAmount(item.resourceType!) < held, item.name + " wasn't paid");
            Assert.True(before != Goods(), item.name + " brought nothing");
        }
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void Every_bundle_of_the_store_brings_something()
    {
        foreach (var bundle in IAPManager.instance.GetBundleConfigs()!)
        {
            m_game.CloseDialogs();
            var before = Goods();
            Assert.True(IAPManager.instance.Purchase(bundle.name, "test", null), bundle.name);
            m_game.Wait(0.2);
            StoreSheet.instance.OnBuyClick();
            m_game.WaitUntil(() => !IAPManager.instance.HasPendingPurchase());
            Assert.True(IAPManager.instance.HasPurchasedBundle(bundle) && before != Goods(), bundle.name + " brought nothing");
        }
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void Who_has_looked_at_everything_isnt_called_back()
    {
        m_game.CloseDialogs();
        m_game.Wait(12);
        Assert.True(HasDot());
        m_game.ShowPage("shop");
        ShopManager.instance.OpenHardCurrencyPanel();
        m_game.Wait(60); // Every poster has its turn.
        m_game.SetTimer("ItemCooldownTime_IAPBundle_FreeDailyGacha", 3600);
        m_game.ShowPage("lobbies");
        m_game.Wait(12);
        Assert.False(HasDot());
    }

    static bool HasDot() => ShopNotificationDot.instance.Object.Children.Any(dot => dot.IsActive);

    static string Goods()
    {
        var user = UserManager.instance.GetUser(GameMode.None)!;
        return JsonUtil.Serialize(new object?[] { user.items, user.resources, user.spells, user.gachaBoxes, user.endorsements, user.pendingPull });
    }
}
