namespace Quillfen;

/// <summary>A league of the race.</summary>
/// <param name="number">1 for the best.</param>
/// <param name="rewards">What it pays at the end of an event.</param>
/// <param name="firstPosition">Counted from 1.</param>
/// <param name="lastPosition">-1 where everybody else belongs to it.</param>
/// <param name="userPosition">The player's own place.</param>
/// <param name="highlightTier">The player belongs to it.</param>
public sealed record ProgressionLeaderboardTier(int number, List<RewardConfig>? rewards, int firstPosition, int lastPosition, int userPosition, bool highlightTier)
{
    public static List<ProgressionLeaderboardTier> All()
    {
        var manager = ProgressionLeaderboardManager.instance;
        if (manager.GetTiers() is not { Count: > 0 } thresholds)
            return [];
        var (rewards, own) = (manager.GetRewardGroup(), manager.GetLoggedInUserPosition());
        var (userPosition, userTier) = own < 0 ? (int.MaxValue, -1) : (own + 1, manager.GetTierIndexFromPosition(own));
        return [.. Enumerable.Range(0, thresholds.Count + 1).Select(i => new ProgressionLeaderboardTier(i + 1, rewards?.ElementAtOrDefault(i),
            firstPosition: i == 0 ? 1 : i == thresholds.Count ? thresholds[i - 1] : thresholds[i - 1] + 1,
            lastPosition: i == thresholds.Count ? -1 : thresholds[i], userPosition, i == userTier))];
    }
}
