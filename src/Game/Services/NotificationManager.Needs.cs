namespace Quillfen;

/// <summary>Reminders that the system shows while the game is closed. None is scheduled yet.</summary>
public sealed partial class NotificationManager : ManagerSingleton<NotificationManager>
{
    public void ScheduleLocalNotifications(List<LocalNotificationModel> notifications, bool cancelScheduledNotifications)
    {
    }
}

public sealed partial class LocalNotificationModel
{
    public LocalNotificationType type;
    /// <summary>In the device's local time.</summary>
    public DateTime fireDate;
    public string message = "";
}
