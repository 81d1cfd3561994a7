namespace Quillfen;

/// <summary>The currencies of a game mode.</summary>
public sealed class ResourcesConfig
{
    public List<ResourceItemConfig> resources = [];
}

public sealed class ResourceItemConfig
{
    public string type = "";
    /// <summary>Default keeps the amount in the main profile, whatever mode is running.</summary>
    public GameMode gameMode;
    public List<Parameters>? prereqs;
    public ResourceGeneratorConfig? generator;
    public List<EffectConfig>? effects;

    public bool IsActive() => PrerequisiteHelper.CheckPrerequisites(prereqs);
}

/// <summary>A resource that fills up by itself and is collected by hand.</summary>
public sealed class ResourceGeneratorConfig
{
    /// <summary>The amount of one cycle.</summary>
    public int bonus;
    /// <summary>The seconds of one cycle.</summary>
    public int interval;
}
