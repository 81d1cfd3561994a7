namespace Quillfen;

/// <summary>
/// The player's currencies: how much there is of each in each game mode, and the one way to change it. What fills up by itself is in
/// ResourceManager.Generators.cs, the buy amount of the investment rows in ResourceManager.BuyAmount.cs. Nothing here saves; who changes something does.
/// </summary>
public sealed partial class ResourceManager : ManagerSingleton<ResourceManager>
{
    /// <summary>Raised with the change of an event resource.</summary>
    public readonly Callbacks<BigInteger> eventResourceModifiedCallbacks = new();

    public List<string> eventResourceTypes { get; } = [];
    public List<string> generatedResourceTypes { get; } = [];
    public List<string> ascensionResourceTypes { get; } = [];
    public List<ResourceItemConfig> resourceItemConfigs { get; private set; } = [];
    public Dictionary<string, ResourceItemConfig> resourceItemConfigsByType { get; } = [];

    /// <summary>What active resources do for the player, by type.</summary>
    public Dictionary<string, List<BaseEffect>> appliedEffects { get; } = [];

    // ---- Amounts ----

    /// <summary>Zero for what the player never had. None means the mode being played; some resources are the same in all modes.</summary>
    public BigInteger GetResource(string resourceType, GameMode gameMode) =>
        UserManager.instance.GetUser(ModeOf(resourceType, gameMode))?.resources?.GetValueOrDefault(resourceType) ?? 0;

    /// <summary>What the player holds in the mode being played.</summary>
    public BigInteger GetResourceAmount(string resourceType) => GetResource(resourceType, GameMode.None);

    public bool HasResourceAmount(string resourceType, BigInteger amount) => GetResourceAmount(resourceType) >= amount;

    public bool HasResourceAmounts(Dictionary<string, BigInteger>? amounts)
    {
        foreach (var (type, amount) in amounts ?? [])
        {
            if (!HasResourceAmount(type, amount))
                return false;
        }
        return true;
    }

    /// <summary>Puts the amount into the profile, without any of the bookkeeping that <see cref="ModifyResource"/> does.</summary>
    public void SetResource(string resourceType, BigInteger resourceValue, GameMode gameMode)
    {
        if (UserManager.instance.GetUser(ModeOf(resourceType, gameMode)) is { } user)
            (user.resources ??= [])[resourceType] = resourceValue;
    }

    /// <summary>
    /// Adds to an amount, or takes from it, and answers whether all of it was added or taken. Gains count in the statistics of the resource, once more for
    /// each suffix. Whoever takes must have asked whether there is enough: an amount never falls below zero.
    /// </summary>
    public bool ModifyResource(string resourceType, BigInteger? delta, IReadOnlyList<string?>? statsSuffixes = null, GameMode gameMode = GameMode.None)
    {
        if (string.IsNullOrEmpty(resourceType))
            Log.Warning("ModifyResource: resource type is null or empty.");
        else if (delta is not { } change)
            Log.Warning("ModifyResource: delta is null.");
        else if (!resourceItemConfigsByType.ContainsKey(resourceType))
            Log.Warning("ModifyResource: resourceItemConfig of " + resourceType + " is null.");
        else if (UserManager.instance.GetUser(ModeOf(resourceType, gameMode)) == null)
            Log.Warning($"ModifyResource: there is no profile in mode {gameMode} to keep {resourceType} in.");
        else
            return Modify(resourceType, change, statsSuffixes, ModeOf(resourceType, gameMode));
        return false;
    }

    /// <summary>Answers whether all amounts were changed.</summary>
    public bool ModifyResources(Dictionary<string, BigInteger>? deltas, IReadOnlyList<string?>? statsSuffixes, bool subtract, GameMode gameMode)
    {
        var all = true;
        foreach (var (type, delta) in deltas ?? [])
            all &= ModifyResource(type, subtract ? -delta : delta, statsSuffixes, gameMode);
        return all;
    }

    /// <summary>All amounts as they are now.</summary>
    public Dictionary<string, BigInteger> CloneResources() => resourceItemConfigsByType.Keys.ToDictionary(type => type, GetResourceAmount);

    public static void AccumulateResources(Dictionary<string, BigInteger>? resources, Dictionary<string, BigInteger>? delta)
    {
        if (resources == null)
            return;
        foreach (var (type, amount) in delta ?? [])
            resources[type] = resources.GetValueOrDefault(type) + amount;
    }

    public BigInteger GetResourceAllTimeEarned(string resourceType) => AllTime(resourceType, "");

    public BigInteger GetResourceAllTimeSpent(string resourceType) => AllTime(resourceType, StatConstants.SUF_SPENT);

    // ---- Kinds of resources ----

    public ResourceItemConfig? GetResourceItemConfig(string? resourceType) =>
        string.IsNullOrEmpty(resourceType) ? null : resourceItemConfigsByType.GetValueOrDefault(resourceType);

    public bool IsResourceActive(string? resourceType) => GetResourceItemConfig(resourceType)?.IsActive() == true;

    /// <summary>One purse for all modes.</summary>
    public bool IsDefaultGameModeResource(string? resourceType) => GetResourceItemConfig(resourceType)?.gameMode == GameMode.Default;

    public static bool IsEventResource(string? resourceType) => resourceType?.Contains("Event", StringComparison.Ordinal) == true;

