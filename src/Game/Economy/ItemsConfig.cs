namespace Quillfen;

public enum ItemType
{
    None = 0,
    Simple = 1,
    EventBadge = 2,
    Crafted = 3,
    GachaBox = 4,
    AscensionCrafted = 5,
    Politician = 6,
    Candidate = 7,
}

/// <summary>The things that players collect.</summary>
public sealed class ItemsConfig
{
    public List<ItemConfig> items = [];
    /// <summary>More configs with items, beside this one.</summary>
    public List<string>? files;
}

public sealed class ItemConfig
{
    public string name = "";
    public ItemType type;
    /// <summary>The most that a player may hold; 0 for any number.</summary>
    public int limit;
    public string? rarity;
    public string? alignment;
    public string? gender;
    /// <summary>How many of them have an effect; 0 for as many as may be held.</summary>
    public int applicationLimit;
    /// <summary>Shown in the inventory also when the player has none.</summary>
    public bool alwaysVisible;
    /// <summary>Has its effects only while a feature asks for them.</summary>
    public bool forceApplyOnly;
    /// <summary>Whose profile holds the item: the main one, the event's or that of the running mode.</summary>
    public GameMode gameMode = GameMode.Default;
    public List<Parameters>? prereqs;
    public List<EffectConfig>? effects;
    /// <summary>What else happens when the count changes.</summary>
    public string? onCountChangedAction;

    public bool IsAvailable() => PrerequisiteHelper.CheckPrerequisites(prereqs);
}
