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

    public override void OnClick()
    {
        if (EnchantmentManager.instance.IsEnabled() && GachaBoxManager.instance.IsEnabled() && GachaBoxManager.instance.GetGachaBoxConfig(0) is { } box)
            GachaBoxInfoDialog.Open(box.name, EnchantmentManager.instance.equipedItem?.name);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        rarityBackground.Object.SiblingIndex = 0; // Behind the badge.
        _equip = LocalizationManager.instance.GetText("EnchantmentButtonLabelEquip");
        _equiped = LocalizationManager.instance.GetText("EnchantmentButtonLabelEquiped");
    }
}
