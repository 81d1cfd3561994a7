namespace Quillfen;

/// <summary>One thing of a prize: its picture, and how much of it.</summary>
public sealed class EventLeaderboardRewardComponent : Component
{
    [Missing("Unable to populate reward component. Null inspector references")]
    public Image icon = null!;
    public Text text = null!;

    /// <param name="template">Whose event pays it.</param>
    public void Populate(RewardConfig? reward, string? template)
    {
        Object.SetActive(reward != null);
        if (reward == null)
            return;
        if (reward.type == RewardType.Spell) // What it does says more than its name.
        {
            icon.Sprite = SpriteManager.instance.GetEventIcon(template ?? "");
            text.Value = RewardHelper.LocalizeRewardDescription(reward) ?? "";
            return;
        }
        icon.Sprite = RewardHelper.GetRewardIcon(reward) ?? "";
        text.Value = RewardHelper.TryLocalizeRewardForLeaderboard(reward, out var words) ? words : "Error";
    }
}
