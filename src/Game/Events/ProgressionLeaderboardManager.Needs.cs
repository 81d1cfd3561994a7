namespace Quillfen;

/// <summary>Who has come furthest in an event. There is no such board yet.</summary>
public sealed partial class ProgressionLeaderboardManager : ManagerSingleton<ProgressionLeaderboardManager>
{
    public bool IsEnabledAndUnlocked() => false;

    /// <summary>The player's own place, null until it is known.</summary>
    public PlayerLeaderboardEntry? GetLoggedInUserLeaderboardEntry() => null;

    public int GetTierIndexFromPosition(int position) => 0;
}
