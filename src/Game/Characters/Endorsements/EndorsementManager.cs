namespace Quillfen;

/// <summary>
/// The skills that a following brings: famous friends teach them for points, and give every point back. A point is earned with each threshold that the
/// player's prestige passes. What is learned is saved level by level; what is applied follows from it. The look-ups and sums are in
/// EndorsementManager.Catalogue.cs, learning and taking back in EndorsementManager.Skills.cs.
/// </summary>
public sealed partial class EndorsementManager : ManagerSingleton<EndorsementManager>
{
    /// <summary>Seconds between two looks at what a retirement would bring.</summary>
    const float UPDATE_INTERVAL = 1;

    /// <summary>Raised with a skill that was learned or lost a level.</summary>
    public readonly Callbacks<EndorsementSkillConfig> skillUpdatedCallbacks = new();

    public readonly Callbacks pointsReclaimedCallbacks = new();

    /// <summary>The next threshold, and the step that led to it.</summary>
    BigInteger m_cachedRequiredPrestige;
    BigInteger m_cachedPrestigeRequiredForTier;
    readonly Interval m_updates = new(UPDATE_INTERVAL);

    public EndorsementsConfig? config { get; private set; }

    /// <summary>By skill: the level that has its effect.</summary>
    public Dictionary<string, int> appliedSkills { get; } = [];
    public Dictionary<string, EndorsementEffect> appliedEffects { get; } = [];

    public int totalPoints { get; private set; }

    /// <summary>What a retirement now would add.</summary>
    public int potentialPoints { get; private set; }

    /// <summary>Only what has an effect is paid for.</summary>
    public int spentPoints { get; private set; }

    public int GetAvailablePoints() => totalPoints - spentPoints;

    public bool ArePointsMaxedOut() => config != null && totalPoints >= config.pointsMax;

    /// <summary>There is something to spend points on, and there are points.</summary>
    public bool IsReady() => initialized && totalPoints > 0 && GetAvailableEndorsementConfigs() != null;

    public void ComputeTotalPoints()
    {
        totalPoints = potentialPoints = 0;
        if (config == null)
        {
            Log.Warning("Unable to compute total points, config is null.");
            return;
        }
        m_cachedRequiredPrestige = m_cachedPrestigeRequiredForTier = config.pointsBase;
        totalPoints = PassThresholds(config, ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE));
    }

    public void ComputePotentialPoints()
    {
        if (config == null)
            Log.Warning("Unable to compute potential points, config is null.");
        else if (m_cachedPrestigeRequiredForTier > 0)
            potentialPoints += PassThresholds(config, ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE) + RetirementManager.instance.prestigeInBank);
    }

    /// <summary>Prestige came without a retirement.</summary>
    public void OnPrestigeCurrencyChanged()
    {
        ComputeTotalPoints();
        ComputePotentialPoints();
        if (UpgradesDialog.instance != null)
            UpgradesDialog.instance.OnPrestigeCurrencyChanged();
    }

    /// <summary>Tells of the points that the retirement brings. They come with the restart after it.</summary>
    public void OnRetire()
    {
        var retirement = new EconomyAnalyticsEvent { type = "Endorsement", summary = "prestige", context = "MoreDialog_Retire" };
        totalPoints += potentialPoints;
        AnalyticsHelper.TrackEvent(retirement);
        totalPoints -= potentialPoints;
    }

    // ---- Life ----

    public override Steps PreInitialize()
    {
        endorsementConfigsByName.Clear();
        endorsementConfigsBySkillName.Clear();
        endorsementSkillConfigsByName.Clear();
        config = LoadModeConfig("endorsements", template => template.GetEndorsementsConfig());
        if (config == null)
        {
            Log.Error("Unable to load endorsements config.");
            yield break;
        }
        foreach (var endorsement in config.endorsements)
        {
            endorsementConfigsByName[endorsement.name] = endorsement;
            foreach (var skill in endorsement.skills)
            {
                endorsementConfigsBySkillName[skill.name] = endorsement;
                endorsementSkillConfigsByName[skill.name] = skill;
            }
        }
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        ComputeTotalPoints();
        ApplyEndorsementSkillsFromUserModel();
    }

    protected override void TearDown() => ResetAppliedEndorsementSkills(false);

    protected override void Update()
    {
        if (initialized && config != null && GameManager.IsReady() && m_updates.IsOver())
            ComputePotentialPoints();
    }

    /// <summary>Counts the thresholds that this much prestige passes beyond those passed before. Each step is so much longer than the last one.</summary>
    int PassThresholds(EndorsementsConfig config, BigInteger prestige)
    {
        var passed = 0;
        while (prestige >= m_cachedRequiredPrestige && totalPoints + potentialPoints + passed < config.pointsMax)
        {
            passed++;
            m_cachedPrestigeRequiredForTier = m_cachedPrestigeRequiredForTier * config.pointsGrowth / GameManager.GetDefaultGameStatDenominator();
            m_cachedRequiredPrestige += m_cachedPrestigeRequiredForTier;
        }
        return passed;
    }
}
