using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>What was last heard of a board: its top, and the player's surroundings.</summary>
public sealed class LeaderboardModel(string leaderboardName)
{
    List<PlayerLeaderboardEntry>? m_globalEntries;
    List<PlayerLeaderboardEntry>? m_aroundPlayerEntries;

    public string leaderboardName { get; } = leaderboardName;

    /// <summary>Null until it was asked for. It can't become so again.</summary>
    [DisallowNull]
    public List<PlayerLeaderboardEntry>? globalEntries
    {
        get => m_globalEntries;
        set => m_globalEntries = value ?? Refuse(nameof(globalEntries), m_globalEntries);
    }

    [DisallowNull]
    public List<PlayerLeaderboardEntry>? aroundPlayerEntries
    {
        get => m_aroundPlayerEntries;
        set
        {
            if (value == null)
            {
                Refuse(nameof(aroundPlayerEntries), m_aroundPlayerEntries);
                return;
            }
            m_aroundPlayerEntries = value;
            loggedInUserEntry = value.Find(LeaderboardManager.IsLoggedInUser);
            if (loggedInUserEntry == null)
                Log.Warning("Unable to find loggedInUserEntry for " + leaderboardName);
        }
    }

    /// <summary>The player's own among <see cref="aroundPlayerEntries"/>; null for who isn't on the board.</summary>
    public PlayerLeaderboardEntry? loggedInUserEntry { get; private set; }

    List<PlayerLeaderboardEntry>? Refuse(string entries, List<PlayerLeaderboardEntry>? kept)
    {
        Log.Warning($"Failed attempt to nullify {entries} in {leaderboardName}");
        return kept;
    }
}
