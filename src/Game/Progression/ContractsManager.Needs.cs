namespace Quillfen;

/// <summary>The missions of the day and of the week. There are none yet.</summary>
public sealed partial class ContractsManager : ManagerSingleton<ContractsManager>
{
    public bool initialized => false;

    /// <summary>There are new missions that the player hasn't seen.</summary>
    public bool ShowNotification => false;

    public bool HasUnclaimedContracts() => false;
}
