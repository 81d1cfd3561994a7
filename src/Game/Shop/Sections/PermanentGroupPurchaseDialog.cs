namespace Quillfen;

/// <summary>Sells what is bought once and kept.</summary>
public sealed class PermanentGroupPurchaseDialog : ShopSection
{
    protected override ShopItemPurchaseType group => ShopItemPurchaseType.PermanentGroup;
    protected override string title => LocalizationManager.instance.GetPermanentGroupPurchaseDialogTitle();
    protected override string origin => "permanent_shop";
    protected override string cellPrefab => "PermanentGroupGridItem";
}

/// <summary>Something to keep. Once the player has it, it stays in its box with a tick; one that stands alone goes.</summary>
public sealed class PermanentGroupGridItem : ShopOfferGridItem
{
    public override bool IsOnOffer() => IsEligible() && (isInBox || !IsComplete());
}
