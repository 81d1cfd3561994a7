namespace Quillfen;

/// <summary>What a player who has left may like to hear of.</summary>
public sealed partial class SessionManager
{
    /// <summary>So many seconds before an offer ends there is still time to come.</summary>
    const int LAST_CALL = 7200;

    /// <summary>Has the system remind the player from now on, instead of whatever it was asked for before. While a purchase isn't over, that stays as it is.</summary>
    public void ScheduleLocalNotifications()
    {
        if (!NotificationManager.instance.AreLocalNotificationsEnabled() || IAPManager.instance.HasPendingPurchase())
            return;
        List<LocalNotificationModel> reminders =
        [
            .. RemindOfShop(),
            .. RemindOfSponsors(),
            MakeReminder(LocalNotificationType.Retention, 7200, "LocalNotification_Retention_2Hours"),
            MakeReminder(LocalNotificationType.Retention, 86400, "LocalNotification_Retention_1Day"),
        ];
        if (UserEventSalesManager.instance.TryGetTimeUntilNextOfferAvailable(out var untilOffer))
            reminders.Add(MakeReminder(LocalNotificationType.Shop, untilOffer, "LocalNotification_UserEventSale"));
        if (UserEventManager.instance.GetNextEventScheduledToStart() is { } schedule)
            reminders.Add(MakeReminder(LocalNotificationType.EventStart, schedule.GetTimeLeftToStart(), "LocalNotification_NewEventStarted"));
        NotificationManager.instance.ScheduleLocalNotifications(reminders, cancelScheduledNotifications: true);
    }

    static IEnumerable<LocalNotificationModel> RemindOfShop()
    {
        if (!ShopManager.instance.initialized || !ShopManager.instance.TryGetActiveShopItemConfigs(out var items))
            yield break;
        foreach (var item in items)
        {
            if (item.type == ShopGridItemType.CooleableShopGridItem && item.IsResting())
                yield return MakeReminder(LocalNotificationType.Shop, item.GetCountdown(), "FreeDailyItem_LocalNotification_Message");
            var text = "ShopItemNotification_" + item.name;
            if (LocalizationManager.instance.HasText(text) && GetOfferTimeLeft(item) is > LAST_CALL and var left)
                yield return MakeReminder(LocalNotificationType.Shop, left - LAST_CALL, text, lasts: LAST_CALL);
        }
    }

    IEnumerable<LocalNotificationModel> RemindOfSponsors()
    {
        var ads = AdManager.instance;
        if (!ads.initialized)
            yield break;
        if (ads.GetBonusTimeRemaining(AdType.Stackable) is >= 1 and var bonus)
        {
            yield return MakeReminder(LocalNotificationType.Ad, bonus, "LocalNotification_Ad_BonusExpiration");
        }
        else if (TutorialManager.instance.IsFTUEFinished() && PrerequisiteHelper.CheckPrerequisites(config?.adNotificationPrereq))
        {
            if (ads.IsVideoAdAvailable())
                yield return MakeReminder(LocalNotificationType.Ad, 60, "LocalNotification_Ad_BonusNotActive");
            yield return MakeReminder(LocalNotificationType.Ad, 21600, "LocalNotification_Ad_BonusNotActive_6Hours");
        }
        var reward = ads.GetLastIncentivizedEngagementTimestamp() + (ads.config?.incentivizedEngagementCooldown ?? 0) - TimeManager.instance.serverTime;
        if (reward > 0)
            yield return MakeReminder(LocalNotificationType.Ad, reward, "LocalNotification_Ad_Engagement_Incentive_Available");
    }

    /// <summary>Seconds until an offer ends that began at a moment of the player's own; 0 for others.</summary>
    static int GetOfferTimeLeft(ShopItemConfig item)
    {
        var limit = ShopManager.instance.GetShopItemPrereqs(item)?.Find(prereq => DictParserUtil.ParseType(prereq) == PrerequisiteType.TIMER && !DictParserUtil.ParseBool(prereq));
        var start = limit == null ? 0 : ShopManager.instance.GetShopItemCountdownTimer(DictParserUtil.ParseString(limit) ?? "");
        return start < 1 ? 0 : start + DictParserUtil.ParseInt(limit) - TimeManager.instance.serverTime;
    }

    /// <param name="type">Its kind.</param>
    /// <param name="seconds">From now.</param>
    /// <param name="text">The key of what it says.</param>
    /// <param name="lasts">So many seconds more that stays true.</param>
    static LocalNotificationModel MakeReminder(LocalNotificationType type, int seconds, string text, int? lasts = null)
    {
        var date = GameTime.UtcNow.ToLocalTime().AddSeconds(seconds);
        return new()
        {
            type = type,
            fireDate = date,
            lastDate = lasts is { } more ? date.AddSeconds(more) : DateTime.MaxValue,
            message = LocalizationManager.instance.GetText(text),
        };
    }
}
