namespace Quillfen;

/// <summary>What an event is about, and the way into it.</summary>
public sealed partial class UserEventPromoDialog : BaseDialog
{
    public void Populate(UserEventScheduleConfig? schedule, bool isExpiredEvent)
    {
    }
}
