namespace Quillfen;

/// <summary>Something that the automated player could buy.</summary>
public sealed class BotPurchaseOption
{
    public const string LOBBY = "lobby";
    public const string UPGRADE = "upgrade";

    public string name = "";
    public int amount = 1;
    public string type = "";
}

/// <summary>What is worth buying next.</summary>
public static class GetBotPurchaseOptions
{
    /// <summary>It waits so many seconds for a better lobby, once it earns anything worth mentioning.</summary>
    const double PATIENCE = 20;
    const double LEAST_INCOME = 0.5;

    static InvestmentManager lobbies => InvestmentManager.instance;

    /// <summary>The first upgrade that can be paid, or else the lobby that brings most for its price. Without a name if there is neither.</summary>
    public static BotPurchaseOption GetBestPurchase()
    {
        var (income, money) = (GetCurrentDPS(), GetMoney());
        if (FindAffordableUpgrades().FirstOrDefault() is { } upgrade)
            return Option(upgrade);
        var best = lobbies.GetUnlockedInvestmentConfigs()
            .Where(lobby => CanAffordInvestment(income, money, lobby) && GetLobbyPurchaseEfficiency(lobby) > 0)
            .MaxBy(GetLobbyPurchaseEfficiency);
        return best == null ? new() { type = BotPurchaseOption.LOBBY } : Option(best);
    }

    /// <summary>Everything that can be bought now.</summary>
    public static List<BotPurchaseOption> GetPossibleToPurchase() =>
    [
        .. lobbies.GetUnlockedInvestmentConfigs().Where(lobby => lobbies.CanPurchaseInvestment(lobby.name, 1)).Select(Option),
        .. FindAffordableUpgrades().Select(Option),
    ];

    public static double GetCurrentDPS() => BigIntegerUtil.SlowConvertToDouble(IdleManager.instance.CalculateTimeWarpPoints(1));

    /// <summary>There is money for a unit, or there will be in a moment.</summary>
    public static bool CanAffordInvestment(double currentDPS, double currentMoney, InvestmentItemConfig config)
    {
        var missing = GetPrice(config) - currentMoney;
        return missing <= 0 || (currentDPS >= LEAST_INCOME && missing / currentDPS <= PATIENCE);
    }

    /// <summary>How much more comes in each second for every point that the next unit costs.</summary>
    public static double GetLobbyPurchaseEfficiency(InvestmentItemConfig config)
    {
        var owned = lobbies.GetInvestmentAmount(config.name);
        return (GetIncome(config, owned + 1) - GetIncome(config, owned)) / GetPrice(config);
    }

    /// <summary>What the lobby brings each second with so many units.</summary>
    public static double GetIncome(InvestmentItemConfig config, int amount) => lobbies.GetBonusStat(config.name) is { } bonus
        ? BigIntegerUtil.SlowConvertToDouble(bonus.GetArbitraryStatValue(amount)) / lobbies.GetProductionInterval(config, amount)
        : 0;

    public static double GetMoney() => BigIntegerUtil.SlowConvertToDouble(ResourceManager.instance.GetResourceAmount(ResourceType.POINTS));

    public static double GetPrice(InvestmentItemConfig config) => BigIntegerUtil.SlowConvertToDouble(lobbies.GetInvestmentPurchaseCost(config.name, 1));

    static IEnumerable<UpgradeItemConfig> FindAffordableUpgrades() =>
        (UpgradeManager.instance.GetPurchasableUpgradeItemConfigs() ?? []).Where(upgrade => ResourceManager.instance.HasResourceAmounts(upgrade.adjustedCost));

    static BotPurchaseOption Option(InvestmentItemConfig lobby) => new() { type = BotPurchaseOption.LOBBY, name = lobby.name };

    static BotPurchaseOption Option(UpgradeItemConfig upgrade) => new() { type = BotPurchaseOption.UPGRADE, name = upgrade.name };
}
