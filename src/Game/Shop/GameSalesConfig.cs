namespace Quillfen;

public enum GameSaleItemType
{
    None = 0,
    IAP = 1,
    Shop = 2,
    Claim = 3,
}

public enum GameSaleItemAction
{
    None = 0,
    GoToShop = 1,
    GoToEvent = 2,
}

/// <summary>Offers that come to the player, one after another.</summary>
public sealed class GameSalesConfig
{
    public List<Parameters>? prereqs;
    /// <summary>The fewest seconds between two of them.</summary>
    public int interstitialCooldown;
    /// <summary>The first one with something to offer wins.</summary>
    public List<GameSaleChainConfig> saleChains = [];
    public SurfacingSaleConfig? surfacingSales;
}

public sealed class GameSaleChainConfig
{
    public string name = "";
    public string? type;
    public List<GameSaleConfig> sales = [];
}

/// <summary>Sales that take turns when no chain has anything to offer.</summary>
public sealed class SurfacingSaleConfig
{
    public string name = "";
    public List<GameSaleConfig> sales = [];
}

public sealed class GameSaleConfig
{
    /// <summary>Unique among those of all chains.</summary>
    public string name = "";
    public List<Parameters>? prereqs;
    public List<GameSaleItemConfig> saleItems = [];
    public bool overrideCooldown;
    public int interstitialCooldownOverride;
    public string? zararOda_sprite;
    public string? backgound_sprite;
}

public sealed class GameSaleItemConfig
{
    public GameSaleItemType type;
    public GameSaleItemAction action;
    /// <summary>The first one that can be bought is offered.</summary>
    public List<string>? iapBundles;
    public List<string>? shopHighlights;
    public List<RewardConfig>? claimableRewards;
}
