namespace Quillfen;

/// <summary>A surprise on a tile in the colour of its rarity: one that was won, or one that may be in a box.</summary>
public sealed class SurpriseRevealGridItem : IconAndLabelBehaviour, IRevealCell
{
    public Image background = null!;
    public RarityStars? rarityStars;

    /// <summary>Seconds from one shimmer to the next, and of coming and going.</summary>
    public float shimmerInterval = 4;
    public float revealTweenTime = 1;

    /// <summary>How likely it is, where that is asked.</summary>
    public Text? chanceLabel;

    public void Populate(SurpriseItem? item, bool scaleZero)
    {
        if (item == null)
        {
            Log.Warning("Unable to populate reveal surprise grid item. Null surprise item");
            return;
        }
        if (scaleZero)
            Object.Scale = Vector2.Zero;
        RevealMotion.LetShimmer(Object, background, shimmerInterval);
        background.Sprite = SpriteManager.instance.GetRarityCard(item.rarity);
        if (rarityStars != null)
            rarityStars.Show(item.rarity);
        iconSprite = SpriteManager.WithoutBadge(SpriteManager.instance.GetSurpriseItemIconUi(item.name, item.iconByAlignment));
        var texts = LocalizationManager.instance;
        labelText = texts.GetText("SurpriseItemName_" + item.name, new() { ["amount"] = GetAmount(item) });
        GetComponent<PrizeCard>()?.Populate(labelText, texts.GetText("SurpriseItemDescription_" + item.name), item.rarity);
    }

    /// <summary>From 0 to 1. What can't come says that it will one day.</summary>
    public void ShowChance(float chance)
    {
        if (chanceLabel != null)
            chanceLabel.Value = chance > 0 ? StringUtil.FormatChance(chance) : LocalizationManager.instance.GetText("FreePullDialog_later");
    }

    public void RevealIn() => RevealMotion.Appear(Object, revealTweenTime);

    public void RevealOut()
    {
        labelText = "";
        RevealMotion.ShrinkAway(Object, revealTweenTime);
    }

    /// <summary>"" for what has no amount of its own.</summary>
    static string GetAmount(SurpriseItem item) => item.rewards.FirstOrDefault() is { type: RewardType.Resource or RewardType.Item or RewardType.TimeWarp } reward
        ? RewardHelper.LocalizeRewardAmount(reward, 1) ?? ""
        : "";
}
