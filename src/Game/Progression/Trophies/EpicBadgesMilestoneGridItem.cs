/*
 * Shows progress towards the next epic badge, or a full bar once all tiers are completed. Populate
 * also marks the trophy as seen.
 */
namespace Quillfen;

/// <summary>The next badge, and how many medals are missing.</summary>
public sealed class EpicBadgesMilestoneGridItem : IconAndLabelBehaviour
{
    const float FULL = 100;

    public ProgressBar progressBar = null!;

    public void Populate(TrophyEntry trophy)
    {
        // The dot has to be set before the next line clears the state it depends on.
        UIUtil.SetNotificationDotVisibility(Object, trophy.isNew);
        trophy.SetIsOld();
        var (isComplete, reached) = (trophy.IsCompleted(), trophy.GetCurrentTier());
        // Icons count from 1 and rewards from 0. With two tiers reached, the next badge has icon 3
        // but reward 2; a completed trophy keeps the icon of its last tier.
        iconSprite = SpriteManager.instance.GetEpicBadgeMilestoneIcon(isComplete ? reached : reached + 1);
        labelText = isComplete ? LocalizationManager.instance.GetText("epic_badges_milestone_info_complete") : DescribeNext(trophy, reached);
        progressBar.Max = FULL;
        progressBar.Value = isComplete ? FULL : BigIntegerUtil.CalculatePercent(trophy.progress, trophy.required, 2);
        progressBar.Formatter = _ => LocalizationManager.instance.GetText("epic_badges_milestone_progress", new()
        {
            ["progress"] = (isComplete ? "" : BigIntegerUtil.Abbreviate(trophy.progress) + " / ") + BigIntegerUtil.Abbreviate(trophy.required),
        });
        // Comes last, after maximum, value and formatter are set.
        progressBar.Refresh();
    }

    public void OnEpicBadgesInfoClick() => DialogHelper.Open<GameHelpDialog>(help => help.Populate("epic_badges", false));

    static string DescribeNext(TrophyEntry trophy, int tier) => LocalizationManager.instance.GetText("epic_badges_milestone_info", new()
    {
        ["badges"] = trophy.GetReward(tier) is { } reward ? RewardHelper.LocalizeRewardAmount(reward, 1) ?? "" : "",
        ["points"] = BigIntegerUtil.Abbreviate(trophy.required - trophy.progress),
    });
}
