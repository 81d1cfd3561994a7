namespace Quillfen;

/// <summary>
/// An item of the shop as a poster: background, picture, words, a countdown where its kind has one, and a button to buy it. Its owner refreshes it, and takes it
/// down when the offer is over.
/// </summary>
public class ShopGridItem : PurchasableGridItem
{
    /// <summary>Seconds between two movements of a picture that can move.</summary>
    public const float SPRITE_ICON_DELAY_MIN = 8;
    public const float SPRITE_ICON_DELAY_MAX = 24;

    public Image backgroundImage = null!;
    public Image staticIcon = null!;

    /// <summary>Holds a picture that moves, for items that have one.</summary>
    public SceneObject animatedIconWrapper = null!;
    public Text titleLabel = null!;
    public Text descriptionLabel = null!;
    public Text saleLabel = null!;
    public SceneObject newPanel = null!;
    public PriceButton buyButton = null!;
    public Button infoButton = null!;

    /// <summary>At the corner of the buy button.</summary>
    public SceneObject dotNotificationPlaceholder = null!;

    /// <summary>How long the offer lasts, or until it comes again.</summary>
    public Countdown timerPanel = null!;

    Animator? m_iconAnimator;
    float m_spriteIconDelay;
    bool m_blockPurchaseButtonRefresh;
    bool m_isFeaturedItem;
    string m_origin = "";

    /// <summary>A purchase is under way.</summary>
    bool m_ignoreBuyClick;

    /// <summary>The dot says that the boutique has something new.</summary>
    bool dotEnable;

    /// <summary>Told when a purchase has come to its end.</summary>
    public Callbacks<ShopGridItem> purchaseCompleteCallbacks { get; } = new();

    /// <summary>Told when the player has seen what was bought.</summary>
    public Callbacks OnRewardApplied { get; } = new();

    /// <summary>The resource that pays, and how much of it.</summary>
    public string costType { get; protected set; } = "";
    public BigInteger costAmount { get; protected set; }
    public ShopItemConfig shopItemConfig { get; private set; } = new() { hideInStore = true };

    public override string GetUniqueName() => "ShopGridItem_" + shopItemConfig.name;

    public override BigInteger GetCostAmount() => costAmount;

    public override string GetCostType() => costType;

    /// <summary>Shows an item. One that is hidden in the store leaves the cell as its template made it.</summary>
    public virtual void Populate(ShopItemConfig newConfig, string origin, bool isFeaturedItem)
    {
        (shopItemConfig, m_origin, m_isFeaturedItem) = (newConfig, origin, isFeaturedItem);
        if (shopItemConfig.hideInStore)
            return;
        UpdateCostTypeAndAmount();
        PopulateBackgroundAndIcon();
        PopulateTitleAndDesc();
        infoButton.Object.SetActive(LocalizationManager.instance.HasText("ShopItemInfo_" + shopItemConfig.name));
        newPanel.SetActive(shopItemConfig.isNew);
        PopulateSale();
        EnableClick();
        Refresh();
    }

    public virtual void Refresh()
    {
        if (shopItemConfig.hideInStore)
            return;
        timerPanel.seconds = shopItemConfig.GetCountdown();
        UpdateCostTypeAndAmount();
        RefreshBuyButton();
        ShowDotNotificationForCostumeShop();
    }

    /// <summary>Another one that looks the same.</summary>
    public ShopGridItem Copy(SceneObject parent)
    {
        var copy = Template.Get(Object.Name).Build<ShopGridItem>(parent);
        copy.Populate(shopItemConfig, m_origin, m_isFeaturedItem);
        return copy;
    }

    // ---- Buying ----

    /// <summary>The buy button.</summary>
    public virtual void OnClick()
    {
        if (m_ignoreBuyClick)
        {
            Log.Warning("A purchase of this item still in progress");
            return;
        }
        // All others open a dialog that sells, and nobody hears how that ends.
        m_ignoreBuyClick = shopItemConfig.purchaseType is ShopItemPurchaseType.IAP or ShopItemPurchaseType.Resource or ShopItemPurchaseType.GearExchange;
        ShopManager.instance.PurchaseShopItem(shopItemConfig, m_origin, OnPurchaseComplete);
        if (!m_isFeaturedItem)
            return;
        Object.GetComponentInParent<Carousel>()?.OnItemClicked();
        TrackFeatured(AnalyticsHelper.NAV_ACTION_CLICKED);
    }

    public void OnInfoClick() => DialogHelper.DisplayAlert(
        shopItemConfig.GetLocalizedShopItemName(), LocalizationManager.instance.GetText("ShopItemInfo_" + shopItemConfig.name), null);

    public virtual void OnPurchaseComplete(ShopItemConfig item, bool success)
    {
        EnableClick();
        purchaseCompleteCallbacks.Raise(this);
        PopulateSale();
        UpdateCostTypeAndAmount();
        RefreshBuyButton();
        if (!success)
            return;
        ShopManager.instance.SendShopItemPurchasedPlayerEvent(item);
        StartStep(WaitForReward());
    }

    public void RewardApplied() => OnRewardApplied.Raise();

    public void EnableClick() => m_ignoreBuyClick = false;

    /// <summary>Leaves the buy button as it is until it is unlocked.</summary>
    public void BlockPurchaseStateRefresh() => m_blockPurchaseButtonRefresh = true;

    public void UnlockPurchaseStateRefresh() => m_blockPurchaseButtonRefresh = false;

    public void TogglePurchaseState(bool state) => buyButton.Interactable = state;

