/*
 * Ties a shop poster to a box configuration, and redraws its picture and words whenever a refresh
 * reports that the offer has rotated.
 */
namespace Quillfen;

/// <summary>A poster whose offer changes every few hours.</summary>
public sealed class ShopScalableGridItem : ShopGridItem
{
    ScalableBoxConfig? m_boxConfig;

    public override bool IsOnOffer() => m_boxConfig != null && base.IsOnOffer();

    public override void Populate(ShopItemConfig newConfig, string origin, bool isFeaturedItem)
    {
        // Set before the base call, which ends in Refresh: with the box still null, that would
        // return at once and leave the buy button's price and the countdown as they were.
        m_boxConfig = newConfig.hideInStore ? null : newConfig.FindBox();
        base.Populate(newConfig, origin, isFeaturedItem);
        if (m_boxConfig == null && !newConfig.hideInStore)
            DisableItem();
    }

    public override void Refresh()
    {
        if (m_boxConfig == null)
            return;
        // Rotates first, so that the price and countdown below are read afterwards.
        if (shopItemConfig.TryRotate(m_boxConfig))
        {
            PopulateBackgroundAndIcon();
            PopulateTitleAndDesc();
        }
        base.Refresh();
    }

    public override string GetIconSpriteName() => shopItemConfig.GetRewardSpriteName();

    public override void PopulateTitleAndDesc()
    {
        titleLabel.Value = shopItemConfig.GetLocalizedRewardName();
        descriptionLabel.Value = shopItemConfig.GetLocalizedRewardDescription();
    }
}
