namespace Quillfen;

/// <summary>Something that a box holds: what it is, what it does, how many came out, and how likely it comes next.</summary>
public sealed class GachaBoxInfoGridItem : GachaBoxItemIconAndLabel
{
    public Text nameLabel = null!;
    public Text infoLabel = null!;
    public Text chanceLabel = null!;

    public override void Populate(string gachaBoxName, GachaBoxItemConfig boxItemConfig)
    {
        base.Populate(gachaBoxName, boxItemConfig);
        if (m_rewardToDisplay != null)
        {
            nameLabel.Value = RewardHelper.LocalizeRewardName(m_rewardToDisplay) ?? "";
            infoLabel.Value = Describe(m_rewardToDisplay) + DescribeEffects(m_rewardToDisplay);
        }
        chanceLabel.Value = DescribeChance();
        RefreshPullCount(false);
    }

    string DescribeChance()
    {
        var texts = LocalizationManager.instance;
        var chance = GachaBoxManager.instance.GetPullChance(m_boxItemConfig, m_gachaBoxName);
        if (chance > 0)
            return texts.GetText("gacha_box_chance", new() { ["chance"] = StringUtil.FormatChance(chance) });
        var isGone = GetPulledCount() >= m_boxItemConfig.count;
        return texts.GetText(isGone ? "gacha_box_chance_gone" : m_isCompletionItem ? "gacha_box_chance_last" : "gacha_box_chance_none");
    }

    /// <summary>What all that the player has of it does together, or what the first one would do.</summary>
    static string DescribeEffects(RewardConfig reward)
    {
        if (reward.type != RewardType.Item || RewardHelper.GetItemRewardName(reward) is not { } item)
            return "";
        var effects = ItemManager.instance.LocalizeAppliedItemEffects(item);
        if (effects == "")
            effects = DescribeOne(item);
        return effects == "" ? "" : "\n" + LocalizationManager.instance.GetText("gacha_box_item_effects", new() { ["effects"] = effects });
    }
}
