namespace Quillfen;

/// <summary>Something that has just come out of a box.</summary>
public sealed class GachaBoxRevealGridItem : GachaBoxItemIconAndLabel, IRevealCell
{
    /// <summary>Seconds from one shimmer to the next, and of coming and going.</summary>
    public float shimmerInterval = 4;
    public float revealTweenTime = 1;

    public Text nameLabel = null!;
    public SceneObject newMark = null!;

    public void Populate(string gachaBoxName, GachaBoxItemConfig boxItemConfig, int count)
    {
        base.Populate(gachaBoxName, boxItemConfig);
        labelText = FormattableString.Invariant($"x{count}");
        nameLabel.Value = RewardHelper.LocalizeRewardName(m_rewardToDisplay) ?? "";
        newMark.SetActive(IsNew(count));
        RevealMotion.LetShimmer(Object, background, shimmerInterval);
    }

    public void RevealIn() => RevealMotion.Appear(Object, revealTweenTime);

    public void RevealOut()
    {
        labelText = "";
        RevealMotion.ShrinkAway(Object, revealTweenTime);
    }

    /// <summary>All that the player has of it came just now.</summary>
    bool IsNew(int count) => m_isCompletionItem || (m_rewardToDisplay is { type: RewardType.Item } reward
        && ItemManager.instance.GetItemCount(RewardHelper.GetItemRewardName(reward) ?? "") <= count * RewardHelper.GetItemRewardCount(reward)
        && GachaBoxManager.instance.GetGachaBox(m_gachaBoxName)?.pulledItems?.GetValueOrDefault(m_boxItemConfig.name) <= count);
}
