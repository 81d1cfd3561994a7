namespace Quillfen;

/// <summary>Explains the speed boost to those who have nobody to run it, and offers somebody.</summary>
public sealed class InvestmentSpeedBoostTutorial : BaseTutorial
{
    public override Steps Initialize()
    {
        initialized = true;
        Narrate(ShowBuyDialog,
        [
            (ZararOdaState.Aggressive_Idle, texts.GetText("ftue_investment_speed_boost_1")),
            (ZararOdaState.Neutral_Idle, texts.GetText("ftue_investment_speed_boost_2")),
        ]);
        yield break;
    }

    void ShowBuyDialog() => StartStep(InternalShowBuyDialog());

    Steps InternalShowBuyDialog()
    {
        yield return Wait.Frame;
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetText("ftue_investment_speed_boost_3"),
            acceptButtonText = texts.GetText("Buy"),
            acceptButtonCallback = Buy,
            cancelButtonText = texts.GetText("Close"),
            cancelButtonCallback = Finish,
            closeButtonCallback = Finish,
            forceClose = true,
        }, ZararOdaState.CTA_Idle);
    }

    void Finish() => OnFinished(true);

    void Buy()
    {
        if (DialogGrid.instance != null)
            DialogGrid.instance.ShowDialog<ShopDialog>(true, null);
        if (InvestmentSpeedBoostManager.instance.config?.tutorialShopItem is { Length: > 0 } name && ShopManager.instance.GetShopItemConfigByName(name) is { } item)
            ShopManager.instance.PurchaseShopItem(item, nameof(InvestmentSpeedBoostTutorial), OnPurchaseComplete);
        Finish();
    }

    /// <summary>It may come long after the tutorial is gone.</summary>
    static void OnPurchaseComplete(ShopItemConfig item, bool success)
    {
        if (success)
            ShopManager.instance.SendShopItemPurchasedPlayerEvent(item);
    }
}
