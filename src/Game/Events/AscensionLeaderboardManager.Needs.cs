namespace Quillfen;

/// <summary>Who has ascended how often. The board isn't open yet.</summary>
public sealed partial class AscensionLeaderboardManager : ManagerSingleton<AscensionLeaderboardManager>
{
    public bool IsEnabled() => false;

    /// <summary>The player's own place, null until it is known.</summary>
    public PlayerLeaderboardEntry? GetLoggedInUserLeaderboardEntry() => null;

    /// <summary>Tells the board, and calls back when it has understood.</summary>
    public void UpdateAscensionLeaderboard(int ascensionLevel, int progressLevel, Action? leaderboardUpdatedCallback)
    {
    }
}
