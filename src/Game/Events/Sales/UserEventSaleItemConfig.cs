/*
 * Describes what an item costs and gives, checks whether it can be had, and hands its purchase to
 * the shop. The purchase type decides whether the price comes from the store or from the resource
 * cost.
 */
namespace Quillfen;

/// <summary>One thing of a sale, for real money or for a resource.</summary>
public sealed class UserEventSaleItemConfig
{
    const string IAP = "IAP";

    public string? name;
    /// <summary>"IAP" or "Resource".</summary>
    public string? purchaseType;
    public string? iapBundleReference;
    public string? resourceType;
    public BigInteger? resourceCost;
    public List<RewardConfig>? rewards;
    public List<Parameters>? prereqs;

    public bool IsSaleItemEligible() => PrerequisiteHelper.CheckPrerequisites(prereqs);

    /// <summary>The store has it.</summary>
    public bool IsIapEligible()
    {
        if (string.IsNullOrEmpty(iapBundleReference))
            Log.Warning("Invalid iap bundle reference. Null or empty iap name");
        else if (IAPManager.instance.GetBundleConfig(iapBundleReference) is { } bundle)
            return IAPManager.instance.IsBundleActive(bundle);
        else
            Log.Warning("Unable to che iap prereqs. Null iap bundle");
        return false;
    }

    public bool IsIAP() => purchaseType == IAP;

    /// <summary>
    /// A resource item without a cost gives an empty text, and a type that is neither of the two
    /// gives "Error".
    /// </summary>
    public string GetFormattedCost() => purchaseType switch
    {
        IAP => IAPManager.instance.GetFormattedProductPrice(iapBundleReference ?? ""),
        "Resource" => $"{resourceCost}",
        _ => "Error",
    };

    /// <summary>
    /// A missing cost comes out as 0 together with false, so check the answer before using the
    /// number, or the item looks free.
    /// </summary>
    public bool TryGetResourceCost(out BigInteger cost)
    {
        cost = resourceCost ?? 0;
        if (resourceCost == null)
            Log.Warning("Unable to get resrouce cost. Null cost value");
        return resourceCost != null;
    }

    /// <summary>The callback hears once how it ended.</summary>
    public void Purchase(Action<bool, UserEventSaleItemConfig?> callback)
    {
        // When the shop doesn't take the purchase on, the callback is called here with false. The
        // sale relies on that call to leave its purchasing state, which ignores refreshes.
        if (ShopManager.instance.TryPurchase_UserEventDailySaleItem(this, callback))
            return;
        Log.Warning("FAIL PURCHASE");
        callback(false, this);
    }
}
