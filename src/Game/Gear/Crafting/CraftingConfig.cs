namespace Quillfen;

/// <summary>What can be made out of what. Gambling uses the same recipes with uncertain rewards.</summary>
public sealed class CraftingConfig
{
    public List<Parameters>? prereqs;
    public List<CraftingRecipeConfig> recipes = [];
}

public sealed class CraftingRecipeConfig
{
    public string name = "";
    public List<Parameters>? prereqs;
    public List<CostConfig>? costs;
    public List<RewardConfig> rewards = [];

    public bool IsActive() => PrerequisiteHelper.CheckPrerequisites(prereqs);

    /// <summary>How often it can be made at once before the player has no more room for what it gives.</summary>
    public int GetLimit() => rewards.Select(RewardHelper.GetMostAtOnce).Append(RewardHelper.GetRewardsLimit(rewards)).Min();
}
