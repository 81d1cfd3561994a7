namespace Quillfen;

/// <summary>What a <see cref="PriceButton"/> asks for, in which colours, and whether the player can pay it now.</summary>
/// <param name="face">Sprite of the button. The words on it take their outline from its colour. "" for what is no offer any more.</param>
/// <param name="icon">Sprite before the words, or "".</param>
public sealed record Price(string face, string icon, string text)
{
    public static readonly Price free = new("button-green", "", "$Free");

    /// <summary>The player has it.</summary>
    public static readonly Price owned = new("", "done", "$price_owned");
    public static readonly Price soldOut = new("button-disabled", "", "$price_sold_out") { isOffered = false };

    /// <summary>Otherwise the button can't be pressed, whatever the player has.</summary>
    public bool isOffered { get; init; } = face != "";

    /// <summary>Gold, the store and films are asked for: nobody should come upon them by tapping too fast.</summary>
    public bool isDear { get; init; }

    /// <summary>Whether the player has enough.</summary>
    public Func<bool> isCovered { get; init; } = () => true;

    /// <summary>Whether it is paid with the resource or item of this name: when there is more or less of that, the button looks again.</summary>
    public Func<string, bool> isPaidWith { get; init; } = _ => false;

    public static Price Of(string resourceType, BigInteger amount)
    {
        if (amount.IsZero)
            return free;
        var isMoney = resourceType == ResourceType.POINTS;
        var sprites = SpriteManager.instance;
        return new(sprites.GetResourcePurchaseShopButtonSprite(resourceType), isMoney ? "" : sprites.GetPriceIcon(resourceType),
            (isMoney ? "$" : "") + BigIntegerUtil.Abbreviate(amount))
        {
            isCovered = () => ResourceManager.instance.HasResourceAmount(resourceType, amount),
            isPaidWith = name => name == resourceType,
            isDear = resourceType == ResourceType.PREMIUM,
        };
    }

    /// <summary>Prices as the content writes them, for so many units. The first one shows, all have to be paid.</summary>
    public static Price Of(IList<CostConfig> costs, int count = 1)
    {
        if (costs.Count == 0)
            return free;
        if (costs is [{ type: CostType.Resource, parameters: { } price }] && price.Written("resourceType") is { } type)
            return Of(type, (price.Amount("resourceAmount") ?? 0) * count);
        return new("button-green", CostHelper.GetCostIcon(costs[0]), CostHelper.LocalizeCostAmount(costs[0], count) ?? "")
        {
            isCovered = () => CostHelper.CanCoverCosts(costs, count),
            isPaidWith = name => costs.Any(cost => cost.parameters.Written("resourceType") == name || cost.parameters.Written("name") == name),
            isDear = CostHelper.ContainsResourceCostType(costs, ResourceType.PREMIUM),
        };
    }

    /// <summary>What the store asks for: "$4.99".</summary>
    public static Price OfStore(string written) => new("button-green", "", written) { isDear = true };

    /// <summary>Paid by watching a video.</summary>
    public static Price Video(string text) => new("button-violet", "white-video", text) { isDear = true };

    /// <summary>Not yet to be had.</summary>
    public static Price Locked(string text) => new("button-disabled", "white-lock", text) { isOffered = false };
}
