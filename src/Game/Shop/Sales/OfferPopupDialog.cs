namespace Quillfen;

/// <summary>One offer, one button.</summary>
public sealed class OfferPopupDialog : BaseDialog
{
    public Text saleTitle = null!;
    public SceneObject salesItemLayout = null!;
    public Template iapSalesGridItemPrefab = null!;
    public Template shopSaleGridItemPrefab = null!;

    public void Populate(ShopItemConfig item, string trackingOrigin)
    {
        SetTitleText(LocalizationManager.instance.GetText("OfferPopupTitle_" + item.name));
        saleTitle.Value = LocalizationManager.instance.GetText("OfferPopupMessage_" + item.name);
        salesItemLayout.DestroyChildren();
        var cell = item.purchaseType switch
        {
            ShopItemPurchaseType.IAP => iapSalesGridItemPrefab,
            ShopItemPurchaseType.Resource => shopSaleGridItemPrefab,
            _ => null,
        };
        cell?.Build<OfferPopupGridItem>(salesItemLayout).Populate(item, trackingOrigin);
        AnalyticsHelper.TrackNavActionEvent(trackingOrigin, nameof(OfferPopupDialog), null, AnalyticsHelper.NAV_ACTION_IMPRESSION, item.name);
    }
}

/// <summary>What is offered, and the button that buys it.</summary>
public abstract class OfferPopupGridItem : IconAndLabelBehaviour
{
    public PriceButton buyButton = null!;

    /// <summary>What is sold, as the shop shows it.</summary>
    public Image goods = null!;

    string m_trackingOrigin = "";

    protected ShopItemConfig saleItemConfig { get; private set; } = new();

    public void Populate(ShopItemConfig item, string trackingOrigin)
    {
        (saleItemConfig, m_trackingOrigin) = (item, trackingOrigin);
        Refresh();
    }

    public abstract void OnBuyClick();

    public abstract void Refresh();

    /// <summary>The texts and the picture of this name.</summary>
    protected void Show(string name)
    {
        labelText = LocalizationManager.instance.GetOfferPopupDescription(name);
        iconSprite = SpriteManager.instance.GetOfferPopupIcon(name);
        goods.Sprite = SpriteManager.instance.GetDefaultShopSpriteName(saleItemConfig.name);
    }

    protected void TrackClick(string element, string content) =>
        AnalyticsHelper.TrackNavActionEvent(m_trackingOrigin, nameof(OfferPopupDialog), element, AnalyticsHelper.NAV_ACTION_CLICKED, content);
}

public sealed class OfferPopupGridItemIAP : OfferPopupGridItem
{
    IAPBundleConfig? m_targetBundle;

    public override void OnBuyClick()
    {
        if (m_targetBundle == null)
            return;
        buyButton.isBusy = IAPManager.instance.Purchase(m_targetBundle.name, "OfferPopup", OnPurchaseComplete);
        TrackClick("PurchaseIAP", m_targetBundle.name);
    }

    public override void Refresh()
    {
        var bundle = IAPManager.instance.GetBundleConfig(saleItemConfig.iapBundleName);
        if (bundle == null)
            Log.Warning($"{GetType().Name}: Unable to find iap bundle {saleItemConfig.iapBundleName}");
        var isActive = bundle != null && IAPManager.instance.IsBundleActive(bundle);
        m_targetBundle = isActive || IAPManager.instance.HasPurchasedBundle(bundle) ? bundle : null;
        buyButton.isBusy = false;
        buyButton.price = isActive ? Price.OfStore(IAPManager.instance.GetFormattedProductPrice(bundle)) : Price.owned;
        if (m_targetBundle != null)
            Show(m_targetBundle.name);
    }

    public void OnPurchaseComplete(IAPPurchase purchase)
    {
        if (this != null) // The dialog may have been closed while the store asked.
            Refresh();
    }
}

public sealed class OfferPopupGridItemShop : OfferPopupGridItem
{
    public override void OnBuyClick()
    {
        buyButton.isBusy = true;
        ShopManager.instance.PurchaseShopItem(saleItemConfig, "OfferPopup", null);
        TrackClick("OfferPopup", saleItemConfig.name);
    }

    public override void Refresh()
    {
        Show(saleItemConfig.name);
        buyButton.isBusy = false;
        buyButton.price = PrerequisiteHelper.CheckPrerequisites(saleItemConfig.prereqs)
            ? Price.Of(saleItemConfig.resourceType ?? "", saleItemConfig.GetCurrentResourceCost())
            : Price.owned;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ShopManager.PurchaseEvents.OnAttemptEnded.Add(OnAttemptEnded);
    }

    void OnAttemptEnded(ShopItemConfig item, bool success)
    {
        if (item == saleItemConfig)
            Refresh();
    }
}
