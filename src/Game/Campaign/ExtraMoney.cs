namespace Quillfen;

/// <summary>More of the money that has just come in, for gold. The narrator offers it after an election and after a long absence.</summary>
static class ExtraMoney
{
    public static BigInteger PriceOf(CostConfig? cost) => cost?.parameters.Amount("resourceAmount") ?? 0;

    /// <summary>Asks once more, takes the gold, gives the money, and says so.</summary>
    /// <param name="doneKey">The text for it.</param>
    /// <param name="context">What analytics call the occasion.</param>
    public static void Sell(BigInteger points, CostConfig? cost, string doneKey, string context, ZararOdaState pose, Action? onCancel)
    {
        var (texts, price) = (LocalizationManager.instance, PriceOf(cost));
        var words = new Dictionary<string, string> { ["points"] = BigIntegerUtil.Abbreviate(points) };
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetText("ConfirmMessage_SpendGoldInMultiplyPoints", words),
            acceptButtonBackgroundSprite = "button-gold",
            acceptButtonIconSprite = "white-gold",
            acceptButtonText = price.ToString(),
            acceptButtonCallback = () =>
            {
                if (TryBuy(points, price, context))
                    DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, texts.GetText(doneKey, words), null);
            },
            cancelButtonCallback = onCancel,
        }, pose);
    }

    static bool TryBuy(BigInteger points, BigInteger price, string context)
    {
        using var purchase = Transaction.TryBeginPurchase(nameof(ExtraMoney));
        // The gold may have gone elsewhere since the question was asked.
        if (purchase == null || !ResourceManager.instance.HasResourceAmount(ResourceType.PREMIUM, price))
            return false;
        // Made first, as it compares the amounts before and after.
        var payment = new EconomyAnalyticsEvent { type = "PayForIncreasedReward", summary = $"-{price} {ResourceType.PREMIUM}", context = context };
        purchase.Commit(() =>
        {
            ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, -price);
            ResourceManager.instance.ModifyResource(ResourceType.POINTS, points);
        });
        AnalyticsHelper.TrackEvent(payment);
        return true;
    }
}
