namespace Quillfen;

/// <summary>
/// The things that the player collects: how many there are of each, and what they do. Their effects are in ItemManager.Effects.cs, the texts of politicians'
/// cards in ItemManager.Politicians.cs. Nothing here saves; who changes something does.
/// </summary>
public sealed partial class ItemManager : ManagerSingleton<ItemManager>
{
    /// <summary>Stands for all event badges together. It can't be given, and there are as many of it as there are badges.</summary>
    public const string ALL_EVENT_BADGE = "AllEventBadge";
    public const string SEEN_COUNTER_PREFIX = "item_seen_";

    /// <summary>Raised with the name and the new count of an item.</summary>
    public readonly Callbacks<string, int> itemCountModifiedCallbacks = new();

    readonly Dictionary<string, ItemConfig> itemConfigsByName = [];
    List<ItemConfig>? itemConfigs;

    public int eventBadgesCount { get; private set; }

    // ---- What there is ----

    public List<ItemConfig>? GetItemConfigs()
    {
        if (itemConfigs == null)
            Log.Warning("Config is not set.");
        return itemConfigs;
    }

    public ItemConfig? GetItemConfig(string? itemName)
    {
        if (itemConfigs == null)
            Log.Warning("Item configs are null.");
        else if (itemName != null && itemConfigsByName.TryGetValue(itemName, out var config))
            return config;
        else
            Log.Warning($"Cannot find item config for {itemName}.");
        return null;
    }

    /// <summary>Those that the player may have by now, of some types or of all; null when there are none.</summary>
    public List<ItemConfig>? GetAvailableItemConfigs(IReadOnlyCollection<ItemType>? filterTypes) =>
        GetItemConfigs()?.FindAll(config => filterTypes?.Contains(config.type) != false && config.IsAvailable()) is { Count: > 0 } available ? available : null;

    public ItemType GetItemType(string? itemName) => itemConfigsByName.GetValueOrDefault(itemName ?? "")?.type ?? ItemType.None;

    /// <summary>The most that the player may have; 0 for any number.</summary>
    public int GetItemLimit(ItemConfig? itemConfig) => itemConfig?.limit ?? 0;

    public int GetItemLimit(string itemName) => GetItemLimit(GetItemConfig(itemName));

    /// <summary>How many of them have an effect; 0 for all.</summary>
    public int GetItemApplicationLimit(ItemConfig? itemConfig) => itemConfig?.applicationLimit > 0 ? itemConfig.applicationLimit : GetItemLimit(itemConfig);

    // ---- What the player has ----

    public Dictionary<string, int>? GetItems(GameMode gameMode) => UserManager.instance.GetUser(gameMode) is { } user ? user.items ??= [] : null;

    public int GetItemCount(ItemConfig? itemConfig)
    {
        if (itemConfig?.name == ALL_EVENT_BADGE)
            return eventBadgesCount;
        return itemConfig == null ? 0 : GetItems(itemConfig.gameMode)?.GetValueOrDefault(itemConfig.name) ?? 0;
    }

    public int GetItemCount(string itemName) => GetItemCount(GetItemConfig(itemName));

    public bool HasItem(string itemName) => GetItemCount(itemName) > 0;

    /// <summary>All or none: what would pass the item's limit is refused. Answers whether they were added.</summary>
    public bool AddItem(string itemName, int count, bool applyEffect)
    {
        if (GetItemConfig(itemName) is not { } config)
        {
            Log.Warning($"Unable to add item {itemName}, item config not found.");
            return false;
        }
        var newCount = (long)GetItemCount(config) + count;
        if (count < 0)
            Log.Warning($"Unable to add item {itemName}, count ({count}) is less than zero.");
        else if (config.limit != 0 && newCount > config.limit)
            Log.Warning($"Unable to add item {itemName}, new count ({newCount}) exceeds item limit ({config.limit}).");
        else
            return SetItemCount(config, (int)Math.Min(newCount, int.MaxValue), applyEffect);
        return false;
    }

