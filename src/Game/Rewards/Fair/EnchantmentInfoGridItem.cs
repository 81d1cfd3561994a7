/*
 * Adds to a box item's cell what something wearable needs: level, effects, requisites and the
 * button to equip it. Populate lets the base class go first, then fills the labels and has
 * PopulateRequisites store the gender and alignment that EquipItem later compares with the
 * selected candidate. While enabled, the cell listens to OnItemEquipped, so putting on one item
 * also updates the cell of the one it replaces.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Something to wear: its level, what it does now, whom it suits, and the button to put it on.</summary>
public sealed class EnchantmentInfoGridItem : GachaBoxItemIconAndLabel
{
    public Text nameLabel = null!;
    public Text infoLabel = null!;

    /// <summary>What each copy does.</summary>
    public Text effectLabel = null!;
    public Text levelLabel = null!;
    public Text CurrentBonusLabel = null!;

    /// <summary>Holds a sign for everything that a candidate must be to wear it.</summary>
    public SceneObject RequisitesGrid = null!;
    public Template requisiteTemplate = null!;
    public SceneObject EquipButton = null!;
    public Text EquipButtonText = null!;

    /// <summary>
    /// Null when the item doesn't ask for it; then EquipItem skips that check.
    /// </summary>
    string? _gender;
    string? _alignment;

    static EnchantmentManager enchantment => EnchantmentManager.instance;

    string itemName => EnchantmentManager.GetItemName(m_boxItemConfig);

    bool isEquipped => enchantment.equipedItem?.name == m_boxItemConfig.name;

    public override void Populate(string gachaBoxName, GachaBoxItemConfig boxItemConfig)
    {
        base.Populate(gachaBoxName, boxItemConfig);
        if (m_rewardToDisplay != null)
        {
            nameLabel.Value = RewardHelper.LocalizeRewardName(m_rewardToDisplay) ?? "";
            levelLabel.Value = LocalizationManager.instance.GetText("enchantment_level", new() { ["level"] = Digits(enchantment.GetLevelForItem(itemName)) });
            infoLabel.Value = Describe(m_rewardToDisplay);
            var effects = DescribeOne(itemName);
            // With no effects to describe, the label stays empty instead of showing the sentence
            // around nothing.
            effectLabel.Value = effects == "" ? "" : LocalizationManager.instance.GetText("enchantment_each", new() { ["effects"] = effects });
        }
        PopulateRequisites();
        // Only what was pulled at least once can be put on.
        EquipButton.SetActive(GetPulledCount() > 0);
        RefreshEquipped();
        RefreshPullCount(false);
    }

    /// <summary>Only whom it suits can wear it.</summary>
    public void EquipItem()
    {
        // Without a user or a candidate this is null, which fails any requisite but lets through
        // an item that has none. Alignment is checked first, so if both are wrong only that one is
        // named.
        var candidate = UserManager.instance.GetUser(GameMode.UserEvent)?.selectedCandidate;
        if (_alignment != null && candidate?.alignment != _alignment)
            Refuse(_alignment);
        else if (_gender != null && candidate?.gender != _gender)
            Refuse(_gender);
        else if (!isEquipped)
            enchantment.EquipItem(m_boxItemConfig);
    }

    protected override void OnEnable()
    {
        EnchantmentManager.OnItemEquipped.Add(RefreshEquipped);
        // Catches up on a change that happened while the cell was disabled and not listening.
        RefreshEquipped();
    }

    protected override void OnDisable() => EnchantmentManager.OnItemEquipped.Remove(RefreshEquipped);

    void RefreshEquipped()
    {
        EquipButtonText.Value = LocalizationManager.instance.GetText(isEquipped ? "equipped_enchant" : "equip_enchant");
        // Rewards of another type leave the bonus label as it is.
        if (m_rewardToDisplay is { type: RewardType.Item })
            CurrentBonusLabel.Value = DescribeBonus();
    }

    void PopulateRequisites()
    {
        // Signs from an earlier Populate would otherwise pile up.
        RequisitesGrid.DestroyChildren();
        // Only the first entry of the prereqs counts.
        var prereqs = m_rewardToDisplay is { type: RewardType.Item } ? ItemManager.instance.GetItemConfig(itemName)?.prereqs?.FirstOrDefault() : null;
        (_gender, _alignment) = (prereqs.Written("gender"), prereqs.Written("alignment"));
        foreach (var requisite in new[] { _gender, _alignment })
        {
            // Null and other values get no sign.
            if (requisite is "male" or "female" or AlignmentUtil.CONSERVATIVE_ALIGNMENT or AlignmentUtil.LIBERAL_ALIGNMENT)
                requisiteTemplate.Build(RequisitesGrid).GetComponent<Image>()!.Sprite = SpriteManager.instance.GetSprite("enchant_" + requisite);
        }
    }

    /// <summary>What all of it does together; "" where there is nothing to say in a number.</summary>
    string DescribeBonus()
    {
        if (GetPulledCount() == 0)
            return "";
        // Copies times level: 3 copies at level 2 count 6 times, so a percent of 1.5 gives "9%".
        // If the item is worn and the box's multiplier is 2, it is 12 times and "18%".
        var times = GetPulledCount() * enchantment.GetLevelForItem(itemName);
        if (isEquipped)
            times *= GachaBoxManager.instance.GetGachaBoxConfig(0)?.enchantmentItemMultiplier ?? 1;
        // Each number found replaces the one before, so the last option of the last effect that
        // has one is shown; they aren't added up.
        var bonus = "";
        foreach (var effect in ItemManager.instance.GetItemConfig(itemName)?.effects ?? [])
        {
            var options = effect.effectOptions;
            if (options.Number("percent") is { } percent)
                bonus = Percent(percent * times);
            if (options.Whole("amount") is { } amount)
                bonus = Digits(amount * times);
            // For AddPrestigeBonus the product is divided by 100: a bonus of 50 counted 6 times
            // gives "3%", where another effect type would give "300%".
            if (options.Number("bonus") is { } each)
                bonus = Percent(each * times / (effect.effectType == "AddPrestigeBonus" ? 100 : 1));
        }
        return bonus;
    }

    static void Refuse(string who) => DialogHelper.DisplayAlert("CantEquip", new() { ["who"] = who }, null);

    /// <summary>Never more than it is.</summary>
    static string Percent(float value) => (Math.Truncate(Math.Abs((double)value) * 100) / 100).ToString(CultureInfo.InvariantCulture) + "%";

    static string Digits(int number) => number.ToString(CultureInfo.InvariantCulture);
}
