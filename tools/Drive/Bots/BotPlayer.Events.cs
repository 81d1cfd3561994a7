using System.Globalization;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>What a live event has of its own: a free gift, treasures, a box of things to wear, and a better version of each.</summary>
public sealed partial class BotPlayer
{
    /// <summary>Nobody sews for more than this share of what a thing out of the box costs.</summary>
    private const double Thrift = 0.5;

    private static bool IsAtEvent => GameManager.instance.gameMode == GameMode.UserEvent;

    private static ResourceManager Purse => ResourceManager.instance;

    /// <summary>Buys everything there is money for, the newest lobbies first: who has five minutes doesn't think long.</summary>
    public void Spend()
    {
        if (IsLearning)
            return;
        foreach (var upgrade in Wares().Where(upgrade => !IsTreasure(upgrade) && Purse.HasResourceAmounts(upgrade.adjustedCost)))
            UpgradeManager.instance.PurchaseUpgrade(upgrade.name);
        foreach (var lobby in Enumerable.Reverse(Lobbies.GetUnlockedInvestmentConfigs()))
        {
            if (Lobbies.GetMaxPurchasableInvestmentAmount(lobby.name) is > 0 and var amount)
                Lobbies.PurchaseInvestment(lobby.name, amount);
        }
    }

    private static void VisitEvent()
    {
        LookAtBoard();
        foreach (var gift in ShopManager.instance.GetShopItemConfigsByPurchaseType(ShopItemPurchaseType.Free).Where(gift => !gift.IsResting()))
            ShopManager.instance.PurchaseShopItem(gift, nameof(BotPlayer), null);
        // A treasure works until the event is over, so it comes before the box.
        foreach (var treasure in Wares().Where(IsTreasure).Where(treasure => Purse.HasResourceAmounts(treasure.adjustedCost)))
            UpgradeManager.instance.PurchaseUpgrade(treasure.name);
        if (GachaBoxManager.instance.GetGachaBoxConfig(0) is not { } box)
            return;
        var isSaving = Wares().Any(treasure => treasure.adjustedCost!.TryGetValue(ResourceType.EVENT, out var price) && price <= (int)PriceOf(box.costs));
        if (!isSaving && CostHelper.CanCoverCosts(box.costs, 1) && !GachaBoxManager.instance.IsEmpty(box))
            GachaBoxManager.instance.BuyPulls(box, 1);
        WearBest(box);
        if (GachaBoxManager.instance.IsEmpty(box))
            GetBotBuyMax.CraftResources();
    }

    /// <summary>People win one office after the other, and the board hears of each. Here several come at once, and it would miss the last.</summary>
    private static void LookAtBoard()
    {
        var boards = LeaderboardV2Manager.instance;
        if (boards.CanRequestLeaderboard())
            boards.GetActiveEventLeaderboardModel();
        else
            boards.PushUserInfoToLeaderboard(CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.UserEvent));
    }

    /// <summary>The rarest that was found, sewn on as long as that is cheap.</summary>
    private static void WearBest(GachaBoxConfig box)
    {
        var fitting = EnchantmentManager.instance;
        var best = box.boxItems.Append(box.completionItem).OfType<GachaBoxItemConfig>()
            .Where(item => ItemManager.instance.HasItem(EnchantmentManager.GetItemName(item))).MaxBy(item => item.rarity);
        if (best is null)
            return;
        if (fitting.equipedItem != best)
            fitting.EquipItem(best);
        var limit = PriceOf(box.costs) * Thrift;
        for (var costs = fitting.CalculateCost(); PriceOf(costs) <= limit && fitting.LevelUpItem(costs);)
            costs = fitting.CalculateCost();
    }

    private static double PriceOf(List<CostConfig> costs) =>
        costs.Sum(cost => Convert.ToDouble(cost.parameters?.GetValueOrDefault("resourceAmount"), CultureInfo.InvariantCulture));

    private static IEnumerable<UpgradeItemConfig> Wares() => (UpgradeManager.instance.GetPurchasableUpgradeItemConfigs() ?? []).OrderBy(upgrade => upgrade.GetMainCost().amount);

    /// <summary>It is paid with what the event gives, and not with the money that lobbies bring.</summary>
    private static bool IsTreasure(UpgradeItemConfig upgrade) => IsAtEvent && upgrade.adjustedCost?.ContainsKey(ResourceType.POINTS) != true;
}
