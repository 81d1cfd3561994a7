namespace Quillfen;

public sealed partial class UserEventManager
{
    /// <summary>The run that is played; null in the campaign.</summary>
    public UserEventScheduleConfig? activatedSchedule => null;

    public bool initialized => false;

    /// <summary>An event is open, and the player hasn't looked yet.</summary>
    public bool ShowRedDot() => false;
}
