namespace Quillfen;

/// <summary>
/// The boutique: boxes of clothes, one missing piece a day, and a use for what one has twice. It stands in the shop's tab and in dialogs of its own. Most things have
/// a price in gold and another one in favours; the player sees those for the coin that is chosen.
/// </summary>
public sealed class NewGearGroupPurchaseDialog : ShopSection
{
    /// <summary>What is chosen in place of a coin where trades have a page of their own.</summary>
    public const string GEAR_EXCHANGE = "GearExchange";

    const string COSTUMES = "CostumeBoxesBundle";
    const string EXCHANGE = "GearExchangeBundle";

    public static class Events
    {
        /// <summary>Somebody looks at the boutique.</summary>
        public static readonly Callbacks OnShowDialog = new();

        /// <summary>Something was bought there or traded in.</summary>
        public static readonly Callbacks OnPurchaseCallbackComplete = new();
    }

    /// <summary>The box where spare pieces are traded.</summary>
    public Template exchangeContainer = null!;

    /// <summary>If set, everything stands in cells like this one, without boxes around them.</summary>
    public Template? onlyCell;

    /// <summary>Told together with the event, by this one alone.</summary>
    public Callbacks onPurchased { get; } = new();

    /// <summary>Spare pieces can be traded now.</summary>
    public bool showsExchange => onlyCell is null || shopDialog.GetSelectedResource() == GEAR_EXCHANGE;

    /// <summary>Gifts lie beside what has a price, whichever coin is chosen, but not among trades.</summary>
    public bool showsGifts => shopDialog.GetSelectedResource() != GEAR_EXCHANGE;

    /// <summary>There is something for nothing, meant for new players.</summary>
    public bool hasGift => cells.Values.Any(cell => cell.config.isTutorialItem && cell.IsEligible());

    public override bool followsWallet => false;
    protected override ShopItemPurchaseType group => ShopItemPurchaseType.NewGearGroup;
    protected override string title => onlyCell is null ? LocalizationManager.instance.GetNewGearPurchaseDialogTitle() : "";
    protected override string origin => "costume_shop";
    protected override string cellPrefab => "NewGearGroupGridItem";

    public override void Populate(IShopCounter shopDialog)
    {
        if (ShopManager.instance.gearConfig == null)
        {
            Log.Warning("Unable to populate gear group shop. Null gear shop config");
            return;
        }
        base.Populate(shopDialog);
        ShopDialog.OnChangedResource.Add(Refresh);
        ShopManager.ExchangeEvents.OnExchangeSuccess.Add(TellOfPurchase);
        GearShopTutorial.Events.OnWaitPurchase.Add(DisableClose);
        GearShopTutorial.Events.OnEndTutorial.Add(EnableClose);
        GearShopTutorial.Events.OnTutorialFinished.Add(Refresh);
        Events.OnShowDialog.Raise();
    }

    /// <summary>A cell has sold something.</summary>
    public void TellOfPurchase()
    {
        onPurchased.Raise();
        Events.OnPurchaseCallbackComplete.Raise();
    }

    /// <summary>Whoever has nothing to buy with may always leave.</summary>
    public void DisableClose() => disableClose = hasGift;

    public void EnableClose() => disableClose = false;

    /// <summary>The offer of the day comes first in its box.</summary>
    protected override IEnumerable<ShopItemConfig> GetItems() =>
        [.. GearSystemManager.instance.GetTargetOffer(ShopManager.instance.gearConfig!, COSTUMES), .. base.GetItems()];

    /// <summary>Gifts first, then what else is there only for a while.</summary>
    protected override IEnumerable<ShopItemConfig> InOrder(IEnumerable<ShopItemConfig> items) =>
        items.OrderBy(item => !string.IsNullOrEmpty(item.subGroupPointer)).ThenBy(item => !IsLimited(item));

    /// <summary>Of the plain list, analytics want to know which page of it sold something.</summary>
    protected override string GetOrigin(ShopItemConfig item) => onlyCell is null ? origin
        : "GearShop_" + (item.purchaseType == ShopItemPurchaseType.GearExchange ? GEAR_EXCHANGE : item.resourceType);

    protected override string GetPrefabName(ShopItemConfig item) => onlyCell?.Name ?? item.type switch
    {
        ShopGridItemType.ShopTimedGridItem => "NewGearGroupGridItemVertical_Targeted",
        ShopGridItemType.ShopFixedDateGridItem => "NewGearGroupGridItemVertical_FixedDate",
        ShopGridItemType.WeeklyTimedShopGridItem => "NewGearGroupGridItemHorizontal_WeeklyTimed",
        ShopGridItemType.NewGearVerticalShopGridItem_Exchange => "NewGearVerticalShopGridItem_Exchange",
        _ => base.GetPrefabName(item),
    };

    protected override Template GetBoxPrefab(string name) => name == EXCHANGE ? exchangeContainer : subGroupPrefab;

    protected override SceneObject GetPlace(ShopItemConfig item) => onlyCell is not null || IsLimited(item) ? scrollContainer : base.GetPlace(item);

    protected override void RefreshBySecond()
    {
        if (IsOfferDue())
            Fill();
        else
            Refresh();
    }

    /// <summary>It is there only for a while, so it stands alone above the shelf: gifts, the offer of the day, the costume for a feast.</summary>
    static bool IsLimited(ShopItemConfig item) =>
        string.IsNullOrEmpty(item.subGroupPointer) || item.type is ShopGridItemType.ShopTimedGridItem or ShopGridItemType.ShopFixedDateGridItem;

    /// <summary>The last one is over, or there hasn't been any to wish for until now.</summary>
    bool IsOfferDue()
    {
        var gear = GearSystemManager.instance;
        return gear.ShouldShowDotNotificationForNewTargetBoxItem()
            || (gear.isActive && !cells.Values.Any(cell => cell.config.targetPiece != "") && gear.GetItemsForTargetOffer() is not null);
    }
}
