namespace Quillfen;

/// <summary>On the shop's tab: something in the shop is worth a look. The banners and cells ask it whether that is one of theirs.</summary>
public sealed class ShopNotificationDot : UINotificationDot
{
    List<ShopItemConfig> m_itemsToHighlight = [];

    /// <summary>The dot that woke up last; equal to null without one.</summary>
    public static ShopNotificationDot instance { get; private set; } = null!;

    public bool ShouldHighlightItem(ShopItemConfig item) => m_itemsToHighlight.Contains(item);

    public bool ContainsItemToHighlight(List<ShopItemConfig> items) => items.Exists(ShouldHighlightItem);

    /// <summary>The player has been shown the item's dot: offers with a date want attention only once.</summary>
    public static void SetNotificationFlagAsSeen(ShopItemConfig item) => UserManager.instance.SetFlag(GetNotificationFlagName(item), true, GameMode.None);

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

    static bool IsWorthALook(ShopItemConfig item) => item.type switch
    {
        ShopGridItemType.ShopFixedDateGridItem => !IsSeen(item),
        ShopGridItemType.ShopTimedGridItem => !IsSeen(item) && !IsResting(item),
        ShopGridItemType.CooleableShopGridItem => !item.IsResting(),
        _ => false,
    } || IsRunningOut(item);

    static bool IsSeen(ShopItemConfig item) => UserManager.instance.GetFlag(GetNotificationFlagName(item), GameMode.None);

    static string GetNotificationFlagName(ShopItemConfig item) => $"ShopItem_{item.name}_NotificationSeen";

    /// <summary>Politicians aren't news while they rest.</summary>
    static bool IsResting(ShopItemConfig item) => item.IsResting()
        && ShopManager.instance.TryGetPoliticianGroupShopItems(out var politicians) && politicians.Contains(item);

    /// <summary>It is offered only until a timer runs out, and that one is running.</summary>
    static bool IsRunningOut(ShopItemConfig item) =>
        PrerequisiteHelper.GetExpirationTimerPrerequisite(ShopManager.instance.GetShopItemPrereqs(item)) is { } timer
        && ShopManager.instance.GetShopItemCountdownTimer(DictParserUtil.ParseString(timer) ?? "") > 0;
}
