/*
 * Looks up endorsements and skills by name and sums their learned levels. PreInitialize clears and
 * refills the three dictionaries from the config, so look-ups find nothing before it has run.
 * Levels are read from the saved profile, not from appliedSkills, so a learned skill counts here
 * even while it has no effect. A missing user or endorsement makes the sums 0.
 */
namespace Quillfen;

/// <summary>The endorsements and their skills by name, and how much of them is learned.</summary>
public sealed partial class EndorsementManager
{
    readonly Dictionary<string, EndorsementConfig> endorsementConfigsByName = [];
    readonly Dictionary<string, EndorsementConfig> endorsementConfigsBySkillName = [];
    readonly Dictionary<string, EndorsementSkillConfig> endorsementSkillConfigsByName = [];

    public List<EndorsementConfig>? GetEndorsementConfigs()
    {
        if (config == null)
            Log.Warning("Config is not set.");
        return config?.endorsements;
    }

    /// <summary>Null when there are none.</summary>
    public List<EndorsementConfig>? GetAvailableEndorsementConfigs() => GetEndorsementConfigs()?.FindAll(IsAvailable) is { Count: > 0 } available ? available : null;

    public EndorsementConfig? GetEndorsementConfig(string endorsementName) =>
        Find(endorsementConfigsByName, endorsementName, $"Cannot find endorsement config for {endorsementName}.");

    public EndorsementConfig? GetEndorsementConfigBySkill(string skillName) =>
        Find(endorsementConfigsBySkillName, skillName, $"Cannot find endorsement config for {skillName}.");

    public EndorsementSkillConfig? GetEndorsementSkillConfig(string skillName) =>
        Find(endorsementSkillConfigsByName, skillName, $"Cannot find endorsement skill config for {skillName}.");

    /// <summary>The learned levels by skill, as they are saved.</summary>
    public Dictionary<string, int>? GetEndorsementSkills() => UserManager.instance.GetUser(GameMode.None) is { } user ? user.endorsements ??= [] : null;

    /// <summary>
    /// The saved number as it stands, 0 for an unknown skill or no user. It may lie above the
    /// levels that the config has; SumLevels and ApplyEndorsementSkill cap it.
    /// </summary>
    public int GetEndorsementSkillLevel(string skillName) => GetEndorsementSkills()?.GetValueOrDefault(skillName) ?? 0;

    /// <summary>The learned levels of an endorsement's basic skills. Others ask for them.</summary>
    public int GetEndorsementAmount(EndorsementConfig? endorsement) => SumLevels(endorsement, skill => skill.type != EndorsementSkillType.SUPER);

    public int GetEndorsementAmount(string endorsementName) => GetEndorsementAmount(GetEndorsementConfig(endorsementName));

    public int GetAllEndorsementAmount(EndorsementConfig? endorsement) => SumLevels(endorsement, _ => true);

    /// <summary>
    /// Each entry in levels is the price of one level, so their count is the highest level. Super
    /// skills are included, which pairs this with GetAllEndorsementAmount, not with
    /// GetEndorsementAmount.
    /// </summary>
    public int GetMaxEndorsementAmount(EndorsementConfig? endorsement) => endorsement?.skills.Sum(skill => skill.levels.Count) ?? 0;

    public int GetMaxEndorsementAmount(string endorsementName) => GetMaxEndorsementAmount(GetEndorsementConfig(endorsementName));

    /// <summary>
    /// Sums basic skills only, and only in endorsements whose prerequisites are met now.
    /// </summary>
    public int GetAllEndorsementAmounts() => GetAvailableEndorsementConfigs()?.Sum(GetEndorsementAmount) ?? 0;

    /// <summary>Further points would buy nothing.</summary>
    public bool HasLearnedAll() =>
        GetAvailableEndorsementConfigs()?.TrueForAll(endorsement => GetAllEndorsementAmount(endorsement) >= GetMaxEndorsementAmount(endorsement)) == true;

    static bool IsAvailable(EndorsementConfig endorsement) => PrerequisiteHelper.CheckPrerequisites(endorsement.prereqs);

    /// <summary>
    /// A null name is looked up as an empty one, since a dictionary throws on a null key. A miss is
    /// logged, so code that words its own complaint reads the dictionary directly.
    /// </summary>
    static T? Find<T>(Dictionary<string, T> configs, string? name, string complaint) where T : class
    {
        var found = configs.GetValueOrDefault(name ?? "");
        if (found == null)
            Log.Warning(complaint);
        return found;
    }

    /// <summary>
    /// A saved level counts only as far as the config has levels: 5 saved for a skill of 3 adds 3.
    /// </summary>
    int SumLevels(EndorsementConfig? endorsement, Func<EndorsementSkillConfig, bool> counts) =>
        endorsement?.skills.Where(counts).Sum(skill => Math.Min(GetEndorsementSkillLevel(skill.name), skill.levels.Count)) ?? 0;
}
