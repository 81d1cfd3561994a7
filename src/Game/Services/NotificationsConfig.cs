namespace Quillfen;

public enum LocalNotificationType
{
    Ad = 0,
    Retention = 1,
    Shop = 2,
    EventStart = 3,
}

/// <summary>How reminders are spaced, in seconds, and which ones the player may refuse.</summary>
public sealed class NotificationsConfig
{
    /// <summary>Everything is due at once.</summary>
    public bool testMode;
    /// <summary>Until the first one.</summary>
    public int quietPeriod;
    /// <summary>Between two.</summary>
    public int queueInterval;
    /// <summary>Those that are not named are on, and may be refused.</summary>
    public Dictionary<LocalNotificationType, bool>? enabledInitially;
    public Dictionary<LocalNotificationType, bool>? canBeDisabled;
}
