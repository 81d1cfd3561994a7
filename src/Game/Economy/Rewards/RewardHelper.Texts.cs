namespace Quillfen;

/// <summary>How screens and analytics call a reward.</summary>
public static partial class RewardHelper
{
    /// <summary>The name of the sprite, or null.</summary>
    public static string? GetRewardIcon(RewardConfig? reward) => Ask(reward, (kind, reward) => kind.Icon(reward));

    public static string? LocalizeRewardName(RewardConfig? reward) => Ask(reward, (kind, reward) => kind.Name(reward));

    public static string? LocalizeRewardAmount(RewardConfig? reward, int count) => Ask(reward, (kind, reward) => kind.Amount(reward, count));

    public static string? LocalizeRewardDescription(RewardConfig? reward) => Ask(reward, (kind, reward) => kind.Description(reward));

    /// <summary>One line for each.</summary>
    public static string LocalizeRewardsDescription(IList<RewardConfig>? rewards) =>
        (rewards ?? []).Aggregate("", (text, reward) => StringUtil.AppendWithNewLines(text, LocalizeRewardDescription(reward), 1));

    /// <summary>The reward as a whole phrase: "20 gold".</summary>
    public static string? LocalizeReward(RewardConfig? reward, ShopItemConfig? shopItemConfig = null) =>
        Ask(reward, (kind, reward) => LocalizationManager.instance.GetText("reward_" + reward.type, kind.Words(reward)));

    public static string LocalizeRewards(IList<RewardConfig>? rewards) =>
        (rewards ?? []).Aggregate("", (text, reward) => StringUtil.AppendWithCommas(text, LocalizeReward(reward)));

    public static string LocalizeRewardsSeparatedByLines(IList<RewardConfig>? rewards, int linesBetween)
    {
        if (rewards == null)
            Log.Warning("Unable to localize rewards by lines");
        return (rewards ?? []).Aggregate("", (text, reward) => StringUtil.AppendWithNewLines(text, LocalizeReward(reward), linesBetween));
    }

    /// <summary>The few words that a row of a leaderboard has room for.</summary>
    public static bool TryLocalizeRewardForLeaderboard(RewardConfig? config, out string localizedReward)
    {
        localizedReward = "";
        if (config == null)
        {
            Log.Warning("Unable to localize reward for the leaderboard panel. Null reward config");
            return false;
        }
        if (RewardKind.Of(config).LeaderboardText(config) is { } text)
        {
            localizedReward = text;
            return true;
        }
        Log.Warning("Unable to get localized reward for leaderboard. Unhandled reward type " + config.type);
        return false;
    }

    /// <summary>The reward as analytics records it.</summary>
    public static string? SummarizeReward(RewardConfig? reward) => Ask(reward, (kind, reward) => kind.Summary(reward));

    public static string SummarizeRewards(IList<RewardConfig>? rewards) =>
        (rewards ?? []).Aggregate("", (text, reward) => StringUtil.AppendWithCommas(text, SummarizeReward(reward)));

    static string? Ask(RewardConfig? reward, Func<RewardKind, RewardConfig, string?> question)
    {
        if (reward != null)
            return question(RewardKind.Of(reward), reward);
        Log.Warning("Invalid reward");
        return null;
    }
}
