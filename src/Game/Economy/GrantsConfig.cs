namespace Quillfen;

/// <summary>Gifts for players who meet their conditions, the most urgent first.</summary>
public sealed class GrantsConfig
{
    public List<Parameters>? prereqs;
    public List<GrantConfig> grants = [];
}

public sealed class GrantConfig
{
    /// <summary>Also names its timer and its message.</summary>
    public string name = "";
    public List<RewardConfig> rewards = [];
    public List<Parameters>? prereqs;
}
