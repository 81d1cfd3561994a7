namespace Quillfen;

/// <summary>What is for sale. The shop is closed yet.</summary>
public sealed partial class ShopManager : ManagerSingleton<ShopManager>
{
    public Dictionary<string, ShopItemConfig> cachedShopItemConfigsByName { get; } = [];

    public ShopItemConfig? GetShopItemConfigByName(string shopItemName) => cachedShopItemConfigsByName.GetValueOrDefault(shopItemName);

    public int GetShopItemPurchasedAmount(ShopItemConfig shopItemConfig, GameMode mode) =>
        UserManager.instance.GetCounter(shopItemConfig.name + "_purchased", mode);
}
