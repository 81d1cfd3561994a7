namespace Quillfen;

/// <summary>The experiments in the order in which they are asked for replacements.</summary>
public sealed class ExperimentsConfig
{
    public List<ExperimentConfig> experiments = [];
}

public sealed class ExperimentConfig
{
    /// <summary>The publisher sets a player's variant under this name, too.</summary>
    public string name = "";
    public List<ExperimentVariantConfig> variants = [];

    public string? GetDefaultVariantName()
    {
        if (variants.Find(variant => variant.isDefault && !string.IsNullOrEmpty(variant.name)) is { } found)
            return found.name;
        Log.Warning("Cannot get default variant name; default variant not found.");
        return null;
    }

    public ExperimentVariantConfig? GetVariantConfig(string variantName) => variants.FindLast(variant => variant.name == variantName);
}

public sealed class ExperimentVariantConfig
{
    public string name = "";
    public bool isDefault;
    /// <summary>What stands in for an asset: the path of another, by the asset's file name, both without ending.</summary>
    public Dictionary<string, string>? replacementAssetPaths;
}
