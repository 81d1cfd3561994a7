namespace Quillfen;

/// <summary>Hands reminders to the system, where it takes any, and sees to it that they are few, come in good time, and leave the player alone at night.</summary>
public sealed class NotificationManager : ManagerSingleton<NotificationManager>
{
    public NotificationsConfig? config { get; private set; }

    /// <summary>Those that the system has got since the last time that all were taken back.</summary>
    public List<LocalNotificationModel> scheduledNotifications { get; } = [];

    /// <summary>Whoever plays needs no reminder.</summary>
    public override Steps PreInitialize()
    {
        config = ConfigManager.instance.GetConfig<NotificationsConfig>("config", "notifications");
        CancelScheduledLocalNotifications();
        yield return Wait.Frame;
    }

    public bool AreLocalNotificationsEnabled() => PlatformBindings.AreLocalNotificationsEnabled();

    public void ScheduleLocalNotifications(List<LocalNotificationModel> notifications, bool cancelScheduledNotifications)
    {
        if (!AreLocalNotificationsEnabled())
            return;
        if (cancelScheduledNotifications)
            CancelScheduledLocalNotifications();
        if (config == null)
        {
            Log.Warning("Notifications config is not available.");
            return;
        }
        var now = GameTime.UtcNow.ToLocalTime();
        var earliest = now.AddSeconds(config.quietPeriod);
        foreach (var notification in Choose(notifications, now, earliest))
        {
            var date = LeaveSleeping(notification.fireDate > earliest ? notification.fireDate : earliest);
            if (date > notification.lastDate)
                continue;
            notification.fireDate = date;
            scheduledNotifications.Add(notification);
            PlatformBindings.ScheduleLocalNotification(notification);
            earliest = date.AddSeconds(config.queueInterval);
        }
    }

    public void CancelScheduledLocalNotifications()
    {
        scheduledNotifications.Clear();
        PlatformBindings.CancelAllNotifications();
    }

    // ---- What the player wants to be reminded of ----

    public static string GetLocalStorageKey(LocalNotificationType type) => $"{LocalStorageConstants.LOCAL_NOTIF_ENABLED_PREFIX}_{type}";

    public bool IsTypeEnabledInitially(LocalNotificationType type) => config?.enabledInitially?.GetValueOrDefault(type, true) ?? true;

    public bool CanDisableType(LocalNotificationType type) => config?.canBeDisabled?.GetValueOrDefault(type, true) ?? true;

    public bool IsTypeEnabled(LocalNotificationType type) => !CanDisableType(type) || LocalStorage.Get(GetLocalStorageKey(type), IsTypeEnabledInitially(type));

    public void ToggleTypeEnabled(LocalNotificationType type)
    {
        if (CanDisableType(type))
            LocalStorage.Set(GetLocalStorageKey(type), !IsTypeEnabled(type));
        else
            Log.Warning("Cannot disable local notif type " + type);
    }

    public bool isAnyTypeEnabled => Enum.GetValues<LocalNotificationType>().Any(IsTypeEnabled);

    /// <summary>One switch for all that may be refused.</summary>
    public void ToggleAllTypes()
    {
        var isOn = isAnyTypeEnabled;
        foreach (var type in Enum.GetValues<LocalNotificationType>().Where(type => CanDisableType(type) && IsTypeEnabled(type) == isOn))
            ToggleTypeEnabled(type);
    }

    /// <summary>Those that are still to come and that the player wants, the earliest first.</summary>
    IEnumerable<LocalNotificationModel> Choose(List<LocalNotificationModel> notifications, DateTime now, DateTime earliest)
    {
        if (config!.testMode)
            notifications.ForEach(notification => notification.fireDate = now);
        var coming = notifications.Where(notification => notification.fireDate >= now && IsTypeEnabled(notification.type)).OrderBy(notification => notification.fireDate);
        return config.onlyOneOfType
            ? coming.GroupBy(notification => notification.type).Select(same => same.FirstOrDefault(one => one.fireDate >= earliest) ?? same.Last()).OrderBy(one => one.fireDate)
            : coming;
    }

    /// <summary>What would come at night comes in the morning.</summary>
    DateTime LeaveSleeping(DateTime date)
    {
        var (begins, ends) = (config!.nightBegins, config.nightEnds);
        var isNight = begins <= ends ? date.Hour >= begins && date.Hour < ends : date.Hour >= begins || date.Hour < ends;
        return !isNight ? date : date.Date.AddDays(begins > ends && date.Hour >= begins ? 1 : 0).AddHours(ends);
    }
}
