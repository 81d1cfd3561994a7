namespace Quillfen;

public sealed partial class UserEventSalesManager
{
    public void OpenSaleDialog()
    {
    }

    public bool active => false;

    /// <summary>There is a sale that the player hasn't seen.</summary>
    public bool ShouldShowNotificationDot() => false;
}
