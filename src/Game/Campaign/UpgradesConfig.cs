namespace Quillfen;

/// <summary>The upgrades of a game mode, listed by the files that hold them.</summary>
public sealed class UpgradesConfig
{
    /// <summary>The candidate level at which the player may buy all at once.</summary>
    public int buyAllUnlockLevel;
    public BigInteger? postAscensionCostMultiplier;
    public List<string> upgrades = [];
}

public sealed partial class UpgradeItemConfig
{
    /// <summary>Its texts and pictures are named after it.</summary>
    public string name = "";
    /// <summary>Amounts by resource; all of them are due.</summary>
    public Dictionary<string, BigInteger> cost = [];
    public bool secret;
    /// <summary>Outlives a retirement.</summary>
    public bool permanent;
    public List<Parameters>? prereqs;
    public string? effectType;
    public Parameters? effectOptions;
}
