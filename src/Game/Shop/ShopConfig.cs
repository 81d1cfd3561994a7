namespace Quillfen;

/// <summary>The catalogue of the shop by section. Names are unique across all of it.</summary>
public sealed class ShopConfig
{
    public bool displayAllShopGroupsOpen;
    public List<ShopItemConfig>? featuredShopItems;
    public List<ShopItemConfig>? consumableShopItems;
    public List<ShopItemConfig>? permanentShopItems;
    public List<ShopItemConfig>? hardCurrencyShopItems;
    /// <summary>The headers of the sections, in the order in which they are shown.</summary>
    public List<ShopItemConfig>? shopGroupGridItems;
    public List<ShopItemConfig>? politicianGroupGridItems;
    /// <summary>What other features sell by name.</summary>
    public List<ShopItemConfig>? nonGroupedItems;
}

/// <summary>The shop that takes what contracts pay.</summary>
public sealed class ContractShopConfig
{
    public string? panelDescriptionKey;
    public List<ShopItemConfig> items = [];
}

/// <summary>The boxes whose content changes by and by.</summary>
public sealed class ShopScalableBoxesConfig
{
    public List<ScalableBoxConfig> boxes = [];
}

public sealed class ScalableBoxConfig
{
    public string boxName = "";
    /// <summary>Seconds until the next reward takes its turn.</summary>
    public int loopTime;
}
