namespace Quillfen;

/// <summary>The gear shop with its offer of the day.</summary>
public sealed class GearShopConfig
{
    /// <summary>The time of day, UTC, at which the offer ends; the date doesn't count.</summary>
    public DateTime targetOfferResetTime;
    /// <summary>The price of the offer by rarity.</summary>
    public List<GearExchange> targetExchangeValues = [];
    /// <summary>How many spare pieces an exchange takes, by rarity.</summary>
    public List<GearExchange> exchanges = [];
    public string? defaultResourceFilter;
    public List<ShopItemConfig> items = [];
}

public sealed class GearExchange
{
    public GearRarity type;
    public int amount;
}
