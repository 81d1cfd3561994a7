namespace Quillfen;

/// <summary>What the buttons of the shop say, by the way in which an item is bought.</summary>
static class ShopPrices
{
    public static Price Of(ShopItemConfig item, string resource, BigInteger cost) => item.purchaseType switch
    {
        ShopItemPurchaseType.IAP => Price.OfStore(IAPManager.instance.GetStoreFormattedProductPrice(item.iapBundleName)),
        ShopItemPurchaseType.Resource when !cost.IsZero => Price.Of(resource, cost),
        ShopItemPurchaseType.Resource => Price.free,
        _ => Price.free with { text = "$Enter" },
    };
}