    // ---- Being shown ----

    /// <summary>It can be had now, or rests only for a while.</summary>
    public virtual bool IsOnOffer() => ShopManager.instance.IsShopItemActive(shopItemConfig) && shopItemConfig.IsInSeason();

    public virtual void EnableItem() => Object.SetActive(true);

    public virtual void DisableItem() => Object.SetActive(false);

    /// <summary>The player sees it.</summary>
    public void OnImpression()
    {
        if (ShopNotificationDot.instance != null)
            ShopNotificationDot.instance.SetNotificationFlagAsSeen(shopItemConfig);
        TrackFeatured(AnalyticsHelper.NAV_ACTION_IMPRESSION);
    }

    public virtual void UpdateCostTypeAndAmount() =>
        (costType, costAmount) = (shopItemConfig.resourceType ?? "", shopItemConfig.GetCurrentResourceCost());

    /// <summary>The name of the sprite; "" for none. A template of that name is shown in its place.</summary>
    public virtual string GetIconSpriteName() => shopItemConfig.TryGetIconSpriteName(out var name) ? name : "";

    public void PopulateBackgroundAndIcon()
    {
        var (sprites, events) = (SpriteManager.instance, UserEventManager.instance);
        backgroundImage.Sprite = events.GetActivatedTemplateName() is { } template && !sprites.HasShopBackground(shopItemConfig.name)
            ? sprites.GetEventShopBackground(template)
            : sprites.GetShopBackground(shopItemConfig.name);
        var icon = GetIconSpriteName();
        if (icon == "")
            return;
        animatedIconWrapper.DestroyChildren();
        var moving = TemplateManager.instance.GetTemplateObject(icon, suppressDebugLog: true)?.Build(animatedIconWrapper);
        m_iconAnimator = moving?.GetComponent<Animator>();
        if (m_iconAnimator != null && QualitySettingsHelper.IsLowEndDevice())
            m_iconAnimator.Enabled = false;
        staticIcon.Object.SetActive(moving is null);
        staticIcon.Sprite = moving is null ? SpriteManager.instance.GetSprite(icon) : "";
    }

    public virtual void PopulateTitleAndDesc()
    {
        titleLabel.Value = shopItemConfig.GetLocalizedShopItemName();
        descriptionLabel.Value = shopItemConfig.GetLocalizedShopItemDescription();
    }

    public void RefreshBuyButton()
    {
        if (m_blockPurchaseButtonRefresh)
            return;
        buyButton.price = GetPrice();
    }

    protected virtual Price GetPrice() => ShopManager.instance.CheckShopItemRewardLimits(shopItemConfig)
        ? ShopPrices.Of(shopItemConfig, costType, costAmount) with { isOffered = !shopItemConfig.IsResting() }
        : Price.soldOut;

    protected override void OnCreate()
    {
        base.OnCreate();
        ShopManager.PurchaseEvents.OnAttemptEnded.Add(OnAttemptEnded);
        ShopItemResourceFree.Events.OnPriceChanged.Add(OnPriceChanged);
        NewGearGroupPurchaseDialog.Events.OnShowDialog.Add(ShowDotNotificationForCostumeShop);
    }

    protected override void Update()
    {
        if (m_iconAnimator == null || !GameManager.IsReady())
            return;
        m_spriteIconDelay -= GameTime.Delta;
        if (m_spriteIconDelay > 0 || !m_iconAnimator.Enabled)
            return;
        m_iconAnimator.SetTrigger(AnimatorParameterNames.FIDGET);
        m_spriteIconDelay = SPRITE_ICON_DELAY_MIN + ((SPRITE_ICON_DELAY_MAX - SPRITE_ICON_DELAY_MIN) * Chance.Roll());
    }

    /// <summary>Who declined or had too little may press again.</summary>
    void OnAttemptEnded(ShopItemConfig item, bool success)
    {
        if (item == shopItemConfig)
            EnableClick();
    }

    /// <summary>A spell pays for it, or no longer does.</summary>
    void OnPriceChanged(ShopItemConfig item)
    {
        if (item != shopItemConfig)
            return;
        UpdateCostTypeAndAmount();
        RefreshBuyButton();
        FreeShopGridItemDotNotification.Show(dotNotificationPlaceholder, buyButton, item.IsFreeViaSpell());
    }

    /// <summary>Only on what leads to the boutique. Whoever looks at the shelves has seen it.</summary>
    void ShowDotNotificationForCostumeShop()
    {
        if (shopItemConfig.purchaseType != ShopItemPurchaseType.GearGroup || dotEnable == GearSystemManager.instance.ShouldShowDotNotificationForNewTargetBoxItem())
            return;
        dotEnable = !dotEnable;
        UIUtil.SetNotificationDotVisibility(dotNotificationPlaceholder, dotEnable);
    }

    void PopulateSale()
    {
        saleLabel.Value = shopItemConfig.LocalizeSale();
        saleLabel.Object.SetActive(saleLabel.Value != "");
    }

    /// <summary>What was bought is shown in dialogs.</summary>
    Steps WaitForReward()
    {
        yield return Wait.Until(() => !DialogManager.instance.HasActiveDialog());
        RewardApplied();
    }

    void TrackFeatured(string result)
    {
        var kind = shopItemConfig.type == ShopGridItemType.None ? ShopGridItemType.ShopGridItem : shopItemConfig.type;
        AnalyticsHelper.TrackNavActionEvent(kind.ToString(), "Featured Shop Item", shopItemConfig.name, result, null);
    }
}
