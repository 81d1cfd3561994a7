using Quillfen;

namespace Bandwagon.Drive;

/// <summary>Somebody who wants to have had everything once: what nobody like that gets in a month, nobody gets.</summary>
public sealed partial class BotPlayer
{
    private const string Gift = "IAPBundle_FreeDailyGacha";

    /// <summary>Such a player keeps the gold for the next thing on the list, however long that takes.</summary>
    private bool _isCollecting;

    /// <summary>How often each good was bought and each recipe made.</summary>
    public Dictionary<string, int> Collected { get; } = [];

    /// <summary>Each mission's steps that were ever done, the last one as a number.</summary>
    public Dictionary<string, int> Missions { get; } = [];

    /// <summary>All that is sold for gold or favors, and made in the workshop. What has a date comes with its date.</summary>
    public static IEnumerable<string> GetCollection() => GetGoods().Where(good => good.type != ShopGridItemType.ShopFixedDateGridItem).Select(NameOf)
        .Concat(CraftingManager.instance.craftingRecipeConfigsByName.Keys);

    /// <summary>Opens the gift, sees a film, and spends on what was had least often so far, of that the cheapest.</summary>
    public void Collect()
    {
        _isCollecting = true;
        if (IsLearning)
            return;
        ShopManager.instance.PurchaseShopItem(ShopManager.instance.GetShopItemConfigByName(Gift) is { } gift && !gift.IsResting() ? gift : null, nameof(BotPlayer), null);
        AdManager.OnAdViewSuccess.Raise(AdType.Stackable);
        AdManager.instance.ProcessAdReward(AdType.Stackable);
        foreach (var recipe in CraftingManager.instance.craftingRecipeConfigsByName.Values.Where(_ => CraftingManager.instance.IsEnabled()))
        {
            if (!Collected.ContainsKey(recipe.name) && recipe.IsActive() && CostHelper.CanCoverCosts(recipe.costs, 1) && CraftingManager.instance.CraftRecipe(recipe, 1))
                Note(recipe.name);
        }
        foreach (var resource in new[] { ResourceType.PREMIUM, ResourceType.CONTRACT })
        {
            while (FindNext(resource) is { } good && ResourceManager.instance.HasResourceAmount(resource, good.GetCurrentResourceCost())
                && ShopManager.instance.PurchaseNoConfirmation(good, nameof(BotPlayer)))
                Note(NameOf(good));
        }
    }

    private static string NameOf(ShopItemConfig good) => $"{good.name} ({good.resourceType})";

    private static IEnumerable<ShopItemConfig> GetGoods() => new[]
        {
            ShopManager.instance.config?.consumableShopItems, ShopManager.instance.config?.featuredShopItems, ShopManager.instance.config?.permanentShopItems,
            ShopManager.instance.config?.politicianGroupGridItems, ShopManager.instance.gearConfig?.items, ShopManager.instance.contractConfig?.items,
        }
        .SelectMany(goods => goods ?? []).Where(good => good.purchaseType == ShopItemPurchaseType.Resource && !good.isTutorialItem);

    private ShopItemConfig? FindNext(string resource) => GetGoods()
        .Where(good => good.resourceType == resource && !good.IsResting() && good.IsInSeason() && ShopManager.instance.IsShopItemActive(good) && ShopManager.instance.CheckShopItemRewardLimits(good))
        .OrderBy(good => Collected.GetValueOrDefault(NameOf(good))).ThenBy(good => good.GetCurrentResourceCost()).FirstOrDefault();

    private void Note(string name) => Collected[name] = Collected.GetValueOrDefault(name) + 1;
}