    /// <summary>All or none. Answers whether they were taken.</summary>
    public bool RemoveItem(string itemName, int count)
    {
        if (GetItemConfig(itemName) is not { } config)
        {
            Log.Warning($"Unable to remove item {itemName}, item config not found.");
            return false;
        }
        var newCount = (long)GetItemCount(config) - count;
        if (count < 0)
            Log.Warning($"Unable to remove item {itemName}, count ({count}) is less than zero.");
        else if (newCount < 0)
            Log.Warning($"Unable to remove item {itemName}, new count ({newCount}) is less than zero.");
        else
            return SetItemCount(config, (int)newCount, true);
        return false;
    }

    public bool SetItemCount(string itemName, int count) => SetItemCount(GetItemConfig(itemName), count, true);

    /// <summary>Answers whether the player has so many now.</summary>
    public bool SetItemCount(ItemConfig? itemConfig, int count, bool applyEffect)
    {
        if (itemConfig == null)
            return false;
        var name = itemConfig.name;
        if (name == ALL_EVENT_BADGE)
        {
            Log.Warning($"Trying to grant {count} {name} illegally!");
            return false;
        }
        if (GetItems(itemConfig.gameMode) is not { } items)
            return false;
        count = Math.Max(count, 0);
        if (itemConfig.type == ItemType.EventBadge)
            eventBadgesCount += count - items.GetValueOrDefault(name);
        if (items.ContainsKey(name))
            TakeBack(name);
        if (count == 0)
            items.Remove(name);
        else
            items[name] = count;
        if (count > 0 && applyEffect)
            ApplyItemEffects(itemConfig, false);
        if (itemConfig.type == ItemType.EventBadge && AscensionManager.instance.IsPostAscension())
        {
            TakeBack(ALL_EVENT_BADGE);
            ApplyItemEffects(itemConfigsByName.GetValueOrDefault(ALL_EVENT_BADGE), false);
        }
        itemCountModifiedCallbacks.Raise(name, count);
        if (!string.IsNullOrEmpty(itemConfig.onCountChangedAction))
            ExecuteItemAction(itemConfig.onCountChangedAction);
        return true;
    }

    // ---- New ones ----

    public bool IsItemMarkedNew(ItemConfig? itemConfig) =>
        itemConfig != null && UserManager.instance.GetCounter(SEEN_COUNTER_PREFIX + itemConfig.name, itemConfig.gameMode) < GetItemCount(itemConfig);

    public void MarkItemAsOld(ItemConfig? itemConfig)
    {
        if (itemConfig != null)
            UserManager.instance.SetCounter(SEEN_COUNTER_PREFIX + itemConfig.name, GetItemCount(itemConfig), itemConfig.gameMode);
    }

    public bool IsAnyItemMarkedNew(IReadOnlyCollection<ItemType>? filterTypes) => GetAvailableItemConfigs(filterTypes)?.Exists(IsItemMarkedNew) == true;

    // ---- Life ----

    /// <summary>The items of the game, then those of the running event, which replace and add.</summary>
    public override Steps PreInitialize()
    {
        itemConfigsByName.Clear();
        itemConfigs = null;
        if (ConfigManager.instance.GetConfig<ItemsConfig>("config", "items") is not { } primary)
        {
            Log.Error("Unable to load primary items config.");
            yield break;
        }
        var more = (primary.files ?? []).SelectMany(file => ConfigManager.instance.GetConfig<ItemsConfig>("config", file)?.items ?? []);
        var added = LoadEventConfig(template => template.GetItemsConfig());
        foreach (var config in primary.items.Concat(more).Concat(added?.items ?? []).Where(config => config != null))
            itemConfigsByName[config.name] = config;
        itemConfigs = [.. itemConfigsByName.Values];
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        eventBadgesCount = itemConfigs?.Where(config => config.type == ItemType.EventBadge).Sum(GetItemCount) ?? 0;
        initialized = true; // Before that no effects are given.
        foreach (var config in GetAvailableItemConfigs(null) ?? [])
            ApplyItemEffects(config, false);
        MarravistaManager.instance.TryGrantLoginBonusItem();
    }

    protected override void TearDown() => RemoveAllItemEffects();
}
