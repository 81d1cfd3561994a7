namespace Quillfen;

/// <summary>Sales that belong to a live event. None is on yet.</summary>
public sealed partial class UserEventSalesManager : ManagerSingleton<UserEventSalesManager>
{
    /// <summary>Shows the sale when it is due, and answers whether it did.</summary>
    public bool TryShowDialogAutomatically() => false;
}
