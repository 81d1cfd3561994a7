namespace Quillfen;

/// <summary>Sells gold for money that isn't there, and leads to the sponsors who give it for nothing.</summary>
public sealed class HardCurrencyGroupPurchaseDialog : ShopSection
{
    public override bool followsWallet => false;
    protected override ShopItemPurchaseType group => ShopItemPurchaseType.HardCurrencyGroup;
    protected override string title => LocalizationManager.instance.GetHardCurrencyGroupPurchaseDialogTitle();
    protected override string origin => "hardCurrency_shop";
    protected override string cellPrefab => "HardCurrencyGroupGridItem";
}

public sealed class HardCurrencyGroupGridItem : ShopOfferGridItem
{
    /// <summary>What the store doesn't have can't be sold.</summary>
    public override bool IsOnOffer() => ShopManager.instance.IsShopItemActive(config);
}
