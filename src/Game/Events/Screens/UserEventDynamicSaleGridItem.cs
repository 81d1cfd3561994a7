/*
 * Shows the active item of a dynamic sale with its price, and buys it on a click. Both Show and
 * OnButtonClick get the item from FindActiveItem each time, so none is kept here. A sale of
 * another type, or one with no active item, gives null, which empties the description and makes a
 * click do nothing.
 */
namespace Quillfen;

/// <summary>One thing for a while, at a price.</summary>
public sealed class UserEventDynamicSaleGridItem : UserEventSaleGridItem
{
    public PriceButton buttonSale = null!;

    protected override Type[] shownStates => [typeof(UserEventSaleActive), typeof(UserEventSaleComplete), typeof(UserEventSalePurchasing)];

    public void OnButtonClick()
    {
        if (FindActiveItem(GetSaleConfig()) is { } item)
            GetSaleConfig()!.PurchaseSaleItem(item.name);
    }

    protected override void Show(UserEventSaleConfig sale)
    {
        var item = FindActiveItem(sale);
        textDescription.Value = item == null ? "" : LocalizationManager.instance.GetText($"{sale.name}_{item.name}");
        // A missing item is drawn as owned, like a completed sale, so GetPrice is reached only
        // with an item.
        buttonSale.price = item == null || sale.currentState is UserEventSaleComplete ? Price.owned : GetPrice(item);
        buttonSale.isBusy = sale.currentState is UserEventSalePurchasing;
    }

    static UserEventSaleItemConfig? FindActiveItem(UserEventSaleConfig? sale)
    {
        if (sale is UserEventDynamicSaleConfig dynamicSale && dynamicSale.TryGetActiveItem(out var item))
            return item;
        Log.Warning(sale is UserEventDynamicSaleConfig ? "Unable to get active item" : "Unable to purchase item on click. Invalid item type");
        return null;
    }
}
