namespace Quillfen;

public enum LootType
{
    None = 0,
    BankedPrestige = 1,
    Resource = 2,
    TimeWarp = 3,
}

/// <summary>A prize whose size follows the player's progress.</summary>
public sealed class LootConfig
{
    /// <summary>The weight in its table; without one the entry never wins.</summary>
    public float odds;
    public LootType type;
    public Parameters? parameters;
}

public sealed class LootTableConfig
{
    public string name = "";
    public List<LootConfig> loots = [];
}
