namespace Quillfen;

/// <summary>Keeps the loaded bundles, in load order, also across hard restarts. Nothing is downloaded yet: a bundle gets here by <see cref="loadedBundles"/> alone.</summary>
public sealed class DownloadManager : ManagerSingleton<DownloadManager>
{
    public List<AssetBundleRef> loadedBundles { get; } = [];

    public bool AllBundlesLoaded => true;

    public AssetBundleRef? GetAssetbundleWithName(string name) => loadedBundles.Find(bundle => bundle.name == name);

    protected override void OnCreate() => Object.Persists = true;
}
