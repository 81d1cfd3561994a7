namespace Quillfen;

/// <summary>A ladder of things: whoever buys one may buy the next. It can be folded up.</summary>
public sealed class UserEventTierSaleGridItem : UserEventSaleGridItem
{
    [Missing("Unable to populate tier sales grid items. Null container reference in inspector")]
    public CellList saleItemsContainer = null!;

    /// <summary>Says what a press does: show the steps, or hide them.</summary>
    public Text textButton = null!;

    protected override Type[] shownStates =>
        [typeof(UserEventSaleActive), typeof(UserEventSaleExpired), typeof(UserEventSaleComplete), typeof(UserEventSalePurchasing)];

    public void OnButtonClick()
    {
        saleItemsContainer.Object.SetActive(!IsSaleItemContainerActive());
        ShowButton();
    }

    public void OnBuyButtonClick(UserEventSaleItemConfig item) => GetSaleConfig()?.PurchaseSaleItem(item.name);

    public bool IsSaleItemContainerActive() => saleItemsContainer.Object.ActiveSelf;

    protected override void Show(UserEventSaleConfig sale)
    {
        if (!sale.TryGetActiveSaleItems(out var open))
            Log.Warning("Unable to populate user event tier sale name. Fail trying to get sale items");
        else if (!UserManager.instance.TryGetUserEventSale(sale.name ?? "", out var model))
            Log.Warning("Unable to populate user event tier sale name. Fail trying to get sale model");
        else
            textName.Value = $"{textName.Value} ({model.saleItems?.Count(item => item?.purchased == true) ?? 0}/{open.Count})";
        textDescription.Value = LocalizationManager.instance.GetUserEventSaleDescription(sale.name ?? "", null);
        saleItemsContainer.Fill((sale.saleItems ?? []).OfType<UserEventSaleItemConfig>(), (UserEventTierSaleItemGridItem row, UserEventSaleItemConfig item) =>
            row.Populate((UserEventTierSaleConfig)sale, item, this));
        ShowButton();
    }

    void ShowButton() => textButton.Value = LocalizationManager.instance.GetText(IsSaleItemContainerActive() ? "Hide" : "Show");
}
