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
    /// <summary>Of each type at most one comes: the first for which the quiet period is long enough.</summary>
    public bool onlyOneOfType;
    /// <summary>Hours of the player's day between which nothing comes, such as 21 and 9. Equal ones leave no such time.</summary>
    public int nightBegins;
    public int nightEnds;
    /// <summary>Those that are not named are on, and may be refused.</summary>
    public Dictionary<LocalNotificationType, bool>? enabledInitially;
    public Dictionary<LocalNotificationType, bool>? canBeDisabled;
}
