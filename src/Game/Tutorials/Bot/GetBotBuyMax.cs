namespace Quillfen;

/// <summary>Spends all there is: on upgrades first, then on lobbies from the last one to the first.</summary>
public static class GetBotBuyMax
{
    public readonly record struct MaxPurchasableResult(int quantity, double cost);

    static readonly string[] s_budgets = [ResourceType.POINTS, ResourceType.EVENT, ResourceType.EVENT_UNCOMMON, ResourceType.EVENT_RARE];

    /// <summary>What is made into what.</summary>
    static readonly (string from, string into)[] m_craftingMap =
    [
        (ResourceType.EVENT, ResourceType.EVENT_UNCOMMON),
        (ResourceType.EVENT_UNCOMMON, ResourceType.EVENT_RARE),
        (ResourceType.ASCENSION_TIER_1, ResourceType.ASCENSION_TIER_2),
    ];

    static InvestmentManager lobbies => InvestmentManager.instance;

    public static List<BotPurchaseOption> GetBuyList()
    {
        CraftResources();
        var budgets = s_budgets.ToDictionary(type => type, type => BigIntegerUtil.SlowConvertToDouble(ResourceManager.instance.GetResourceAmount(type)));
        List<BotPurchaseOption> options =
        [
            .. (UpgradeManager.instance.GetPurchasableUpgradeItemConfigs() ?? []).Where(upgrade => TryPay(budgets, upgrade))
                .Select(upgrade => new BotPurchaseOption { type = BotPurchaseOption.UPGRADE, name = upgrade.name }),
        ];
        foreach (var lobby in Enumerable.Reverse(lobbies.GetUnlockedInvestmentConfigs()))
        {
            var (quantity, cost) = GetMaxPurchasableAmount(lobby, budgets[ResourceType.POINTS]);
            if (quantity < 1)
                continue;
            options.Add(new() { type = BotPurchaseOption.LOBBY, name = lobby.name, amount = quantity });
            budgets[ResourceType.POINTS] -= cost;
        }
        return options;
    }

    /// <summary>The next units that so much money pays, and their price.</summary>
    public static MaxPurchasableResult GetMaxPurchasableAmount(InvestmentItemConfig config, double pointsAvailable)
    {
        var owned = lobbies.GetInvestmentAmount(config.name);
        var (quantity, cost) = (0, 0.0);
        while (lobbies.GetCostStat(config.name) is { } prices && owned + quantity < lobbies.maxInvestmentAmount)
        {
            var next = cost + BigIntegerUtil.SlowConvertToDouble(prices.CalculateInvestmentTierCost(owned + quantity + 1));
            if (next > pointsAvailable)
                break;
            (quantity, cost) = (quantity + 1, next);
        }
        return new(quantity, cost);
    }

    /// <summary>Makes better resources of those that no upgrade asks for any more.</summary>
    public static void CraftResources()
    {
        foreach (var (from, into) in m_craftingMap)
        {
            if (UpgradeManager.instance.HasUnpurchasedUpgradeWithCostType(from) || GetResourceCraftingRecipe(from, into) is not { } recipe)
                continue;
            var count = CostHelper.MaxPurchasableFromCosts(recipe.costs);
            if (count > 0)
                CraftingManager.instance.CraftRecipe(recipe, count);
        }
    }

    public static CraftingRecipeConfig? GetResourceCraftingRecipe(string costResourceType, string rewardResourceType) =>
        CraftingManager.instance.craftingRecipeConfigsByName?.Values.FirstOrDefault(recipe => recipe.IsActive()
            && recipe.costs is [{ type: CostType.Resource } cost] && cost.parameters.Written("resourceType") == costResourceType
            && recipe.rewards is [{ type: RewardType.Resource } reward] && reward.parameters.Written("resourceType") == rewardResourceType);

    /// <summary>Each upgrade is charged to the first resource that has enough for it; the purchase itself takes the whole price.</summary>
    static bool TryPay(Dictionary<string, double> budgets, UpgradeItemConfig upgrade)
    {
        foreach (var type in s_budgets)
        {
            if (upgrade.adjustedCost?.TryGetValue(type, out var amount) != true || BigIntegerUtil.SlowConvertToDouble(amount) is var cost && cost > budgets[type])
                continue;
            budgets[type] -= cost;
            return true;
        }
        return false;
    }
}
