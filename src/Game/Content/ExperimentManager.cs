namespace Quillfen;

/// <summary>Decides which variant of an asset a player gets. No experiment runs yet, so everybody gets the plain ones.</summary>
public sealed partial class ExperimentManager : ManagerSingleton<ExperimentManager>
{
    /// <summary>The path that takes an asset's place, by the asset's file name.</summary>
    public Dictionary<string, string> activeAssets { get; } = [];

    /// <summary>What the player takes part in, for analytics; null for nothing.</summary>
    public string? GetActiveExperimentsTag() => UserManager.instance.GetTag("ActiveExperiments", null, GameMode.Default);

    public string? GetActiveAssetPath(string assetName) => activeAssets.GetValueOrDefault(assetName);
}
