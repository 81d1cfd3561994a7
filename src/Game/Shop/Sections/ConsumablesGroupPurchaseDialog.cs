namespace Quillfen;

/// <summary>Sells what is used up: spells by the stack, and time.</summary>
public sealed class ConsumablesGroupPurchaseDialog : ShopSection
{
    protected override ShopItemPurchaseType group => ShopItemPurchaseType.ConsumableGroup;
    protected override string title => LocalizationManager.instance.GetConsumablesGroupPurchaseDialogTitle();
    protected override string origin => "consumable_shop";
    protected override string cellPrefab => "ConsumableGroupGridItem";

    protected override string GetPrefabName(ShopItemConfig item) =>
        item.type == ShopGridItemType.ShopSpellGridItem ? "ConsumableShopSubGroupGridItem_Spell" : base.GetPrefabName(item);
}

/// <summary>Something to use up. It stays in the window when the player can't take any more for now.</summary>
public class ConsumableGroupGridItem : ShopOfferGridItem
{
    public override bool IsOnOffer() => config.purchaseType != ShopItemPurchaseType.Resource || IsEligible();

    protected override Price GetPrice() => IsComplete() ? Price.soldOut : base.GetPrice();
}
