namespace Quillfen;

public enum GearRarity
{
    none = 0,
    common = 1,
    uncommon = 2,
    rare = 3,
    epic = 4,
    legendary = 5,
}

/// <summary>Where a piece is worn.</summary>
public enum GearSetPiece
{
    none = 0,
    head = 1,
    body = 2,
    hand = 3,
    legs = 4,
}

public enum GearComponentType
{
    item = 0,
    badge = 1,
    bonus = 2,
}

/// <summary>Everything that gear is made of, and the boxes that it comes in.</summary>
public sealed class GearSystemContent
{
    public List<GearComponent> gearComponents = [];
    public List<GearBox> gearBoxes = [];
}

/// <summary>A wearable piece, the badge of a complete set, or the bonus of a set that is worn.</summary>
public sealed class GearComponent
{
    /// <summary>Unique among those of its type.</summary>
    public string name = "";
    /// <summary>The part of the figure that the piece follows.</summary>
    public string? boneName;
    public GearComponentType type;
    public GearRarity rarity;
    public GearSetPiece gearPiece;
    /// <summary>Who may wear it.</summary>
    public List<Parameters>? prereqs;
    public List<EffectConfig>? effects;
}
