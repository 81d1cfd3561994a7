/*
 * Sends the steps of a purchase to the table "purchases", told apart by the value of result:
 * START, SUCCESS or FAIL. The first two go through TrackPurchase, which describes the bundle; a
 * failure goes straight to TrackEvent with its reason.
 */
using System.Globalization;

namespace Quillfen;

public static partial class AnalyticsHelper
{
    public static void TrackStartPurchase(IAPBundleConfig bundleConfig, string context, int quantity) => TrackPurchase("START", bundleConfig, context);

    public static void TrackSuccessfulPurchase(IAPBundleConfig bundleConfig, IAPPurchase purchase) => TrackPurchase("SUCCESS", bundleConfig, purchase.context);

    public static void TrackFailedPurchase(string reason) => TrackEvent("purchases", new() { ["result"] = "FAIL", ["fail_reason"] = reason });

    /// <summary>
    /// A bundle without analyticsType gives an empty text. The discount is written in the invariant
    /// culture, so its decimal sign doesn't change with the player's language.
    /// </summary>
    static void TrackPurchase(string result, IAPBundleConfig bundle, string context) => TrackEvent("purchases", new()
    {
        ["result"] = result,
        ["product_id"] = bundle.productId,
        ["type"] = bundle.analyticsType ?? "",
        ["discount_percent"] = bundle.discount.ToString(CultureInfo.InvariantCulture),
        ["context_of_offer"] = context,
    });

    /// <summary>Tells whoever brought the player here of a milestone.</summary>
    public static void TrackCPEEvent(string eventName)
    {
    }
}
