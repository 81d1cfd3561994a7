namespace Quillfen;

/// <summary>Prizes that grow with the player: each is worked out when it is won, and comes as an amount of a resource.</summary>
public static class LootHelper
{
    static readonly Dictionary<LootType, Func<LootConfig, RewardConfig?>> s_kinds = new()
    {
        [LootType.BankedPrestige] = GetBankedPrestigeReward,
        [LootType.Resource] = GetResourceReward,
        [LootType.TimeWarp] = GetTimeWarpReward,
    };

    /// <summary>Null, with the reason logged, for a prize that can't be had.</summary>
    public static RewardConfig? GetReward(LootConfig? loot)
    {
        if (loot == null)
            Log.Warning("Invalid loot");
        else if (s_kinds.TryGetValue(loot.type, out var makeReward))
            return makeReward(loot);
        else
            Log.Warning("Unhandled loot type " + loot.type);
        return null;
    }

    /// <summary>Draws one prize. Those with higher odds come more often.</summary>
    public static RewardConfig? RollForReward(LootTableConfig lootTable)
    {
        var chances = lootTable.loots.Where(loot => loot?.odds > 0).ToList();
        // Added up as below, or the highest rolls could miss the last prize.
        var roll = chances.Aggregate(0f, (sum, loot) => sum + loot.odds) * Chance.Roll();
        var sum = 0f;
        foreach (var loot in chances)
        {
            sum += loot.odds;
            if (roll < sum)
                return GetReward(loot);
        }
        Log.Error($"Failed to roll for loot from table {lootTable.name} with a roll of {roll}");
        return null;
    }

    /// <summary>A share of what a retirement now would bring, and never nothing.</summary>
    public static RewardConfig? GetBankedPrestigeReward(LootConfig loot)
    {
        var multiplier = GetBankedPrestigeRewardMultiplier(loot);
        if (multiplier > 0)
            return Make("BankedPrestige", ResourceType.PRESTIGE, AtLeastOne(BigInteger.Multiply(RetirementManager.instance.prestigeInBank, multiplier)));
        Log.Warning("Invalid BankedPrestige multiplier " + multiplier);
        return null;
    }

    public static RewardConfig? GetResourceReward(LootConfig loot)
    {
        var type = GetResourceRewardType(loot);
        var amount = GetResourceRewardAmount(loot);
        if (string.IsNullOrEmpty(type))
            Log.Warning("Invalid Resource type " + type);
        else if (amount is not { } prize || prize <= 0)
            Log.Warning("Invalid Resource amount " + amount);
        else
            return Make("Resource", type, prize);
        return null;
    }

    /// <summary>What some seconds of production earn now.</summary>
    public static RewardConfig? GetTimeWarpReward(LootConfig loot)
    {
        var period = GetTimeWarpRewardPeriod(loot);
        if (period >= 1)
            return Make("TimeWarp", ResourceType.POINTS, AtLeastOne(IdleManager.instance.CalculateTimeWarpPoints(period)));
        Log.Warning("Invalid TimeWarp period " + period);
        return null;
    }

    public static float GetBankedPrestigeRewardMultiplier(LootConfig? loot) => Read(loot, LootType.BankedPrestige).Number("multiplier") ?? 0;

    public static string? GetResourceRewardType(LootConfig? loot) => Read(loot, LootType.Resource).Text("resourceType");

    public static BigInteger? GetResourceRewardAmount(LootConfig? loot) => Read(loot, LootType.Resource).Amount("resourceAmount");

    /// <summary>Seconds.</summary>
    public static int GetTimeWarpRewardPeriod(LootConfig? loot) => Read(loot, LootType.TimeWarp).Whole("period") ?? 0;

    static Parameters? Read(LootConfig? loot, LootType type)
    {
        if (loot?.type == type)
            return loot.parameters;
        Log.Warning("Invalid loot");
        return null;
    }

    static BigInteger AtLeastOne(BigInteger amount) => amount.IsZero ? 1 : amount;

    static RewardConfig Make(string kind, string resourceType, BigInteger amount)
    {
        Log.Info($"{kind} {BigIntegerUtil.Abbreviate(amount)}{(kind == "Resource" ? " " + resourceType : "")}");
        return new() { type = RewardType.Resource, parameters = new() { ["resourceType"] = resourceType, ["resourceAmount"] = amount.ToString() } };
    }
}
