namespace Quillfen;

public sealed partial class UserEventManager
{
    /// <summary>The run that is played; null in the campaign.</summary>
    public UserEventScheduleConfig? activatedSchedule => null;

    /// <summary>There is an event that the player may enter now.</summary>
    public bool HasEligibleEvent() => GetEligibleScheduleName() != null;

    /// <summary>The player has come far enough for events.</summary>
    public bool IsReadyAndUnlocked() => false;

    public bool IsUnlocked() => false;

    /// <summary>Says when events begin.</summary>
    public void DisplayFeatureLockedDialog()
    {
    }

    /// <summary>An event is open, and the player hasn't looked yet.</summary>
    public bool ShowRedDot() => false;
}
