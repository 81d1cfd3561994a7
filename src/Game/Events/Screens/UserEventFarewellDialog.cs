namespace Quillfen;

/// <summary>The sheet of an event that has just ended. It follows the narrator, in front of all panels, so nothing can be opened from it.</summary>
public sealed class UserEventFarewellDialog : UserEventPromoDialog
{
    public override void Populate(UserEventScheduleConfig? scheduleConfig, bool isExpiredEvent)
    {
        base.Populate(scheduleConfig, isExpiredEvent);
        epicBadgesButton.Object.SetActive(false);
    }
}
