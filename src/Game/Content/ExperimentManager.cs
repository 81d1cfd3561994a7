namespace Quillfen;

/// <summary>
/// Decides which variant of each experiment a player gets: the one that his profile names, else the one that the publisher has set, else the default.
/// The assets that belong to it stand in for others from the start of the game to its next start.
/// </summary>
public sealed class ExperimentManager : ManagerSingleton<ExperimentManager>
{
    const string MARRAVISTA_ATTRIBUTE_ID = "variant";
    const string ACTIVE_EXPERIMENTS_TAG_KEY = "ActiveExperiments";

    /// <summary>The player's own choice has changed: the experiment and its variant, or null for none.</summary>
    public static readonly Callbacks<string, string?> experimentModifiedEvent = new();

    readonly Dictionary<string, ExperimentConfig> experimentConfigsByName = [];
    readonly Dictionary<string, string> marravistaResources = [];

    public ExperimentsConfig? config { get; private set; }

    /// <summary>The path that takes an asset's place, by the asset's file name.</summary>
    public Dictionary<string, string> activeAssets { get; } = [];

    /// <summary>The publisher has set another variant since the game started. It counts from the next start on.</summary>
    public bool marravistaResourcesChanged { get; private set; }

    public override Steps PreInitialize()
    {
        experimentConfigsByName.Clear();
        marravistaResources.Clear();
        marravistaResourcesChanged = false;
        config = ConfigManager.instance.GetConfig<ExperimentsConfig>("config", "experiments");
        foreach (var experiment in GetNamed())
            experimentConfigsByName[experiment.name] = experiment;
        yield return Wait.Frame;
    }

    /// <summary>The path that takes an asset's place, by the asset's file name; null for most.</summary>
    public string? GetActiveAssetPath(string assetFileName) => activeAssets.GetValueOrDefault(assetFileName);

    public string? GetActiveVariantName(string experimentName)
    {
        if (GetExperiment(experimentName) is { Length: > 0 } chosen)
            return chosen;
        return marravistaResources.GetValueOrDefault(experimentName) ?? experimentConfigsByName.GetValueOrDefault(experimentName)?.GetDefaultVariantName();
    }

    /// <summary>Each experiment with its variant, which is null where it has none.</summary>
    public Dictionary<string, string?> GetActiveExperiments()
    {
        var active = new Dictionary<string, string?>();
        foreach (var experiment in GetNamed())
            active[experiment.name] = GetActiveVariantName(experiment.name);
        return active;
    }

    /// <summary>What the player takes part in, for analytics; null for nothing.</summary>
    public string? GetActiveExperimentsTag() => UserManager.instance.GetTag(ACTIVE_EXPERIMENTS_TAG_KEY, null, GameMode.Default);

    /// <summary>The player's own choices; null while nobody plays.</summary>
    public Dictionary<string, string>? GetExperiments() =>
        UserManager.instance.hasUser && UserManager.instance.GetDefaultGameModeUser() is { } user ? user.experiments ??= [] : null;

    public string? GetExperiment(string experimentName) => GetExperiments()?.GetValueOrDefault(experimentName);

    /// <summary>Chooses a variant for this player, whatever the publisher says; null leaves it to him again.</summary>
    public void SetExperiment(string experimentName, string? value, bool saveUser)
    {
        if (string.IsNullOrEmpty(experimentName) || GetExperiments() is not { } experiments)
        {
            Log.Warning($"Cannot set experiment; {(string.IsNullOrEmpty(experimentName) ? "experimentName is null or empty." : "experiments is null.")}");
            return;
        }
        if (string.IsNullOrEmpty(value))
            experiments.Remove(experimentName);
        else
            experiments[experimentName] = value;
        RefreshActiveExperiments();
        if (saveUser)
            SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        experimentModifiedEvent.Raise(experimentName, value);
    }

    protected override void OnCreate() => MarravistaManager.ResourcesUpdatedEvent.Add(OnMarravistaResourcesUpdated);

    protected override void OnDestroy()
    {
        MarravistaManager.ResourcesUpdatedEvent.Remove(OnMarravistaResourcesUpdated);
        activeAssets.Clear();
        ShareAssets();
    }

    protected override void SetUp()
    {
        // Without the list nobody can tell which choices are outdated.
        if (config == null)
            return;
        TryPrune();
        RefreshMarravistaResources();
        ReplaceAssets();
    }

    void RefreshMarravistaResources()
    {
        foreach (var experiment in GetNamed())
        {
            if (GetMarravistaVariant(experiment.name) is { Length: > 0 } variant)
                marravistaResources[experiment.name] = variant;
        }
        RefreshActiveExperiments();
    }

    /// <summary>Forgets choices of variants that aren't tried any more.</summary>
    void TryPrune()
    {
        var outdated = (GetExperiments() ?? [])
            .Where(choice => experimentConfigsByName.GetValueOrDefault(choice.Key)?.GetVariantConfig(choice.Value) == null)
            .Select(choice => choice.Key).ToList();
        outdated.ForEach(name => SetExperiment(name, null, saveUser: false));
    }

    /// <summary>Tells analytics, whose tables have no place for brackets, quotes and underscores.</summary>
    void RefreshActiveExperiments()
    {
        var active = GetActiveExperiments();
        if (active.Count > 0)
            UserManager.instance.SetTag(ACTIVE_EXPERIMENTS_TAG_KEY, string.Concat(JsonUtil.ConvertToJSONStringReadable(active).Where(c => !"{}\"_".Contains(c))), GameMode.Default);
        else if (UserManager.instance.hasUser)
            UserManager.instance.GetTags(GameMode.Default)?.Remove(ACTIVE_EXPERIMENTS_TAG_KEY);
    }

    /// <summary>Of two experiments that replace the same asset the earlier one counts.</summary>
    void ReplaceAssets()
    {
        activeAssets.Clear();
        foreach (var (experiment, variant) in GetActiveExperiments())
        {
            if (string.IsNullOrEmpty(variant))
                continue;
            if (experimentConfigsByName[experiment].GetVariantConfig(variant) is not { } chosen)
            {
                Log.Warning($"Experiment {experiment} has no variant {variant}.");
                continue;
            }
            foreach (var (asset, path) in chosen.replacementAssetPaths ?? [])
            {
                if (!string.IsNullOrEmpty(path))
                    activeAssets.TryAdd(asset, path);
            }
        }
        ShareAssets();
    }

    /// <summary>Templates, pictures and sounds are looked up by the engine itself, and by their plain names.</summary>
    void ShareAssets()
    {
        if (activeAssets.Count + AssetFiles.Variants.Count > 0)
            AssetFiles.Variants = activeAssets.ToDictionary(asset => asset.Key, asset => Path.GetFileName(asset.Value));
    }

    void OnMarravistaResourcesUpdated() => marravistaResourcesChanged |= CheckMarravistaResourcesChanged();

    bool CheckMarravistaResourcesChanged() => marravistaResources.Any(known => GetMarravistaVariant(known.Key) != known.Value);

    static string GetMarravistaVariant(string experimentName) => MarravistaManager.instance.GetResourceAsString(experimentName, MARRAVISTA_ATTRIBUTE_ID, "");

    IEnumerable<ExperimentConfig> GetNamed() => config?.experiments.Where(experiment => !string.IsNullOrEmpty(experiment?.name)) ?? [];
}
