namespace Quillfen;

/// <summary>
/// Keeps the game's downloadable content current, where the environment file allows it ("EnableAssetBundles") and says where it lies ("downloadUrls"). What an
/// earlier run has downloaded is there from the first moment on; then the game looks for a newer version (DownloadManager.Version.cs), downloads it
/// (DownloadManager.Queue.cs) and starts anew with it. The old content stays until the new is there and whole. This manager outlives hard restarts.
/// </summary>
public sealed partial class DownloadManager : ManagerSingleton<DownloadManager>
{
    /// <summary>Those that have been replaced. Somebody may read from them until the game has started anew.</summary>
    readonly List<AssetBundleRef> m_replaced = [];

    ContentVersion? m_content;
    DownloadCache? m_cache;

    /// <summary>In the order in which the asset lookup goes through them.</summary>
    public List<AssetBundleRef> LoadedAssetBundles { get; } = [];

    public bool initializing { get; private set; }

    /// <summary>The list of what belongs to the content in use.</summary>
    public BundleManifest? Manifest => m_content?.manifest;

    /// <summary>The version of the content in use; "" for what came with the game.</summary>
    public string DLCVersion => m_content?.name ?? "";

    /// <summary>Nothing is left to download. Whoever starts for the first time gets only what the game can't do without.</summary>
    public bool AllBundlesLoaded => !isEnabled || Manifest != null && LoadedAssetBundles.Count == Manifest.Bundles.Count;

    static bool isEnabled => EnvironmentManager.instance.GetConfigValue("EnableAssetBundles").Bool();

    DownloadCache cache => m_cache ??= new(DataFolder.File("downloads"));

    public AssetBundleRef? GetAssetbundleWithName(string name) => LoadedAssetBundles.Find(bundle => bundle.name == name);

    public override Steps PreInitialize()
    {
        if (isEnabled && CanLoadFromCache(out var version))
            yield return StartStep(LoadCachedBundles(version));
    }

    public override Steps Initialize()
    {
        Unload(m_replaced);
        if (!initializing && !initialized)
        {
            initializing = true;
            if (isEnabled)
                yield return StartStep(CheckManifest());
            initializing = false;
            initialized = true;
        }
        yield return Wait.Frame;
    }

    /// <summary>Has the next start look for new content again.</summary>
    public override Steps Reset()
    {
        initializing = initialized = false;
        yield return Wait.Frame;
    }

    protected override void OnCreate() => Object.Persists = true;

    protected override void OnDestroy()
    {
        if (LoadedAssetBundles.Count > 0)
            AssetFiles.Bundles = [];
        Unload(LoadedAssetBundles);
        Unload(m_replaced);
    }

    static void Unload(List<AssetBundleRef> bundles)
    {
        bundles.ForEach(bundle => bundle.assetBundle?.Unload());
        bundles.Clear();
    }
}
