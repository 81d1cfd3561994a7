using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>The board of an event as it was last heard of.</summary>
public sealed class EventLeaderboardModel(string leaderboardName)
{
    public string LeaderboardName { get; } = leaderboardName;

    /// <summary>Best first. A position that nobody can be read from is left out, so look at each entry's own.</summary>
    public List<PlayerLeaderboardEntry> Entries { get; private set; } = [];

    /// <summary>The player's own; null for who isn't on the board.</summary>
    public PlayerLeaderboardEntry? CurrentUser { get; private set; }

    public bool IsUserBucketed { get; private set; }

    public bool TrySetEntries([NotNullWhen(true)] List<PlayerLeaderboardEntry>? entries)
    {
        Entries = entries ?? [];
        return entries != null;
    }

    public void SetCurrentUser(bool isBucketed, PlayerLeaderboardEntry? entry) => (IsUserBucketed, CurrentUser) = (isBucketed, entry);

    /// <summary>Nobody else will come.</summary>
    public bool IsComplete() => Entries.Count >= LeaderboardV2Manager.instance.GetMaxUsersPerLeaderboard();
}
