namespace Quillfen;

/// <summary>What a level brings: one more of the worn item's strength.</summary>
public sealed class EnchantmentRewardGridItem : IconAndLabelBehaviour
{
    public void Populate()
    {
        iconSprite = RewardHelper.GetRewardIcon(EnchantmentManager.instance.equipedItem?.rewards.FirstOrDefault()) ?? "";
        labelText = "+1";
    }
}