    public static bool IsAscensionResource(string? resourceType) => resourceType?.Contains("Ascension", StringComparison.Ordinal) == true;

    // ---- Effects ----

    /// <summary>Gives the effects of every resource that is active by now. They stay until the next reset or mode switch.</summary>
    public void ApplyAllResourceEffects()
    {
        foreach (var (type, config) in resourceItemConfigsByType)
        {
            if (config.effects is { Count: > 0 } effects && !appliedEffects.ContainsKey(type) && config.IsActive())
                appliedEffects[type] = EffectManager.instance.ApplyEffects(effects, "Resource-" + type, 0);
        }
    }

    public void RemoveAllResourceEffects()
    {
        foreach (var effects in appliedEffects.Values)
            EffectManager.instance.RemoveEffects(effects);
        appliedEffects.Clear();
    }

    public string LocalizeAppliedResourceEffects(string resourceType) => EffectTexts.Describe(appliedEffects.GetValueOrDefault(resourceType));

    // ---- Life ----

    public override Steps PreInitialize()
    {
        ResetAndLoadConfig();
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        ReadBuyAmount();
        ApplyAllResourceEffects();
    }

    protected override void TearDown() => RemoveAllResourceEffects();

    public override Steps Reset()
    {
        initialized = false;
        TearDown();
        UserGameSettingsManager.instance.buyAmountIndex = 0;
        ResetAndLoadConfig();
        yield return StartStep(Initialize());
    }

    /// <summary>The resources of the game, then those of the running event, which replace and add.</summary>
    void ResetAndLoadConfig()
    {
        eventResourceTypes.Clear();
        generatedResourceTypes.Clear();
        ascensionResourceTypes.Clear();
        resourceItemConfigsByType.Clear();
        resourceItemConfigs = [];
        if (ConfigManager.instance.GetConfig<ResourcesConfig>("config", "resources") is not { } primary)
        {
            Log.Error("Unable to load primary resources config.");
            return;
        }
        var added = LoadEventConfig(template => template.GetResourcesConfig());
        foreach (var config in primary.resources.Concat(added?.resources ?? []).Where(config => config != null))
            resourceItemConfigsByType[config.type] = config;
        resourceItemConfigs = [.. resourceItemConfigsByType.Values];
        foreach (var (type, config) in resourceItemConfigsByType)
        {
            if (IsEventResource(type))
                eventResourceTypes.Add(type);
            if (config.generator != null && config.IsActive())
                generatedResourceTypes.Add(type);
            if (IsAscensionResource(type))
                ascensionResourceTypes.Add(type);
        }
    }

    GameMode ModeOf(string resourceType, GameMode asked) => IsDefaultGameModeResource(resourceType) ? GameMode.Default : asked;

    BigInteger AllTime(string resourceType, string suffix) =>
        UserManager.instance.GetSavedStatAllValue(StatConstants.PRE_RESOURCE + resourceType + suffix, ModeOf(resourceType, GameMode.None));

    bool Modify(string type, BigInteger delta, IReadOnlyList<string?>? statsSuffixes, GameMode mode)
    {
        var newValue = GetResource(type, mode) + delta;
        if (newValue < 0)
            ReportNegative(type, newValue, delta);
        SetResource(type, newValue < 0 ? 0 : newValue, mode);
        if (delta > 0)
            CountGain(type, delta, statsSuffixes, mode);
        else if (delta < 0 && IsEventResource(type))
            UserManager.instance.ModifySavedStat(StatConstants.PRE_RESOURCE + type + StatConstants.SUF_SPENT, -delta, mode);
        if (type == ResourceType.PREMIUM)
            UserManager.instance.AddPremiumGameLog(delta);
        if (IsEventResource(type))
            eventResourceModifiedCallbacks.Raise(delta);
        return newValue >= 0;
    }

    static void CountGain(string type, BigInteger delta, IReadOnlyList<string?>? statsSuffixes, GameMode mode)
    {
        var users = UserManager.instance;
        var stat = StatConstants.PRE_RESOURCE + type;
        users.ModifySavedStat(stat, delta, mode);
        foreach (var suffix in statsSuffixes ?? [])
        {
            if (!string.IsNullOrEmpty(suffix))
                users.ModifySavedStat(stat + suffix, delta, mode);
        }
        switch (type)
        {
            // Only money of the mode that is played helps its election.
            case ResourceType.POINTS when users.GetUser(mode) is { } user && user == users.GetUser(GameMode.None):
                CandidateManager.instance.ModifyElectionProgress(delta);
                break;
            case ResourceType.PREMIUM when PointsPanel.instance != null:
                PointsPanel.instance.AnimatePremiumCurrency();
                break;
            case ResourceType.CONTRACT when ContractsDialog.instance != null:
                ContractsDialog.instance.AnimateContractCurrency();
                break;
        }
    }

    static void ReportNegative(string type, BigInteger newValue, BigInteger delta) =>
        LogManager.instance.SendLog("NegativeResourceError", Environment.StackTrace, LogSeverity.Error, new()
        {
            ["ResourceType"] = type,
            ["NewValue"] = newValue.ToString(),
            ["Delta"] = delta.ToString(),
            ["ErrorName"] = "Negative Resource",
            ["ErrorMessage"] = "ResourceManager attempted to set a negative resource value.",
        });
}
