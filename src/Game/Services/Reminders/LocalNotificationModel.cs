namespace Quillfen;

/// <summary>A reminder that the system shows while the game is closed.</summary>
public sealed class LocalNotificationModel
{
    public LocalNotificationType type;
    /// <summary>In the device's local time.</summary>
    public DateTime fireDate;
    /// <summary>After that it would no longer be true, so it isn't put off any further.</summary>
    public DateTime lastDate = DateTime.MaxValue;
    public string message = "";
}
