namespace Quillfen;

// The rows of a sale.

public abstract class GameSalesGridItemBase : IconAndLabelBehaviour
{
    protected GameSaleItemConfig saleItemConfig { get; private set; } = new();

    /// <summary>The name of the series or the pool that the sale belongs to.</summary>
    protected string owner { get; private set; } = "";

    string m_trackingOrigin = "";

    public void Populate(GameSaleItemConfig newConfig, string trackingOrigin, string newOwner)
    {
        (saleItemConfig, m_trackingOrigin, owner) = (newConfig, trackingOrigin, newOwner);
        Refresh();
    }

    public abstract void Refresh();

    protected void TrackClick(string element, string content) =>
        AnalyticsHelper.TrackNavActionEvent(m_trackingOrigin, "GameSalesDialog", element, AnalyticsHelper.NAV_ACTION_CLICKED, content);
}

/// <summary>A bundle to buy, or the one that was bought.</summary>
public sealed class GameSalesGridItemIAP : GameSalesGridItemBase
{
    public PriceButton buyButton = null!;

    IAPBundleConfig? m_targetBundle;

    public override void Refresh()
    {
        var active = GameSalesManager.instance.GetActiveIAPBundle(saleItemConfig);
        m_targetBundle = active ?? GameSalesManager.instance.GetPurchasedIAPBundle(saleItemConfig);
        buyButton.isBusy = false;
        buyButton.price = active == null ? Price.owned : Price.OfStore(IAPManager.instance.GetFormattedProductPrice(active));
        if (m_targetBundle == null)
            return;
        iconSprite = SpriteManager.instance.GetGameSaleIcon(m_targetBundle.name);
        labelText = LocalizationManager.instance.GetGameSaleDescription(m_targetBundle.name);
    }

    public void OnBuyClick()
    {
        if (m_targetBundle == null)
            return;
        buyButton.isBusy = IAPManager.instance.Purchase(m_targetBundle.name, "GameSales", OnPurchaseComplete);
        TrackClick("PurchaseIAP", $"{owner};{m_targetBundle.name}");
    }

    public void OnPurchaseComplete(IAPPurchase purchase)
    {
        if (this != null) // The dialog may have been closed while the store asked.
            Refresh();
    }
}

/// <summary>Shows what there is elsewhere, and leads there.</summary>
public sealed class GameSalesGridItemShop : GameSalesGridItemBase
{
    public SceneObject gridItemLayout = null!;

    /// <summary>One of the things: an icon with a few words.</summary>
    public Template gridItemTemplate = null!;
    public Text shopLabel = null!;

    public override void Refresh()
    {
        gridItemLayout.DestroyChildren();
        foreach (var highlight in saleItemConfig.shopHighlights ?? [])
        {
            var cell = gridItemTemplate.Build<IconAndLabelBehaviour>(gridItemLayout);
            cell.iconSprite = SpriteManager.instance.GetGameSaleIcon(highlight);
            cell.labelText = LocalizationManager.instance.GetGameSaleDescription(highlight);
        }
        shopLabel.Value = saleItemConfig.action == GameSaleItemAction.None ? "" : LocalizationManager.instance.GetText(saleItemConfig.action.ToString());
    }

    public void OnShopClick()
    {
        TrackClick(saleItemConfig.action.ToString(), saleItemConfig.GetTrackingContext());
        DialogManager.instance.CloseActiveDialog();
        if (saleItemConfig.action == GameSaleItemAction.GoToShop && DialogGrid.instance != null)
            DialogGrid.instance.ShowDialog<ShopDialog>(true, null);
        else if (saleItemConfig.action == GameSaleItemAction.GoToEvent)
            GoToEvent();
    }

    static void GoToEvent()
    {
        if (!UserEventManager.instance.IsUnlocked())
            UserEventManager.instance.DisplayFeatureLockedDialog();
        else if (UserEventManager.instance.GetEligibleScheduleConfig(true) is { } schedule)
            GameManager.instance.StartStep(GameManager.instance.SwitchModeToUserEvent(schedule.name));
    }
}

/// <summary>A gift, once.</summary>
public sealed class GameSalesGridItemClaim : GameSalesGridItemBase
{
    public PriceButton claimButton = null!;
    public SceneObject redDotHolder = null!;

    bool canClaimReward => GameSalesManager.instance.CanClaimRewards(saleItemConfig);

    public override void Refresh()
    {
        if (GameSalesManager.instance.GetRewardToDisplay(saleItemConfig) is { } reward)
        {
            iconSprite = RewardHelper.GetRewardIcon(reward) ?? "";
            labelText = LocalizationManager.instance.GetText("GameSaleClaimReward", new()
            {
                ["name"] = RewardHelper.LocalizeRewardName(reward) ?? "",
                ["amount"] = RewardHelper.LocalizeRewardAmount(reward, 1) ?? "",
            });
        }
        claimButton.price = canClaimReward ? Price.free : Price.owned;
        UIUtil.SetNotificationDotVisibility(redDotHolder, canClaimReward);
    }

    public void OnClaimClick()
    {
        if (canClaimReward && GameSalesManager.instance.ClaimRewards(saleItemConfig))
            Refresh();
        TrackClick("ClaimReward", saleItemConfig.GetTrackingContext());
    }
}
