namespace Quillfen;

/// <summary>What was sent to the player. There is nothing yet.</summary>
public sealed partial class InboxManager : ManagerSingleton<InboxManager>
{
    public bool HasUnclaimedInboxItems(GameMode gameMode) => false;
}
