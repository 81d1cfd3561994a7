namespace Quillfen;

/// <summary>What it takes to raise the items of an event.</summary>
public sealed class EnchantmentConfig
{
    public List<EnchantmentRecipeConfig> recipes = [];
}

public sealed class EnchantmentRecipeConfig
{
    /// <summary>The rarity.</summary>
    public string name = "";
    /// <summary>Which resources pay. How much is worked out from the level.</summary>
    public List<CostConfig> costs = [];
    public int baseValue;
    public float expMultiplier;
}
