namespace Quillfen;

/// <summary>What the cells of a free item that rests after each claim have in common. It is opened in a dialog of its own.</summary>
static class FreeGift
{
    /// <summary>While it rests one may still look at what could be in it.</summary>
    public static Price GetPrice(ShopItemConfig item) => item.IsResting() ? Price.free with { face = "button-blue", text = "$Enter" } : Price.free;

    public static string Describe(ShopItemConfig item) =>
        item.GetLocalizedShopItemDescription(new() { ["cooldown"] = TimeUtil.FormatTime(item.cooldownDuration, 2, true) });

    /// <summary>Has the player reminded when it is there again.</summary>
    public static void Remind(ShopItemConfig item) => NotificationManager.instance.ScheduleLocalNotifications(
    [
        new()
        {
            type = LocalNotificationType.Shop,
            fireDate = GameTime.UtcNow.ToLocalTime().AddSeconds(item.cooldownDuration),
            message = LocalizationManager.instance.GetText("FreeDailyItem_LocalNotification_Message"),
        },
    ], cancelScheduledNotifications: true);
}
