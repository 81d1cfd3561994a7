namespace Quillfen;

/// <summary>The skills that a growing following buys, and what each further point of them takes.</summary>
public sealed class EndorsementsConfig
{
    /// <summary>The prestige for the first point.</summary>
    public BigInteger pointsBase;
    /// <summary>How much more each further point takes, on the scale of the gameplay stats.</summary>
    public BigInteger pointsGrowth;
    public int pointsMax;
    public List<EndorsementConfig> endorsements = [];
}

public sealed class EndorsementConfig
{
    public string name = "";
    public List<Parameters>? prereqs;
    public List<EndorsementSkillConfig> skills = [];
}

public sealed class EndorsementSkillConfig
{
    /// <summary>Unique among the skills of all endorsements.</summary>
    public string name = "";
    /// <summary>"basic" or "super".</summary>
    public string type = "";
    /// <summary>The price of each level in points.</summary>
    public List<int> levels = [];
    public List<Parameters>? prereqs;
    public string effectType = "";
    public Parameters? effectOptions;
}
