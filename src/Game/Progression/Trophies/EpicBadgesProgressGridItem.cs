namespace Quillfen;

/// <summary>A badge on the track: it glows once it is reached.</summary>
public sealed class EpicBadgesProgressGridItem : IconAndLabelBehaviour
{
    public Text rewardLabel = null!;
    public SKColor filledColor = SKColors.White;

    /// <summary>Behind a badge that was reached, and the way to it.</summary>
    public SceneObject glow = null!;
    public Image path = null!;

    public void Populate(Parameters? objective, RewardConfig? reward, int tier, bool isMilestoneReached)
    {
        var sprites = SpriteManager.instance;
        iconSprite = isMilestoneReached ? sprites.GetEpicBadgeMilestoneIcon(tier + 1) : sprites.GetEpicBadgeMilestoneEmptyIcon(tier + 1);
        labelText = ObjectiveHelper.LocalizeObjectiveAmount(objective) ?? "";
        var amount = reward == null ? "" : RewardHelper.LocalizeRewardAmount(reward, 1) ?? "";
        rewardLabel.Value = amount == "" ? "" : "+" + amount;
        glow.SetActive(isMilestoneReached);
        if (!isMilestoneReached)
            return;
        labelColor = rewardLabel.Color = path.Color = filledColor;
    }
}
