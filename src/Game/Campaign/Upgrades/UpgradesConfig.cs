namespace Quillfen;

/// <summary>The upgrades of a game mode, listed by the files that hold them.</summary>
public sealed class UpgradesConfig
{
    /// <summary>The candidate level at which the player may buy all at once.</summary>
    public int buyAllUnlockLevel;
    /// <summary>How many times as much each upgrade costs after an ascension; without it they cost the same.</summary>
    public BigInteger? postAscensionCostMultiplier;
    public List<string> upgrades = [];
}

public sealed partial class UpgradeItemConfig
{
    /// <summary>Its texts and pictures are named after it.</summary>
    public string name = "";
    /// <summary>Amounts by resource; all of them are due.</summary>
    public Dictionary<string, BigInteger>? cost;
    public bool secret;
    /// <summary>Outlives a retirement.</summary>
    public bool permanent;
    public List<Parameters>? prereqs;
    /// <summary>Without one it isn't offered.</summary>
    public string? effectType;
    public Parameters? effectOptions;

    Dictionary<string, BigInteger>? m_adjustedCost;

    /// <summary>The price now, by resource.</summary>
    public Dictionary<string, BigInteger>? adjustedCost
    {
        get
        {
            if (UpgradeManager.instance.config is not { } config)
                return cost;
            return m_adjustedCost ??= config.postAscensionCostMultiplier is { } times && times > 0 && AscensionManager.instance.IsPostAscension()
                ? (cost ?? []).ToDictionary(price => price.Key, price => price.Value * times)
                : cost;
        }
    }

    /// <summary>The first part of the price that isn't nothing; the row shows it.</summary>
    public (string type, BigInteger amount) GetMainCost()
    {
        foreach (var (type, amount) in adjustedCost ?? [])
        {
            if (amount > 0)
                return (type, amount);
        }
        return (ResourceType.POINTS, 0);
    }

    public bool HasEventResourceCost() => cost?.Keys.Any(ResourceManager.IsEventResource) == true;

    /// <summary>To be called when the player may have ascended.</summary>
    public void ResetAdjustedCost() => m_adjustedCost = null;
}
