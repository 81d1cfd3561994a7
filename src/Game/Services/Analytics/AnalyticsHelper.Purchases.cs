namespace Quillfen;

/// <summary>Purchases and milestones. Somebody is paid by them, so they count for every player, and at once.</summary>
public static partial class AnalyticsHelper
{
    public static void TrackStartPurchase(IAPBundleConfig bundleConfig, string context, int quantity) =>
        MarravistaManager.instance.analytics?.StartPurchase(bundleConfig.productId, quantity, Describe(bundleConfig, context));

    public static void TrackSuccessfulPurchase(IAPBundleConfig bundleConfig, IAPPurchase purchase)
    {
        var fields = Describe(bundleConfig, purchase.context);
        foreach (var (resource, amount) in RewardHelper.GetAllResourceRewardAmounts(bundleConfig.rewards))
        {
            if (GetStatKeyForResourceType(resource) is { Length: > 0 } key)
                fields[key + "_change"] = amount.ToString();
        }
        MarravistaManager.instance.analytics?.FinishPurchase("SUCCESS", purchase.purchaseData, fields, purchase.receipt);
    }

    public static void TrackFailedPurchase(string reason) =>
        MarravistaManager.instance.analytics?.FinishPurchase("FAIL", null, new() { ["fail_reason"] = reason });

    /// <summary>Tells whoever brought the player here of a milestone, if it is one that somebody waits for.</summary>
    public static void TrackCPEEvent(string eventName)
    {
        if (MarravistaManager.instance.GetCPETokenForEvent(eventName) is not { Length: > 0 } token)
            return;
        Log.Warning($"SENDING TOKEN FOR {eventName}    : {token}");
        MarravistaManager.instance.SendToken(token);
    }

    static Parameters Describe(IAPBundleConfig bundle, string context) =>
        new() { ["type"] = bundle.analyticsType, ["discount_percent"] = bundle.discount, ["context_of_offer"] = context };
}
