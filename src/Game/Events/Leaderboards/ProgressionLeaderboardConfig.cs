namespace Quillfen;

/// <summary>The leaderboard by candidate level, with the rewards of an event's end.</summary>
public sealed class ProgressionLeaderboardConfig
{
    public List<Parameters>? prereqs;
    public string leaderboardName = "";
    /// <summary>The class that packs a score into one number.</summary>
    public string scoreType = "";
    public int minLevelRequired;
    public int globalResultsCount;
    public int aroundPlayerResultsCount;
    /// <summary>The positions, counted from 0, at which a lower tier begins.</summary>
    public List<int>? tiers;
    /// <summary>The same for the board of an event.</summary>
    public List<int>? tiersV2;
    /// <summary>The rewards of each tier, by group.</summary>
    public Dictionary<string, List<List<RewardConfig>>>? rewardGroups;

    /// <summary>Both are counted from 0.</summary>
    public int GetTierIndexFromPosition(int position, bool fromV2) => (fromV2 ? tiersV2 : tiers)?.TakeWhile(threshold => threshold <= position).Count() ?? 0;

    /// <summary>The rewards of each tier; null where there is no group of that name.</summary>
    public List<List<RewardConfig>>? GetRewardGroup(string? rewardGroupName) =>
        string.IsNullOrEmpty(rewardGroupName) ? null : rewardGroups?.GetValueOrDefault(rewardGroupName);
}
