using System.Globalization;

namespace Quillfen;

/// <summary>Spare pieces of a rarity, and what so many of them become.</summary>
public sealed class NewGearExchangeShopGridItem : NewGearGroupGridItem
{
    public Text rarityLabel = null!;

    /// <summary>In the colours of the rarity.</summary>
    public Image rarityFrame = null!;

    /// <summary>How many the player has to trade.</summary>
    public Text amountLabel = null!;

    public override void Populate(ShopItemConfig newConfig, string newOrigin, string prefabName, ShopSection newSection)
    {
        base.Populate(newConfig, newOrigin, prefabName, newSection);
        rarityLabel.Value = LocalizationManager.instance.GetGearRarityName(config.rarityExchange);
        rarityFrame.Sprite = "hero-" + config.rarityExchange;
    }

    public override void Refresh()
    {
        base.Refresh();
        amountLabel.Value = "x" + gear.GetExtraItemsAmountByRarity(config.rarityExchange).ToString(CultureInfo.InvariantCulture);
    }
}
