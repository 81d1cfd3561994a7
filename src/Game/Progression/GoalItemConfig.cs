namespace Quillfen;

/// <summary>What missions and trophies have in common: tiers, each with an objective and a reward.</summary>
public abstract class GoalItemConfig
{
    /// <summary>Its texts and pictures are named after it, and the profile knows it by that name.</summary>
    public string name = "";
    public string type = "";
    public bool secret;
    /// <summary>One for each tier, and as many rewards.</summary>
    public List<Parameters>? objectives;
    public List<RewardConfig>? rewards;
}
