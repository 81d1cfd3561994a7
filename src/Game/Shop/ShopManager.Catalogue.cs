using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>The lists of the shop, and questions about single items. Bundles of the store answer for the items that sell them.</summary>
public sealed partial class ShopManager
{
    // ---- Lists: those of the config itself ----

    public bool TryGetShopGroupGridItems([NotNullWhen(true)] out List<ShopItemConfig>? items) =>
        TryGet(config, shop => shop.shopGroupGridItems, "shop group grid items config. Null shop group item", "shop group shop", out items);

    public bool TryGetConsumableShopItems([NotNullWhen(true)] out List<ShopItemConfig>? items) =>
        TryGet(config, shop => shop.consumableShopItems, "consumable shop items. Null shop", "consumable shop", out items);

    public bool TryGetFeaturedShopItems([NotNullWhen(true)] out List<ShopItemConfig>? items) =>
        TryGet(config, shop => shop.featuredShopItems, "featured shop items. Null shop", "featured shop", out items);

    public bool TryGetPermanentShopItems([NotNullWhen(true)] out List<ShopItemConfig>? items) =>
        TryGet(config, shop => shop.permanentShopItems, "permanent shop items. Null shop", "permanent shop", out items);

    public bool TryGetHardCurrencyShopItems([NotNullWhen(true)] out List<ShopItemConfig>? items) =>
        TryGet(config, shop => shop.hardCurrencyShopItems, "hard currency shop items. Null shop", "hard currency shop", out items);

    public bool TryGetPoliticianGroupShopItems([NotNullWhen(true)] out List<ShopItemConfig>? items) =>
        TryGet(config, shop => shop.politicianGroupGridItems, "politician group shop items. Null shop", "", out items);

    public bool TryGetNonGroupedShopItems([NotNullWhen(true)] out List<ShopItemConfig>? items) =>
        TryGet(config, shop => shop.nonGroupedItems, "non grouped shop items. Null shop", "non grouped shop", out items);

    public bool TryGetGearGroupShopItems([NotNullWhen(true)] out List<ShopItemConfig>? items) =>
        TryGet(gearConfig, shop => shop.items, "gear shop items. Null shop", "gear shop", out items);

    /// <summary>What the section under a header of this type sells.</summary>
    public bool TryGetShopItemConfigsFromShop(ShopItemPurchaseType shopType, [NotNullWhen(true)] out List<ShopItemConfig>? items)
    {
        items = null;
        switch (shopType)
        {
            case ShopItemPurchaseType.FeaturedGroup:
                return TryGetFeaturedShopItems(out items);
            case ShopItemPurchaseType.NewGearGroup:
                return TryGetGearGroupShopItems(out items);
            case ShopItemPurchaseType.ConsumableGroup:
                return TryGetConsumableShopItems(out items);
            case ShopItemPurchaseType.PermanentGroup:
                return TryGetPermanentShopItems(out items);
            case ShopItemPurchaseType.HardCurrencyGroup:
                return TryGetHardCurrencyShopItems(out items);
            case ShopItemPurchaseType.PoliticianGroup:
                return TryGetPoliticianGroupShopItems(out items);
            default:
                Log.Warning("Unable to get shop item config from shop. Invalid purchase type");
                return false;
        }
    }

    /// <summary>All of them, in a list of its own.</summary>
    public bool TryGetShopItemConfigs([NotNullWhen(true)] out List<ShopItemConfig>? items)
    {
        if (config == null)
            Log.Warning("Unable to get shop item configs. Null shop config");
        items = GetCatalogue().ToList() is { Count: > 0 } found ? found : null;
        return items != null;
    }

    /// <summary>Those on offer now; there may be none.</summary>
    public bool TryGetActiveShopItemConfigs([NotNullWhen(true)] out List<ShopItemConfig>? items)
    {
        items = TryGetShopItemConfigs(out var all) ? all.FindAll(IsShopItemActive) : null;
        return items != null;
    }

    public List<ShopItemConfig> GetShopItemConfigsByPurchaseType(ShopItemPurchaseType type) => [.. GetCatalogue().Where(item => item.purchaseType == type)];

    public ShopItemConfig? GetShopItemConfigByName(string shopItemName) => cachedShopItemConfigsByName.GetValueOrDefault(shopItemName);

    public ScalableBoxConfig? GetScalableBoxConfig(string name)
    {
        if (scalableBoxConfigsByName.TryGetValue(name, out var box))
            return box;
        Log.Warning($"Error On trying to get ScalableBoxConfig. The Box {name} do not exist");
        return null;
    }

    /// <summary>The cell or section of that name.</summary>
    public bool TryGetShopGridItemPrefab(string? name, [NotNullWhen(true)] out Template? prefab)
    {
        prefab = TemplateManager.instance.GetTemplateObject(name);
        return prefab != null;
    }

    // ---- Gear ----

    /// <summary>How many spare pieces of a rarity an exchange takes.</summary>
    public GearExchange? GetExchange(GearRarity type) => FindExchange(gearConfig?.exchanges, type);

    /// <summary>What a chosen piece of a rarity costs.</summary>
    public GearExchange? GetTargetExchangeValue(GearRarity type) => FindExchange(gearConfig?.targetExchangeValues, type);

    // ---- Single items ----

    public List<Parameters>? GetShopItemPrereqs(ShopItemConfig? item)
    {
        if (item == null)
            Log.Warning("Unable to get shop item prereqs, shop item config is null.");
        else if (item.purchaseType != ShopItemPurchaseType.IAP)
            return item.prereqs;
        else if (BundleOf(item) is { } bundle)
            return bundle.prereqs;
        else
            Log.Warning("Unable to get shop item prereqs, iap bundle config is null.");
        return null;
    }

