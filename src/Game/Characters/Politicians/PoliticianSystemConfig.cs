namespace Quillfen;

/// <summary>How politicians rise, and when the player is reminded of those still waiting in their boxes.</summary>
public sealed class PoliticianSystemConfig
{
    /// <summary>So many owed pulls are worth an alert after an election.</summary>
    public int PendingPullAlert;
    /// <summary>Candidates stay at level 1.</summary>
    public bool lockDefaultCandidateLevel;
    public int ShopCardRotationTime;
    /// <summary>One for each rarity.</summary>
    public List<PoliticianRecipeConfig> Recipes = [];
    public List<Parameters>? prereqs;
}

public sealed class PoliticianRecipeConfig
{
    /// <summary>The rarity.</summary>
    public string name = "";
    /// <summary>What the step up from each level costs, beginning with level 0.</summary>
    public List<List<CostConfig>> costs = [];
    public int maxLevel;
}
