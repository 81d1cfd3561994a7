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

    public EndorsementSkillConfig? GetSkillConfig(string skillName) => skills.Find(skill => skill.name == skillName);
}

public static class EndorsementSkillType
{
    public const string BASIC = "basic";
    public const string SUPER = "super";
}

public sealed class EndorsementSkillConfig
{
    /// <summary>Unique among the skills of all endorsements.</summary>
    public string name = "";
    /// <summary>One of <see cref="EndorsementSkillType"/>. The levels of super skills don't count towards what others need.</summary>
    public string type = "";
    /// <summary>The price of each level in points.</summary>
    public List<int> levels = [];
    public List<Parameters>? prereqs;
    public string effectType = "";
    public Parameters? effectOptions;

    /// <summary>So many levels of that endorsement must be learned first; 0 for none.</summary>
    public int GetRequiredEndorsementAmount(string requiredEndorsementName) =>
        requiredEndorsementName == "" ? 0 : PrerequisiteHelper.GetPrerequisites(prereqs, PrerequisiteType.ENDORSEMENT_AMOUNT)?
            .Where(prereq => DictParserUtil.ParseString(prereq) == requiredEndorsementName)
            .Select(prereq => DictParserUtil.ParseInt(prereq))
            .FirstOrDefault(amount => amount > 0) ?? 0;
}
