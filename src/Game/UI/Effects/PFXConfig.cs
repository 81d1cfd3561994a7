namespace Quillfen;

/// <summary>The particle effects by name.</summary>
public sealed class PFXConfig
{
    public List<PFXItemConfig> pfxItems = [];
    /// <summary>The effect for choosing each candidate.</summary>
    public Dictionary<string, string>? selectCandidatePfx;
}

public sealed class PFXItemConfig
{
    public string name = "";
    public string template = "";
    /// <summary>Looks different each time.</summary>
    public bool seedOnPlay;
}
