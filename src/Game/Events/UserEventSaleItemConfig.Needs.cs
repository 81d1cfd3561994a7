namespace Quillfen;

public sealed partial class UserEventSaleItemConfig
{
    /// <summary>"IAP" or "Resource".</summary>
    public string? purchaseType;
    public string? iapBundleReference;
    public string? resourceType;
    public BigInteger? resourceCost;
    public List<RewardConfig>? rewards;

    public string GetFormattedCost() => purchaseType == "IAP" ? IAPManager.instance.GetFormattedProductPrice(iapBundleReference ?? "") : $"{resourceCost}";

    public bool TryGetResourceCost(out BigInteger cost)
    {
        cost = resourceCost ?? 0;
        return resourceCost != null;
    }
}
