/*
 * Looks up tiers and reward groups in a config, giving 0 or null where it holds none.
 */
namespace Quillfen;

static class ProgressionLeaderboardConfigNeeds
{
    /// <summary>
    /// Counting stops at the first threshold above the position, so they must ascend: with 1, 4,
    /// 11, position 5 gives 2.
    /// </summary>
    public static int GetTierIndexFromPosition(this ProgressionLeaderboardConfig config, int position, bool fromV2) =>
        (fromV2 ? config.tiersV2 : config.tiers)?.TakeWhile(threshold => threshold <= position).Count() ?? 0;

    public static List<List<RewardConfig>>? GetRewardGroup(this ProgressionLeaderboardConfig config, string? rewardGroupName) =>
        string.IsNullOrEmpty(rewardGroupName) ? null : config.rewardGroups?.GetValueOrDefault(rewardGroupName);
}
