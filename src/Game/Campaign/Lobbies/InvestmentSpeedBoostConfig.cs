namespace Quillfen;

/// <summary>The boost of all production that taps keep alive. Durations are whole seconds.</summary>
public sealed class InvestmentSpeedBoostConfig
{
    public List<Parameters>? prereqs;
    public int defaultBoostDuration;
    /// <summary>The most time left that taps can build up.</summary>
    public int maxBoostDuration;
    /// <summary>What one tap adds.</summary>
    public int interactBoostDuration;
    public int cooldownDuration;
    /// <summary>What the tutorial of the boost offers for sale.</summary>
    public string? tutorialShopItem;
    /// <summary>Any of these unlocks the boost, and they work while it runs.</summary>
    public List<string> speedBoostItems = [];
    /// <summary>Items that every player is topped up to.</summary>
    public Dictionary<string, int>? autoGrantItems;
    public List<TimeWarpPack> timeWarpPacks = [];
}

/// <summary>A stock of time warps for sale.</summary>
public sealed class TimeWarpPack
{
    public string name = "";
    /// <summary>The seconds of one time warp.</summary>
    public int period;
    public int amount;
    /// <summary>How often it can be bought while the stock is empty.</summary>
    public int maxPurchaseAmount;
}
