namespace Quillfen;

/// <summary>Shows what the candidate wears, and leads to the wardrobe.</summary>
public sealed class EnchantmentButton : BaseFeatureButton
{
    [Missing("Empty Image Reference")]
    public Image rarityBackground = null!;

    string _equip = "";
    string _equiped = "";

    public override void Refresh()
    {
        if (!EnchantmentManager.instance.IsEnabled())
        {
            Object.SetActive(false);
            return;
        }
        var item = EnchantmentManager.instance.equipedItem;
        iconSprite = item == null ? "empty_equipment" : RewardHelper.GetRewardIcon(item.rewards.FirstOrDefault()) ?? "";
        labelText = item == null ? _equip : _equiped;
        rarityBackground.Sprite = item == null ? "" : SpriteManager.instance.GetGachaBoxGridItemBackground(item.rarity);
        Object.SetActive(true);
    }

    /// <summary>The list is long: it goes to what is worn, or else to the first thing that one has.</summary>
    public override void OnClick()
    {
        var boxes = GachaBoxManager.instance;
        if (!EnchantmentManager.instance.IsEnabled() || !boxes.IsEnabled() || boxes.GetGachaBoxConfig(0) is not { } box)
            return;
        var item = EnchantmentManager.instance.equipedItem ?? box.boxItems.Find(item => boxes.GetPullsLeftForBoxItem(item, box.name) < item.count);
        GachaBoxInfoDialog.Open(box.name, item?.name);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        rarityBackground.Object.SiblingIndex = 0; // Behind the badge.
        _equip = LocalizationManager.instance.GetText("EnchantmentButtonLabelEquip");
        _equiped = LocalizationManager.instance.GetText("EnchantmentButtonLabelEquiped");
    }
}
