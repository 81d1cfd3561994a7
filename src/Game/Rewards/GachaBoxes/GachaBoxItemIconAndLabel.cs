namespace Quillfen;

/// <summary>The base of every cell that shows something out of a box: its picture on a ground in the colours of its rarity.</summary>
public abstract class GachaBoxItemIconAndLabel : IconAndLabelBehaviour
{
    public Image background = null!;
    public Image border = null!;
    public RarityStars? rarityStars;

    /// <summary>In place of the count, when there is no more of it in the box.</summary>
    public SceneObject? completedCheckmark;

    protected string m_gachaBoxName = "";
    protected GachaBoxItemConfig m_boxItemConfig = new();
    protected bool m_isCompletionItem;

    /// <summary>What stands for the item.</summary>
    protected RewardConfig? m_rewardToDisplay;

    public virtual void Populate(string gachaBoxName, GachaBoxItemConfig boxItemConfig)
    {
        (m_gachaBoxName, m_boxItemConfig) = (gachaBoxName, boxItemConfig);
        m_isCompletionItem = GachaBoxManager.instance.IsCompletionItem(boxItemConfig, gachaBoxName);
        m_rewardToDisplay = boxItemConfig.rewards.FirstOrDefault();
        if (m_rewardToDisplay != null)
            iconSprite = SpriteManager.WithoutBadge(RewardHelper.GetRewardIcon(m_rewardToDisplay) ?? "");
        labelText = "";
        background.Sprite = SpriteManager.instance.GetGachaBoxGridItemBackground(boxItemConfig.rarity);
        if (rarityStars != null)
            rarityStars.Show(boxItemConfig.rarity.ToString());
        border.Sprite = SpriteManager.instance.GetGachaBoxGridItemBorder();
        ShowCheckmark(false);
        GetComponent<PrizeCard>()?.Populate(m_rewardToDisplay, boxItemConfig.rarity.ToString());
    }

    /// <summary>Shows "3/5" for three of five that came out already.</summary>
    public void RefreshPullCount(bool showCheckmarkIfCompleted)
    {
        var (count, pulled) = (m_boxItemConfig.count, GetPulledCount());
        var isDone = pulled >= count && showCheckmarkIfCompleted;
        ShowCheckmark(isDone);
        labelText = isDone ? "" : FormattableString.Invariant($"{pulled}/{count}");
    }

    protected int GetPulledCount()
    {
        var (boxes, count) = (GachaBoxManager.instance, m_boxItemConfig.count);
        if (m_isCompletionItem)
            return boxes.IsGachaBoxCompleted(m_gachaBoxName) ? count : 0;
        return count - boxes.GetPullsLeftForBoxItem(m_boxItemConfig, m_gachaBoxName);
    }

    /// <summary>What lists say of it.</summary>
    protected static string Describe(RewardConfig reward)
    {
        switch (reward.type)
        {
            case RewardType.Item:
                return LocalizationManager.instance.GetItemDescription(RewardHelper.GetItemRewardName(reward) ?? "");
            case RewardType.Resource:
                return LocalizationManager.instance.GetText("gacha_box_item_rewards", new() { ["rewards"] = RewardHelper.LocalizeReward(reward) ?? "" });
            default:
                Log.Warning("Unsupported reward type for GachaBoxInfoGridItem.");
                return "";
        }
    }

    /// <summary>What a single one does.</summary>
    protected static string DescribeOne(string item) =>
        EffectTexts.Describe(ItemManager.instance.GetItemConfig(item)?.effects?.Select(effect => BaseEffect.CreateEffect(effect.effectType, effect.effectOptions, "", 1)));

    void ShowCheckmark(bool visible)
    {
        if (completedCheckmark != null)
            completedCheckmark.SetActive(visible);
    }
}
