namespace Quillfen;

/// <summary>What is for sale. The shop is closed yet.</summary>
public sealed class ShopManager : ManagerSingleton<ShopManager>
{
    public ShopItemConfig? GetShopItemConfigByName(string shopItemName) => null;

    public int GetShopItemPurchasedAmount(ShopItemConfig shopItemConfig, GameMode mode) =>
        UserManager.instance.GetCounter(shopItemConfig.name + "_purchased", mode);
}
