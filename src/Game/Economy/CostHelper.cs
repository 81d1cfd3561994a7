namespace Quillfen;

/// <summary>Prices that the content writes down: whether the player can pay them, paying them, and their texts. All amounts are for so many units.</summary>
public static class CostHelper
{
    public static bool ContainsResourceCostType(IList<CostConfig>? costs, string resourceType) =>
        !string.IsNullOrEmpty(resourceType)
        && costs?.Any(cost => cost is { type: CostType.Resource } && cost.parameters.Written("resourceType") == resourceType) == true;

    /// <summary>Whether all can be paid together. What costs nothing can always be paid.</summary>
    public static bool CanCoverCosts(IList<CostConfig>? costs, int count)
    {
        for (var i = 0; i < costs?.Count; i++)
        {
            if (!CanCover(costs[i], costs, i, count))
                return false;
        }
        return true;
    }

    public static bool CanCoverCost(CostConfig? cost, int count) => CanCover(cost, null, 0, count);

    /// <summary>Politicians are raised with their own cards: the count says how many of them the player has.</summary>
    public static bool CanCoverPoliticianCost(CostConfig? cost, int count)
    {
        if (cost == null)
            return false;
        switch (cost.type)
        {
            case CostType.Item:
                return cost.parameters.Whole("count") is { } needed && count >= needed;
            case CostType.Resource:
                return CanCoverCost(cost, count);
            default:
                Log.Warning("CanCoverCost: unsupport cost type " + cost.type);
                return false;
        }
    }

    /// <summary>Pays all, or nothing at all, and answers whether it is paid. What costs nothing always is.</summary>
    public static bool DeductCosts(IList<CostConfig>? costs, int count)
    {
        if (!CanCoverCosts(costs, count))
            return false;
        var paid = true;
        foreach (var cost in costs ?? [])
        {
            if (Find(cost, "DeductCost") is { } kind && Read(kind, cost, null, 0, "Deduct") is { } price && price.amount * count > 0)
                paid &= kind.Take(price.name, price.amount * count);
        }
        return paid;
    }

    /// <summary>How many units the player can pay for; 0 where nothing has a price.</summary>
    public static int MaxPurchasableFromCosts(IList<CostConfig>? costs)
    {
        BigInteger? most = null;
        for (var i = 0; i < costs?.Count; i++)
        {
            if (Find(costs[i], "MaxPurchasableFromCost") is not { } kind || Read(kind, costs[i], costs, i, "MaxPurchasableFrom") is not { } price)
                return 0;
            if (price.amount.IsZero)
                continue;
            var affordable = kind.Held(price.name) / price.amount;
            if (most is not { } least || affordable < least)
                most = affordable;
        }
        return most is not { } units ? 0 : units > int.MaxValue ? int.MaxValue : BigInteger.ToInt32(units);
    }

    /// <summary>The name of the sprite, or "" for none.</summary>
    public static string GetCostIcon(CostConfig? cost) => Find(cost, "GetCostIcon", "Unhandled") is { } kind ? kind.Icon(kind.Name(cost)) : "";

    public static string? LocalizeCostName(CostConfig? cost, bool plural = false) =>
        Find(cost, "LocalizeCostName", "Unhandled") is { } kind ? kind.LocalizedName(kind.Name(cost), plural) : null;

    public static string? LocalizeCostAmount(CostConfig? cost, int count) =>
        Find(cost, "LocalizeCostAmount", "Unhandled") is { } kind ? kind.Written((kind.Amount(cost) ?? 0) * count) : null;

    /// <summary>How much the player has of what it takes.</summary>
    public static string LocalizeHeldAmount(CostConfig? cost) =>
        Find(cost, "LocalizeHeldAmount", "Unhandled") is { } kind && kind.Name(cost) is { } name ? kind.Written(kind.Held(name)) : "";

    /// <summary>"20 gold, 3 medals": the prices of one unit.</summary>
    public static string LocalizeCosts(IList<CostConfig>? costs) =>
        (costs ?? []).Aggregate("", (text, cost) => StringUtil.AppendWithCommas(text, LocalizeCost(cost)));

    static string? LocalizeCost(CostConfig? cost)
    {
        if (cost == null)
            return null;
        Dictionary<string, string>? words = null;
        if (Find(cost, "LocalizeCost", "Unhandled") is { } kind)
        {
            var amount = kind.Amount(cost) ?? 0;
            words = new() { [kind.word] = kind.LocalizedName(kind.Name(cost), amount > 1), ["amount"] = kind.Written(amount) };
        }
        return LocalizationManager.instance.GetText("cost_" + cost.type, words);
    }

    /// <summary>A cost of no known kind is free.</summary>
    static bool CanCover(CostConfig? cost, IList<CostConfig>? costs, int index, int count)
    {
        if (Find(cost, "CanCoverCost") is not { } kind)
            return true;
        return count >= 0 && Read(kind, cost!, costs, index, "CanCover") is { } price && kind.Held(price.name) >= price.amount * count;
    }

    /// <summary>
    /// What one unit takes and how much of it, or null, with the reason logged, for a cost that doesn't say. With the list in which the cost stands at the
    /// index, it is all that the list takes of the same thing, so that two prices can't be paid with the same money.
    /// </summary>
    static (string name, BigInteger amount)? Read(CostKind kind, CostConfig cost, IList<CostConfig>? costs, int index, string purpose)
    {
        var name = kind.Name(cost);
        if (string.IsNullOrEmpty(name) || kind.Amount(cost) is not { IsNegative: false } amount)
        {
            Log.Warning($"{purpose}{cost.type}Cost: empty {kind.Required(name)}.");
            return null;
        }
        for (var i = 0; i < costs?.Count; i++)
        {
            if (i != index && costs[i] is { } other && other.type == cost.type && other.parameters.Written(kind.nameKey) == name)
                amount += kind.Amount(other) ?? 0;
        }
        return (name, amount);
    }

    static CostKind? Find(CostConfig? cost, string purpose, string trouble = "unsupport")
    {
        if (cost == null)
            return null;
        if (CostKind.All.TryGetValue(cost.type, out var kind))
            return kind;
        Log.Warning($"{purpose}: {trouble} cost type {cost.type}");
        return null;
    }
}
