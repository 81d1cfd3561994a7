namespace Quillfen;

/// <summary>What a price can ask for. Each kind is one small class below and one row of the table.</summary>
abstract class CostKind
{
    public static readonly Dictionary<CostType, CostKind> All = new()
    {
        [CostType.Resource] = new ResourceCost(),
        [CostType.Item] = new ItemCost(),
    };

    /// <summary>The parameter that names the thing to pay with.</summary>
    public abstract string nameKey { get; }
    /// <summary>What the log calls the parameters of this kind when the name or else the amount is missing.</summary>
    public abstract string Required(string? name);
    /// <summary>The word for the thing in the text of a price.</summary>
    public abstract string word { get; }

    public abstract string? Name(CostConfig? cost);
    /// <summary>The price of one unit.</summary>
    public abstract BigInteger? Amount(CostConfig? cost);
    /// <summary>How much of it the player could pay with now.</summary>
    public abstract BigInteger Held(string name);
    /// <summary>Answers whether it was taken.</summary>
    public abstract bool Take(string name, BigInteger amount);

    public abstract string Icon(string? name);
    public abstract string LocalizedName(string? name, bool plural);
    public abstract string Written(BigInteger amount);

    /// <summary>The parameter, or null with the reason in the log.</summary>
    protected static T? Read<T>(CostConfig? cost, string reader, string what, Func<Parameters, T?> read)
    {
        if (cost?.parameters == null)
            Log.Warning(reader + ": cost or parameters is null.");
        else if (read(cost.parameters) is { } value)
            return value;
        else
            Log.Warning($"{reader}: unable to parse {what}.");
        return default;
    }
}

sealed class ResourceCost : CostKind
{
    public override string nameKey => "resourceType";
    public override string Required(string? name) => "resource type or amount";
    public override string word => "resource";

    public override string? Name(CostConfig? cost) => Read(cost, "GetResourceType", "resource type", static p => p.Written("resourceType"));

    public override BigInteger? Amount(CostConfig? cost) => Read(cost, "GetResourceAmount", "resource amount", static p => p.Amount("resourceAmount"));

    // What is left of an event that is over buys nothing.
    public override BigInteger Held(string name) =>
        ResourceManager.instance.GetResourceItemConfig(name) == null ? 0 : ResourceManager.instance.GetResourceAmount(name);

    public override bool Take(string name, BigInteger amount) => ResourceManager.instance.ModifyResource(name, -amount);

    public override string Icon(string? name) => SpriteManager.instance.GetResourceIcon(name ?? "");

    public override string LocalizedName(string? name, bool plural) => LocalizationManager.instance.GetResourceName(name ?? "", plural);

    public override string Written(BigInteger amount) => BigIntegerUtil.Abbreviate(amount);
}

sealed class ItemCost : CostKind
{
    public override string nameKey => "name";
    public override string Required(string? name) => string.IsNullOrEmpty(name) ? "item name" : "item count";
    public override string word => "name";

    public override string? Name(CostConfig? cost) => Read(cost, "GetName", "name", static p => p.Written("name"));

    /// <summary>An item cost that doesn't say how many asks for none. One that can't be read is no price that anybody could pay.</summary>
    public override BigInteger? Amount(CostConfig? cost) =>
        Read(cost, "GetCount", "count", static p => p.Whole("count")) ?? (cost?.parameters?.GetValueOrDefault("count") == null ? 0 : null);

    public override BigInteger Held(string name) => name == ItemManager.ALL_EVENT_BADGE ? 0 : ItemManager.instance.GetItemCount(name);

    // Nobody holds more items than an int can count, and nothing is taken that isn't held.
    public override bool Take(string name, BigInteger amount) => ItemManager.instance.RemoveItem(name, BigInteger.ToInt32(amount));

    public override string Icon(string? name) => SpriteManager.instance.GetItemIcon(name ?? "");

    public override string LocalizedName(string? name, bool plural) => LocalizationManager.instance.GetItemName(name ?? "");

    public override string Written(BigInteger amount) => StringUtil.AddCommasAtThousands(BigInteger.ToInt64(amount));
}
