using Xunit;

namespace Quillfen.Tests;

/// <summary>The shop as it is sold.</summary>
public sealed class CatalogueTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Whatever_the_shop_sells_can_be_had_and_does_something()
    {
        var shop = ShopManager.instance;
        var names = new HashSet<string>();
        foreach (var lobby in InvestmentManager.instance.investmentConfigsByName.Keys)
            UserManager.instance.GetUser(GameMode.None)!.investments![lobby] = new() { amount = 1 };
        Assert.True(shop.TryGetShopItemConfigs(out var items));
        foreach (var item in items)
        {
            Assert.True(names.Add(item.name), item.name + " is there twice");
            if (item.purchaseType != ShopItemPurchaseType.Resource || !IsSupplied(item))
                continue;
            ResourceManager.instance.ModifyResource(item.resourceType!, item.resourceCost);
            m_game.RunFrame(0.01);
            var before = Goods();
            Assert.True(shop.PurchaseNoConfirmation(item, "test"), item.name);
            Assert.True(ResourceManager.instance.GetResourceAmount(item.resourceType!).IsZero, item.name + " wasn't paid");
            Assert.True(before != Goods(), item.name + " brought nothing");
        }
        Assert.Empty(m_game.Errors);
    }

    /// <summary>Spells and politicians have no content yet.</summary>
    static bool IsSupplied(ShopItemConfig item) => item.rewards!.TrueForAll(reward => reward.type switch
    {
        RewardType.Spell => SpellManager.instance.spellConfigsByName.Count > 0,
        RewardType.PoliticianGachaBoxPull => GachaBoxManager.instance.GetGachaBoxConfig((string)reward.parameters!["name"]!) != null,
        _ => true,
    });

    static string Goods()
    {
        var user = UserManager.instance.GetUser(GameMode.None)!;
        return JsonUtil.Serialize(new object?[] { user.items, user.resources, user.spells, user.gachaBoxes, user.endorsements, user.pendingPull });
    }
}
