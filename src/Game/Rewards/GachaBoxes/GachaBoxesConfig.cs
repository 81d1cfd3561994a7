namespace Quillfen;

public enum GachaBoxType
{
    /// <summary>Holds so many of each item and is empty in the end.</summary>
    Common = 0,
    Unlimited = 1,
}

public enum GachaBoxItemRarity
{
    None = 0,
    Common = 1,
    Rare = 2,
    Epic = 3,
    Legendary = 4,
}

/// <summary>The boxes to draw from. The first is the main one of its game mode.</summary>
public sealed class GachaBoxesConfig
{
    public List<Parameters>? prereqs;
    public List<GachaBoxConfig> gachaBoxes = [];
}

public sealed class GachaBoxConfig
{
    public string name = "";
    public GachaBoxType type;
    /// <summary>A second box that counts what is drawn here.</summary>
    public string? targetBox;
    /// <summary>Of one draw.</summary>
    public List<CostConfig> costs = [];
    public int enchantmentItemMultiplier;
    /// <summary>After so many common items in a row a better one is certain; 0 for never.</summary>
    public int forceNonCommonPull;
    /// <summary>What the empty box gives.</summary>
    public GachaBoxItemConfig? completionItem;
    public List<GachaBoxItemConfig> boxItems = [];

    public GachaBoxItemConfig? GetBoxItemConfig(string boxItemName) => boxItems.Find(item => item.name == boxItemName);

    public bool ContainsItemByName(string name) => GetBoxItemConfig(name) != null;
}

/// <summary>Sorts by rarity, the common ones first.</summary>
public sealed class GachaBoxItemConfig : IComparable
{
    public string name = "";
    public GachaBoxItemRarity rarity;
    /// <summary>How many there are, or the weight in a box without end.</summary>
    public int count;
    /// <summary>For each one drawn. The first is the one that is shown.</summary>
    public List<RewardConfig> rewards = [];
    public int max_level;

    /// <summary>The count, unless it is a slip.</summary>
    public int GetCopies() => Math.Clamp(count, 0, Chance.MOST_COPIES);

    public int CompareTo(object? other) => other == null ? 1 : rarity.CompareTo(((GachaBoxItemConfig)other).rarity);
}
