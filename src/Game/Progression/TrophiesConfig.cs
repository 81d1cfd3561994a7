namespace Quillfen;

/// <summary>The achievements of a game mode.</summary>
public sealed class TrophiesConfig
{
    public List<TrophyItemConfig> trophyItems = [];
}

public sealed class TrophyItemConfig
{
    /// <summary>Its texts and pictures are named after it.</summary>
    public string name = "";
    public string type = "";
    /// <summary>Pays without being asked.</summary>
    public bool autoClaim;
    public bool secret;
    /// <summary>One for each tier, and as many rewards.</summary>
    public List<Parameters> objectives = [];
    public List<RewardConfig> rewards = [];
}
