namespace Quillfen;

/// <summary>A reward with its amount.</summary>
public sealed class RewardGridItem : IconAndLabelBehaviour
{
    RewardConfig? m_rewardConfig;

    public void Populate(RewardConfig? rewardConfig, int count)
    {
        m_rewardConfig = rewardConfig;
        if (rewardConfig != null)
            iconSprite = RewardHelper.GetRewardIcon(rewardConfig) ?? "";
        Refresh(count);
    }

    /// <summary>The amount for so many of what the reward is given for.</summary>
    public void Refresh(int count)
    {
        if (m_rewardConfig != null)
            labelText = RewardHelper.LocalizeRewardAmount(m_rewardConfig, count) ?? "";
    }

    /// <summary>What it is.</summary>
    public void OnClick() => ToolTipManager.instance.ShowToolTip(Object, RewardHelper.LocalizeReward(m_rewardConfig) ?? "", ToolTipAlignment.Top);
}
