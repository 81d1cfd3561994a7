namespace Quillfen;

/// <summary>The sets of gear, in the order in which they are shown and checked.</summary>
public sealed class GearSystemConfig
{
    public List<Parameters>? prereqs;
    public List<GearSet> gearSets = [];
}

public sealed class GearSet
{
    public string name = "";
    /// <summary>Who may wear the whole set.</summary>
    public List<Parameters>? prereqs;
    public GearRarity rarity;
    public List<string> items = [];
    /// <summary>The badge for owning all of it.</summary>
    public string completionBadge = "";
    /// <summary>The bonus while all of it is worn.</summary>
    public string equipReward = "";
}

/// <summary>From which candidate levels on the gear button shows and works.</summary>
public sealed class GearButtonConfig
{
    public List<Parameters>? prereqs;
    public GameMode gameMode;
    public int showAt;
    public int unlockAt;
}
