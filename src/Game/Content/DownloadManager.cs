namespace Quillfen;

/// <summary>
/// Keeps the loaded bundles, in load order, also across hard restarts. Nothing is downloaded yet: a bundle gets here by
/// <see cref="LoadedAssetBundles"/> alone.
/// </summary>
public sealed partial class DownloadManager : ManagerSingleton<DownloadManager>
{
    public List<AssetBundleRef> LoadedAssetBundles { get; } = [];

    public bool AllBundlesLoaded => true;

    public AssetBundleRef? GetAssetbundleWithName(string name) => LoadedAssetBundles.Find(bundle => bundle.name == name);

    protected override void OnCreate() => Object.Persists = true;
}
