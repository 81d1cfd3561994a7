namespace Quillfen;

/// <summary>What can be made out of what. Gambling uses the same recipes with uncertain rewards.</summary>
public sealed class CraftingConfig
{
    public List<Parameters>? prereqs;
    public List<CraftingRecipeConfig> recipes = [];
}

public sealed partial class CraftingRecipeConfig
{
    public string name = "";
    public List<Parameters>? prereqs;
    public List<CostConfig>? costs;
    public List<RewardConfig> rewards = [];
}
