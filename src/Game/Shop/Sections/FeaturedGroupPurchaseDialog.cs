using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>What is special today: the free gift, the offer of the weekday, and what is there only for a while.</summary>
public sealed class FeaturedGroupPurchaseDialog : ShopSection
{
    /// <summary>Equal to null while the section is folded up.</summary>
    public static FeaturedGroupPurchaseDialog instance { get; private set; } = null!;

    public override bool followsWallet => false;
    protected override ShopItemPurchaseType group => ShopItemPurchaseType.FeaturedGroup;
    protected override string title => LocalizationManager.instance.GetFeaturedGroupPurchaseDialogTitle();
    protected override string origin => "featured_shop";
    protected override string cellPrefab => "FeaturedGroupGridItem";

    public override void Populate(IShopCounter shopDialog)
    {
        instance = this;
        base.Populate(shopDialog);
    }

    // ---- For the tutorial of the gift ----

    public bool TryGetShopGridItem(string name, [NotNullWhen(true)] out FeaturedGroupGridItem? gridItem)
    {
        if (name == "")
            Log.Warning("Unable to get shop grid item. Null or empty name");
        gridItem = cells.GetValueOrDefault(name) as FeaturedGroupGridItem;
        return gridItem is not null;
    }

    public void DisableAllShopItems(List<string>? ignore) => ToggleButtons(false, ignore);

    public void EnableAllShopItems(List<string>? ignore) => ToggleButtons(true, ignore);

    public void EnableCloseButton(bool value) => disableClose = !value;

    protected override string GetPrefabName(ShopItemConfig item) =>
        item.type == ShopGridItemType.CooleableShopGridItem ? "FeaturedGroupGridItemHorizontal_Cooleable" : base.GetPrefabName(item);

    protected override void RefreshBySecond()
    {
        foreach (var cell in cells.Values.Where(cell => cell.config.needsRefreshInShop))
            cell.Refresh();
        foreach (var box in boxes.Values)
            box.Refresh();
    }

    void ToggleButtons(bool value, List<string>? ignore)
    {
        foreach (var cell in cells.Values.OfType<FeaturedGroupGridItem>().Where(cell => ignore?.Contains(cell.config.name) != true))
            cell.ToggleButtonInteraction(value);
    }
}

/// <summary>A special offer. A bundle that was bought is gone, or ticked off where it stands in a box. What isn't to be had yet keeps its place there too.</summary>
public class FeaturedGroupGridItem : ShopOfferGridItem
{
    /// <summary>Bundles that come back after a while are never bought for good.</summary>
    bool isAlreadyPurchased => config is { purchaseType: ShopItemPurchaseType.IAP, type: not ShopGridItemType.ShopTimedGridItem }
        && IAPManager.instance.HasPurchasedBundle(IAPManager.instance.GetBundleConfig(config.iapBundleName));

    public ShopItemConfig GetConfig() => config;

    public override bool IsOnOffer() => config.IsInSeason() && (isInBox || (IsEligible() && !isAlreadyPurchased));

    public void ToggleButtonInteraction(bool value) => buttonBuy.isShut = !value;

    public bool AddBuyButtonPointer() => TutorialPointer.TryAdd(buttonBuy.Object, new(34, 12), 0, "Unable to active buy button tutorial.");

    public bool RemoveBuyButtonPointer() => TutorialPointer.TryRemove(buttonBuy.Object);

    protected override Price GetPrice() => isAlreadyPurchased ? Price.owned : IsEligible() ? base.GetPrice() : Price.Locked("");
}

/// <summary>The free gift. It is opened in a dialog of its own, and then rests.</summary>
public sealed class FeaturedGroupGridItemCooleable : FeaturedGroupGridItem
{
    public static class Events
    {
        /// <summary>Raised with the dialog in which the gift is opened.</summary>
        public static readonly Callbacks<FreePullDialog> onDialogAppears = new();
    }

    public FreeGift gift { get; } = new();

    public override void OnClick()
    {
        if (DialogHelper.Open<FreePullDialog>(dialog => dialog.Populate(config, this, true)) is { } opened)
            Events.onDialogAppears.Raise(opened);
    }

    public override void Refresh()
    {
        base.Refresh();
        if (IsOnOffer())
            gift.Refresh(config);
        else
            gift.Disable();
    }

    public override void RefreshDescriptionLabel() => labelDescription.Value = FreeGift.Describe(config);

    protected override Price GetPrice() => FreeGift.GetPrice(config);
}
