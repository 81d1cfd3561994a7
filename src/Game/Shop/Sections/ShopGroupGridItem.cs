namespace Quillfen;

/// <summary>The banner of a section. A tap on its button unfolds the section below it, and folds it up again.</summary>
public sealed class ShopGroupGridItem : Component
{
    /// <summary>How far below the top of the page a banner comes to rest, and how long it glides there.</summary>
    const float SCROLL_MARGIN = 150;
    const float SCROLL_TIME = 0.4f;

    public static class Events
    {
        /// <summary>Raised with the name of the banner whose button was tapped.</summary>
        public static readonly Callbacks<string> onClick = new();
    }

    public Text textName = null!;
    public Text textDescription = null!;
    public Text textButton = null!;
    public Image imageBackground = null!;
    public Image icon = null!;
    public Button buttonEnter = null!;
    public SceneObject dotNotificationPlaceholder = null!;

    ShopDialog m_parentDialog = null!;
    NewShopDialog? m_dialog;
    bool m_offersOpen;

    public ShopItemConfig config { get; private set; } = new();

    public bool IsOpen() => m_offersOpen;

    public bool IsEligible() => PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    public void EnableItem(bool value) => Object.SetActive(value);

    public void Populate(ShopItemConfig newConfig, ShopDialog shopDialog)
    {
        (config, m_parentDialog) = (newConfig, shopDialog);
        textName.Value = config.GetLocalizedShopItemName();
        textDescription.Value = config.GetLocalizedShopItemDescription();
        imageBackground.Sprite = SpriteManager.instance.GetShopBackground(config.name);
        icon.Sprite = SpriteManager.instance.GetDefaultShopSpriteName(config.name);
        Toggle(IsEligible() && (Object.SiblingIndex == 0 || ShopManager.instance.ShouldDisplayAllShopGroupsOpen()));
    }

    /// <summary>A banner whose conditions don't hold is gone with its section, and comes back as it was.</summary>
    public void Refresh()
    {
        var isEligible = IsEligible();
        EnableItem(isEligible);
        if (m_dialog != null)
            m_dialog.Object.SetActive(isEligible);
        UIUtil.SetNotificationDotVisibility(dotNotificationPlaceholder, TryShowDotNotification());
    }

    public void OnClick()
    {
        if (m_offersOpen && m_dialog is { disableClose: true })
            return; // Somebody is being shown around in it.
        Toggle(!m_offersOpen);
        if (m_offersOpen)
            AdjustScroll();
        Events.onClick.Raise(config.name);
    }

    public void OpenAndFocus()
    {
        if (!m_offersOpen)
            Toggle(true);
        AdjustScroll();
    }

    public void OnAlignmentChangedRefresh()
    {
        if (m_dialog != null)
            m_dialog.OnAlignmentChangedRefresh();
    }

    /// <summary>Something in the section is worth a look.</summary>
    public bool TryShowDotNotification()
    {
        if (config.purchaseType == ShopItemPurchaseType.NewGearGroup)
            return GearSystemManager.instance.ShouldShowDotNotificationForNewTargetBoxItem();
        return ShopNotificationDot.instance != null && ShopManager.instance.TryGetShopItemConfigsFromShop(config.purchaseType, out var items)
            && ShopNotificationDot.instance.ContainsItemToHighlight(items);
    }

    public void ToggleButtonInteraction(bool value) => buttonEnter.Interactable = value;

    /// <summary>A hand shows where to tap. Answers whether it was put there now.</summary>
    public bool TryAddPointerToEnterButton() => TutorialPointer.TryAdd(buttonEnter.Object, new(20, 8), 0, "Unable to add pointer to enter button.");

    public bool TryRemovePointerEnterButton() => TutorialPointer.TryRemove(buttonEnter.Object);

    void Toggle(bool open)
    {
        m_offersOpen = open;
        textButton.Value = LocalizationManager.instance.GetText(open ? "Hide" : "Show");
        if (open)
            PopulateSectionContent();
        else if (m_dialog != null)
            m_dialog.Object.Destroy();
    }

    /// <summary>The section is the template that is called like the kind of the banner.</summary>
    void PopulateSectionContent()
    {
        if (!ShopManager.instance.TryGetShopGridItemPrefab(config.purchaseType + "PurchaseDialog", out var template))
            return;
        m_dialog = template.Build<NewShopDialog>(Object.Parent);
        m_dialog.Object.SiblingIndex = Object.SiblingIndex + 1;
        m_dialog.Populate(m_parentDialog);
        Object.LayoutNow();
    }

    void AdjustScroll()
    {
        Object.LayoutNow();
        var list = m_parentDialog.scrollContainer;
        var top = Object.StageRect.Top - list.StageRect.Top;
        list.MoveTo(new(list.Position.X, SCROLL_MARGIN - top), SCROLL_TIME, Ease.Linear);
    }
}
