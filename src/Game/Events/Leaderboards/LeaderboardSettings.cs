namespace Quillfen;

/// <summary>What the operator has set for the leaderboards of all players.</summary>
public sealed class LeaderboardPlayfabImportedSettings
{
    /// <summary>For the boards of statistics.</summary>
    public LeaderboardSettings? defaultSystem;
    /// <summary>For the boards of live events.</summary>
    public LeaderboardSettings? v2;
}

public sealed class LeaderboardSettings
{
    public bool isActive;
    /// <summary>A board with fewer isn't complete yet.</summary>
    public int maxUsersPerleaderboard;
}
