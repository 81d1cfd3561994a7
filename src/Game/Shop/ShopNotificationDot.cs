namespace Quillfen;

/// <summary>On the shop's tab: something in the shop is worth a look. The banners and cells ask it whether that is one of theirs.</summary>
public sealed class ShopNotificationDot : UINotificationDot
{
    List<ShopItemConfig> m_itemsToHighlight = [];

    /// <summary>The dot that woke up last; equal to null without one.</summary>
    public static ShopNotificationDot instance { get; private set; } = null!;

    public bool ShouldHighlightItem(ShopItemConfig item) => m_itemsToHighlight.Contains(item);

    public bool ContainsItemToHighlight(List<ShopItemConfig> items) => items.Exists(ShouldHighlightItem);

    // ---- What makes an item worth a look ----

    public bool CheckShopFixedDateGridItemEligibleForNotificationDot(ShopItemConfig item) => item.type == ShopGridItemType.ShopFixedDateGridItem && IsNews(item);

    /// <summary>Politicians aren't news while they rest.</summary>
    public bool CheckShopTimedGridItemEligibleForNotificationDot(ShopItemConfig item) =>
        item.type == ShopGridItemType.ShopTimedGridItem && IsNews(item) && !(item.IsResting() && IsPolitician(item));

    /// <summary>It is offered only until a timer runs out, and that one is running.</summary>
    public bool CheckItemsWithTimerPrerequisites(ShopItemConfig item) =>
        PrerequisiteHelper.GetExpirationTimerPrerequisite(ShopManager.instance.GetShopItemPrereqs(item)) is { } timer
        && ShopManager.instance.GetShopItemCountdownTimer(DictParserUtil.ParseString(timer) ?? "") > 0;

    /// <summary>The free gift is there.</summary>
    public bool CheckShopCooleableItemNotificationDot(ShopItemConfig item) => item.type == ShopGridItemType.CooleableShopGridItem && !item.IsResting();

    // ---- What the player has seen ----

    public string GetNotificationFlagName(ShopItemConfig item) => $"ShopItem_{item.markName}_NotificationSeen";

    /// <summary>The player has been shown the item's dot: offers with a date want attention only once.</summary>
    public void SetNotificationFlagAsSeen(ShopItemConfig item) => UserManager.instance.SetFlag(GetNotificationFlagName(item), true, GameMode.None);

    protected override void OnCreate() => instance = this;

    protected override bool ShouldShowRedDot()
    {
        if (ShopManager.instance.initialized && ShopManager.instance.TryGetActiveShopItemConfigs(out var items))
        {
            m_itemsToHighlight = items.FindAll(IsWorthALook);
            if (m_itemsToHighlight.Count > 0)
                return true;
        }
        return GearSystemManager.instance.ShouldShowDotNotificationForNewTargetBoxItem();
    }

    bool IsWorthALook(ShopItemConfig item) => CheckShopFixedDateGridItemEligibleForNotificationDot(item)
        || CheckShopTimedGridItemEligibleForNotificationDot(item) || CheckItemsWithTimerPrerequisites(item) || CheckShopCooleableItemNotificationDot(item);

    bool IsNews(ShopItemConfig item) => !UserManager.instance.GetFlag(GetNotificationFlagName(item), GameMode.None) && ShopManager.instance.IsShopItemActive(item);

    static bool IsPolitician(ShopItemConfig item) => ShopManager.instance.TryGetPoliticianGroupShopItems(out var politicians) && politicians.Contains(item);
}
