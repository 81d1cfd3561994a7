namespace Quillfen;

/// <summary>The candidate's milestones that were paid already, in the player's profile.</summary>
public sealed partial class UserManager
{
    public Dictionary<string, bool>? GetMilestoneRewardsApplied(GameMode gameMode) =>
        GetUser(gameMode) is { } user ? user.milestoneRewardsApplied ??= [] : null;

    public bool GetMilestoneRewardApplied(int level, string rewardName, GameMode gameMode) =>
        GetMilestoneRewardsApplied(gameMode)?.GetValueOrDefault(MilestoneKey(level, rewardName)) ?? false;

    public void SetMilestoneRewardApplied(int level, string rewardName, bool value, GameMode gameMode) =>
        Store(GetMilestoneRewardsApplied(gameMode), MilestoneKey(level, rewardName), value);

    static string MilestoneKey(int level, string rewardName) => $"milestone_{level}_reward_{rewardName}_recived";
}
