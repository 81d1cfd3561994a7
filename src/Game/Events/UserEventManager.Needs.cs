namespace Quillfen;

public sealed partial class UserEventManager
{
    /// <summary>The run that is played; null in the campaign.</summary>
    public UserEventScheduleConfig? activatedSchedule => null;
}
