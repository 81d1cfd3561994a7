namespace Quillfen;

/// <summary>Makes something in the shop free of charge for a while.</summary>
public sealed class ShopItemResourceFree : BaseEffect
{
    public static class Events
    {
        /// <summary>Raised with an item whose price fell away or came back: its row in the shop shows it, with a dot while the item is free.</summary>
        public static readonly Callbacks<ShopItemConfig> OnPriceChanged = new();
    }

    protected override void OnApply()
    {
        if (ShopManager.instance.GetShopItemConfigByName(GetShopItemName()) is not { } item)
            return;
        SetFree(item, true);
        WhenRemoved(() => SetFree(item, false));
    }

    public override string GetLocalizedDescription() => Describe("shop_item_free_resources", ("shopItemName", GetShopItemName()));

    static void SetFree(ShopItemConfig item, bool free)
    {
        item.SetFreeViaSpell(free);
        Events.OnPriceChanged.Raise(item);
    }
}
