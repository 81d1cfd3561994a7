namespace Quillfen;

/// <summary>The experiments in the order in which they are asked for replacements.</summary>
public sealed class ExperimentsConfig
{
    public List<ExperimentConfig> experiments = [];
}

public sealed class ExperimentConfig
{
    public string name = "";
    public List<ExperimentVariantConfig> variants = [];
}

public sealed class ExperimentVariantConfig
{
    public string name = "";
    public bool isDefault;
    /// <summary>What stands in for an asset, by the asset's file name.</summary>
    public Dictionary<string, string>? replacementAssetPaths;
}