    public List<RewardConfig>? GetShopItemRewards(ShopItemConfig? item)
    {
        if (item == null)
            Log.Warning("Unable to get shop item rewards, shop item config is null.");
        else if (item.purchaseType != ShopItemPurchaseType.IAP)
            return item.rewards;
        else if (BundleOf(item) is { } bundle)
            return bundle.rewards;
        else
            Log.Warning($"({item.name}) - Unable to get shop item rewards, iap bundle config is null.");
        return null;
    }

    public RewardConfig? GetShopItemRewardOnIndex(ShopItemConfig item, int index)
    {
        if (GetShopItemRewards(item)?.ElementAtOrDefault(index) is { } reward)
            return reward;
        Log.Warning($"({item.name}) - Unable to get shop item reward, invalid {(item.purchaseType == ShopItemPurchaseType.IAP ? "iap " : "")}reward index.");
        return null;
    }

    /// <summary>The first of that kind among the item's own.</summary>
    public RewardConfig? GetShopItemRewardByType(ShopItemConfig item, RewardType type)
    {
        if (item.rewards?.Find(reward => reward.type == type) is { } found)
            return found;
        Log.Warning($"Cant not retrun any reward of the type '{type}' from the item {item.name}");
        return null;
    }

    /// <summary>Whether the player has what it costs.</summary>
    public bool CheckShopItemResourceCost(ShopItemConfig? item)
    {
        if (item != null)
            return item.purchaseType != ShopItemPurchaseType.Resource
                || ResourceManager.instance.HasResourceAmount(item.resourceType ?? "", item.GetCurrentResourceCost());
        Log.Warning("Shop item config is null.");
        return false;
    }

    /// <summary>Whether the player has room for all that it brings.</summary>
    public bool CheckShopItemRewardLimits(ShopItemConfig? item)
    {
        if (item == null)
        {
            Log.Warning("Shop item config is null.");
            return true;
        }
        return RewardHelper.GetRewardsLimit(item.purchaseType == ShopItemPurchaseType.IAP ? BundleOf(item)?.rewards : GetGrantedRewards(item)) > 0;
    }

    public bool CanPurchaseShopItem(ShopItemConfig? item) => CheckShopItemResourceCost(item) && CheckShopItemRewardLimits(item);

    /// <summary>Whether it is on offer now.</summary>
    public bool IsShopItemActive(ShopItemConfig? item)
    {
        if (item == null)
        {
            Log.Warning("Shop item config is null.");
            return false;
        }
        var isOffered = item.purchaseType switch
        {
            ShopItemPurchaseType.IAP => BundleOf(item) is { } bundle && IAPManager.instance.IsBundleActive(bundle),
            ShopItemPurchaseType.OfferWall => item.MeetsPrereqs() && AdManager.instance.m_offerwallAvailable,
            _ => item.MeetsPrereqs(),
        };
        return isOffered && (item.alwaysVisible || CheckShopItemRewardLimits(item));
    }

    // ---- What the profile notes of them ----

    public int GetShopItemPurchasedAmount(ShopItemConfig item, GameMode mode) => UserManager.instance.GetCounter(item.markName + "_purchased", mode);

    public void SetShopItemPurchasedAmount(ShopItemConfig item, int amount, GameMode mode) =>
        UserManager.instance.SetCounter(item.markName + "_purchased", amount, mode);

    public int GetShopItemCountdownTimer(string key) => UserManager.instance.GetTimer(key, 0, GameMode.None);

    public void SetShopItemCountdownTimer(string key, int value) => UserManager.instance.SetTimer(key, value, GameMode.None);

    /// <summary>What a purchase brings now: a rotating offer gives only the reward that has its turn.</summary>
    static IList<RewardConfig> GetGrantedRewards(ShopItemConfig item)
    {
        if (item.type != ShopGridItemType.ShopScalableGridItem)
            return item.rewards ?? [];
        return item.rewards?.ElementAtOrDefault(item.GetSelectedScalableRewardPlayfabValue()) is { } selected ? [selected] : [];
    }

    static IAPBundleConfig? BundleOf(ShopItemConfig item) => IAPManager.instance.GetBundleConfig(item.iapBundleName);

    static GearExchange? FindExchange(List<GearExchange>? exchanges, GearRarity type)
    {
        if (exchanges == null)
            Log.Warning("Unable to get exchange. Null gear shop config file or exchanges config");
        else if (exchanges.Find(exchange => exchange.type == type) is { } found)
            return found;
        else
            Log.Warning($"Unable to get exchange for '{type} rarity'");
        return null;
    }

    static bool TryGet<T>(T? shop, Func<T, List<ShopItemConfig>?> find, string shopWords, string listWords, [NotNullWhen(true)] out List<ShopItemConfig>? items)
        where T : class
    {
        items = shop == null ? null : find(shop);
        if (shop == null)
            Log.Warning($"Unable to get {shopWords} config");
        else if (items == null && listWords != "") // Not every catalogue has politicians.
            Log.Warning($"Unable to get {listWords} items. Null items config");
        return items != null;
    }

    IEnumerable<ShopItemConfig> GetCatalogue() => config == null
        ? []
        : new[]
            {
                config.shopGroupGridItems, config.consumableShopItems, config.featuredShopItems, config.permanentShopItems, config.hardCurrencyShopItems,
                config.politicianGroupGridItems, config.nonGroupedItems,
            }
            .SelectMany(items => items ?? []).Where(item => item != null);
}
