namespace Quillfen;

/// <summary>
/// The one place where the game's content is looked up: the variant that an experiment names first, then the downloaded bundles, then the files that came
/// with the game. Names count without their folder and ending in bundles, so they are unique.
/// </summary>
public sealed partial class AssetBundleManager : ManagerSingleton<AssetBundleManager>
{
    public const string PATH_INTRO = "intro/";

    /// <summary>Raised when the content has changed.</summary>
    public static readonly Callbacks OnAssetsUpdated = new();

    readonly Dictionary<string, string> assetManifest = [];
    readonly Dictionary<string, string> rawConfigs = [];
    readonly Dictionary<string, Hash128> m_loadedBundleVersions = [];
    readonly Dictionary<(string Path, AssetKind Kind), Asset> m_resourceCache = [];
    bool m_useBundles = true;

    public static Asset? Load(string resourcePath, AssetKind kind = AssetKind.Any) => instance.GetResource(resourcePath, kind);

    public static string? LoadConfig(string key) => instance.GetConfig(key)?.Text;

    public override Steps PreInitialize()
    {
        UpdateAssets();
        yield return Wait.Frame;
    }

    public override Steps Initialize()
    {
        m_useBundles = EnvironmentManager.instance.GetConfigValue("EnableAssetBundles").Bool();
        ShareBundles();
        if (m_useBundles && IsAssetUpdateRequired())
            UpdateAssets();
        initialized = true;
        yield return Wait.Frame;
    }

    /// <summary>Reads anew what the loaded bundles hold, and takes the texts and the names of sprites from there.</summary>
    public void UpdateAssets()
    {
        var bundles = DownloadManager.instance.LoadedAssetBundles;
        if (bundles.Count + AssetFiles.Bundles.Count == 0)
            return;
        assetManifest.Clear();
        rawConfigs.Clear();
        m_loadedBundleVersions.Clear();
        foreach (var bundle in bundles)
        {
            if (bundle.assetBundle == null)
                continue;
            ParseBundleAssets(bundle.name, bundle.assetBundle.AssetNames);
            m_loadedBundleVersions[bundle.name] = bundle.bundleHash;
        }
        ShareBundles();
        LocalizationManager.instance.LoadCSV(LoadConfig("Localization") ?? LocalizationManager.readTable());
        SpriteManager.instance.UpdateCSV(SpriteManager.ReadTable(LoadConfig("Sprites")));
        OnAssetsUpdated.Raise();
    }

    public bool IsAssetUpdateRequired() => DownloadManager.instance.LoadedAssetBundles
        .Exists(bundle => !m_loadedBundleVersions.TryGetValue(bundle.name, out var known) || known != bundle.bundleHash);

    /// <summary>
    /// Of a text in two bundles the later one counts, of everything else the earlier. Texts that lie elsewhere than in data/, such as sounds, are no configs:
    /// the engine finds them by their path.
    /// </summary>
    public void ParseBundleAssets(string bundleName, IEnumerable<string> data)
    {
        foreach (var name in data)
        {
            var key = KeyOf(name);
            if (Asset.KindOf(name) == AssetKind.Text)
            {
                if (!name.Contains('/') || name.StartsWith("data/", StringComparison.Ordinal))
                    rawConfigs[key] = bundleName;
            }
            else if (Asset.KindOf(name) != AssetKind.Any)
                assetManifest.TryAdd(key, bundleName);
        }
    }

    /// <summary>A picture, sound, template or text by its path without ending, or null.</summary>
    public Asset? GetResource(string path, AssetKind kind = AssetKind.Any) => Find(path, kind, assetManifest, m_useBundles);

    /// <summary>The text of a config by its path or bare name, or null.</summary>
    public Asset? GetConfig(string path) => Find(path, AssetKind.Text, rawConfigs, true);

    /// <summary>Lets the engine's own look-ups of pictures, sounds and templates see the bundles too.</summary>
    void ShareBundles()
    {
        AssetBundle[] bundles = m_useBundles ? [.. DownloadManager.instance.LoadedAssetBundles.Select(bundle => bundle.assetBundle).OfType<AssetBundle>()] : [];
        // Telling the engine of the same ones again would make it read all content anew.
        if (!bundles.SequenceEqual(AssetFiles.Bundles))
            AssetFiles.Bundles = bundles;
    }

    static string KeyOf(string path) => Path.GetFileNameWithoutExtension(path).ToLowerInvariant();

    /// <param name="replaced">The names whose variants led here: two assets may have changed places, or a variant may keep the name.</param>
    Asset? Find(string path, AssetKind kind, Dictionary<string, string> index, bool useBundles, params string[] replaced)
    {
        var name = Path.GetFileName(path);
        var variant = ExperimentManager.instance.GetActiveAssetPath(name);
        if (!string.IsNullOrEmpty(variant) && !replaced.Contains(Path.GetFileName(variant)))
        {
            if (Find(variant, kind, index, useBundles, [.. replaced, name]) is { } found)
            {
                Log.Info("Using variant asset " + variant + " in place of " + path);
                return found;
            }
            ReportMissingAsset(path, variant);
            if (index.ContainsKey(KeyOf(variant)))
                TrackVariant(KeyOf(variant));
            else
                ReportMissingVariant(KeyOf(variant));
        }
        return (useBundles ? LoadFromBundle(path, kind, index) : null) ?? LoadBuiltIn(path, kind);
    }

    Asset? LoadFromBundle(string path, AssetKind kind, Dictionary<string, string> index)
    {
        // A name asked for with its ending is that of a built-in file.
        var key = Path.GetFileName(path).ToLowerInvariant();
        var found = index.TryGetValue(key, out var bundle) ? DownloadManager.instance.GetAssetbundleWithName(bundle)?.assetBundle?.Load(key, kind) : null;
        // What was served once stays, also when its bundle has gone. Texts are kept by those who read them.
        if (found != null && index == assetManifest)
            m_resourceCache[(path, kind)] = found;
        return found;
    }

    Asset? LoadBuiltIn(string path, AssetKind kind)
    {
        if (m_resourceCache.TryGetValue((path, kind), out var known))
            return known;
        var found = AssetFiles.FindBuiltIn(PATH_INTRO + Path.GetFileNameWithoutExtension(path), kind) ?? AssetFiles.FindBuiltIn(path, kind);
        if (found != null)
            m_resourceCache[(path, kind)] = found;
        return found;
    }
}
