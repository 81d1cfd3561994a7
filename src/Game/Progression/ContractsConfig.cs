namespace Quillfen;

/// <summary>The missions of the day, of the week and of other kinds.</summary>
public sealed class ContractsConfig
{
    public int contractsUnlockLevel;
    /// <summary>Seconds between two looks at the progress.</summary>
    public float contractsUpdateInterval;
    public List<ContractItemConfig> contractItems = [];
}

public sealed class ContractItemConfig
{
    /// <summary>Its texts and pictures are named after it.</summary>
    public string name = "";
    public string type = "";
    public string? linkedContract;
    public bool secret;
    /// <summary>One for each tier, and as many rewards.</summary>
    public List<Parameters> objectives = [];
    public List<RewardConfig> rewards = [];
    public List<Parameters>? prereqs;
    public List<Parameters>? showPrereqs;
}
