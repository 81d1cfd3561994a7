using Quillfen;

namespace Bandwagon.Drive;

/// <summary>Somebody who wants to have had everything once: what nobody like that gets in a month, nobody gets.</summary>
public sealed partial class BotPlayer
{
    private const string Gift = "IAPBundle_FreeDailyGacha";

    private bool _isCollecting;

    /// <summary>Such a player keeps the gold for the next thing on the list, however long that takes.</summary>
    private bool _isSaving;

    /// <summary>How often each good was bought and each recipe made.</summary>
    public Dictionary<string, int> Collected { get; } = [];

    /// <summary>How many steps of each mission were ever done.</summary>
    public Dictionary<string, int> Missions { get; } = [];

    private static ShopManager Shop => ShopManager.instance;

    private static CraftingManager Workshop => CraftingManager.instance;

    /// <summary>All that is sold for gold or favors, and made in the workshop. What has a date comes with its date.</summary>
    public static IEnumerable<string> GetCollection() => GetGoods()
        .Where(good => good.type != ShopGridItemType.ShopFixedDateGridItem).Select(NameOf).Concat(Workshop.craftingRecipeConfigsByName.Keys);

    /// <summary>Opens the gift, sees a film, and spends on what was had least often so far, of that the cheapest.</summary>
    public void Collect()
    {
        _isCollecting = _isSaving = true;
        if (IsLearning)
            return;
        OpenGift();
        AdManager.OnAdViewSuccess.Raise(AdType.Stackable);
        AdManager.instance.ProcessAdReward(AdType.Stackable);
        TryRecipes();
        SpendAll(ResourceType.PREMIUM);
        SpendAll(ResourceType.CONTRACT);
    }

    /// <summary>Opens the gift and spends all gold: first on what lasts, the cheapest of it first, then on a bit of everything.</summary>
    public void GoShopping()
    {
        _isSaving = true;
        if (IsLearning)
            return;
        OpenGift();
        SpendAll(ResourceType.PREMIUM);
    }

    private static void OpenGift()
    {
        if (Shop.GetShopItemConfigByName(Gift) is { } gift && !gift.IsResting())
            Shop.PurchaseShopItem(gift, nameof(BotPlayer), null);
    }

    private static string NameOf(ShopItemConfig good) => $"{good.name} ({good.resourceType})";

    private static IEnumerable<ShopItemConfig> GetGoods() => new[]
        {
            Shop.config?.consumableShopItems, Shop.config?.featuredShopItems, Shop.config?.permanentShopItems, Shop.config?.politicianGroupGridItems,
            Shop.gearConfig?.items, Shop.contractConfig?.items,
        }
        .SelectMany(goods => goods ?? []).Where(good => good.purchaseType == ShopItemPurchaseType.Resource && !good.isTutorialItem);

    private static bool IsOnOffer(ShopItemConfig good) =>
        !good.IsResting() && good.IsInSeason() && Shop.IsShopItemActive(good) && Shop.CheckShopItemRewardLimits(good);

    private void SpendAll(string resource)
    {
        while (FindNext(resource) is { } good && Purse.HasResourceAmount(resource, good.GetCurrentResourceCost())
            && Shop.PurchaseNoConfirmation(good, nameof(BotPlayer)))
            Note(NameOf(good));
    }

    private ShopItemConfig? FindNext(string resource) => GetGoods().Where(good => good.resourceType == resource && IsOnOffer(good))
        .OrderBy(good => !_isCollecting && Shop.config?.permanentShopItems?.Contains(good) == true ? 0 : 1 + Collected.GetValueOrDefault(NameOf(good)))
        .ThenBy(good => good.GetCurrentResourceCost()).FirstOrDefault();

    private void TryRecipes()
    {
        if (!Workshop.IsEnabled())
            return;
        foreach (var recipe in Workshop.craftingRecipeConfigsByName.Values.Where(recipe => !Collected.ContainsKey(recipe.name)))
        {
            if (recipe.IsActive() && CostHelper.CanCoverCosts(recipe.costs, 1) && Workshop.CraftRecipe(recipe, 1))
                Note(recipe.name);
        }
    }

    private void Note(string name) => Collected[name] = Collected.GetValueOrDefault(name) + 1;
}
