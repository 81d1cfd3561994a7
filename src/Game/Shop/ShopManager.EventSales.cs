namespace Quillfen;

/// <summary>Buys what the sales of live events offer. The sale marks it as bought when it hears of it.</summary>
public sealed partial class ShopManager
{
    /// <summary>Answers whether a purchase has begun. The completion is called once, whatever comes of it.</summary>
    public bool TryPurchase_UserEventDailySaleItem(UserEventSaleItemConfig? saleItem, Action<bool, UserEventSaleItemConfig?>? completion)
    {
        if (saleItem == null)
        {
            Log.Warning("Unable to purchase daily sale item. Null item parameter");
            return false;
        }
        switch (saleItem.purchaseType)
        {
            case "IAP":
                PurchaseSaleItemWithRealMoney(saleItem, completion);
                return true;
            case "Resource":
                PurchaseSaleItemWithResource(saleItem, completion);
                return true;
            default:
                Log.Warning("Invalid purchase type");
                completion?.Invoke(false, saleItem);
                return true;
        }
    }

    /// <summary>Pays without a question, and answers whether it was bought.</summary>
    public bool PurchaseUserEventSaleItem(UserEventSaleItemConfig? saleItem)
    {
        if (saleItem == null)
        {
            Log.Warning("Unable to confirm resource purchase. Null sale item");
            return false;
        }
        if (saleItem.rewards is not { Count: > 0 } rewards)
        {
            Log.Warning($"Unable to confirm resource purchase. Null rewards on item '{saleItem.name}'");
            return false;
        }
        if (!saleItem.TryGetResourceCost(out var cost))
        {
            Log.Warning("Unable to confirm resource purchase. Fail trying to get resource cost");
            return false;
        }
        var report = new EconomyAnalyticsEvent { type = "UserEventSale", summary = RewardHelper.SummarizeRewards(rewards), context = "UserEventSaleDialog" };
        var resource = saleItem.resourceType ?? "";
        if (ResourceManager.instance.HasResourceAmount(resource, cost))
            return Pay(resource, cost, report, () => GiveRewards(rewards, "UserEventDailySale"));
        Log.Warning("Not enough resources");
        return false;
    }

    static void PurchaseSaleItemWithRealMoney(UserEventSaleItemConfig saleItem, Action<bool, UserEventSaleItemConfig?>? completion)
    {
        // A sale that waits for its purchase is stuck until it hears of it.
        if (!IAPManager.instance.Purchase(saleItem.iapBundleReference ?? "", "UserEventDailySale", purchase => completion?.Invoke(purchase.success, saleItem)))
            completion?.Invoke(false, saleItem);
    }

    void PurchaseSaleItemWithResource(UserEventSaleItemConfig saleItem, Action<bool, UserEventSaleItemConfig?>? completion)
    {
        var resource = saleItem.resourceType ?? "";
        if (!saleItem.TryGetResourceCost(out var cost))
        {
            Log.Warning("Unable to purchase with resource. Invalid resource cost");
            completion?.Invoke(false, saleItem);
            return;
        }
        if (!ResourceManager.instance.HasResourceAmount(resource, cost))
        {
            Log.Warning("Not enough resources");
            DisplayNotEnoughResources(resource);
            completion?.Invoke(false, saleItem);
            return;
        }
        var question = LocalizationManager.instance.GetPrefixedText("PurchaseUserEventSaleItem", LocalizationPrefix.CONFIRM_MESSAGE, new()
        {
            ["saleItemName"] = LocalizationManager.instance.GetText("UserEventSaleItemName_" + saleItem.name),
            ["resourceType"] = LocalizationManager.instance.GetResourceName(resource, cost > 1),
            ["resourceCost"] = Digits(cost),
        });
        // That the offer is taken reaches the disk together with the payment.
        Confirm(question, resource, saleItem.GetFormattedCost(),
            () => SessionManager.instance.SaveAfter(() => completion?.Invoke(PurchaseUserEventSaleItem(saleItem), saleItem), null),
            () => completion?.Invoke(false, saleItem));
    }
}
