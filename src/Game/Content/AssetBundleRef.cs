namespace Quillfen;

/// <summary>A loaded bundle of downloaded content.</summary>
public sealed record AssetBundleRef(string name, AssetBundle? assetBundle, Hash128 bundleHash, string url);
