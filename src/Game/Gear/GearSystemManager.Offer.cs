namespace Quillfen;

/// <summary>Once a day the shop offers one piece that is missing from a set that was begun.</summary>
public sealed partial class GearSystemManager
{
    /// <summary>The tag with the piece on offer.</summary>
    public const string TARGET_ITEM = "TargetBoxItemName";
    public const string OFFER_MADE = "ItemCreationTime";

    /// <summary>How many seconds it lasts from then on.</summary>
    public const string OFFER_TIME_LEFT = "TargetBoxTimeLeft";
    public const string SHOW_OFFER_DOT = "ShowTargetBoxNotification";

    static readonly string[] s_offerResources = [ResourceType.PREMIUM, ResourceType.CONTRACT];

    /// <summary>What is missing from the sets that were begun; null if none is.</summary>
    public List<string>? GetItemsForTargetOffer()
    {
        if (config?.gearSets is not { } sets)
        {
            Log.Warning("Unable to get items for target offer. Null config or gear sets");
            return null;
        }
        var missing = new List<string>();
        foreach (var set in sets.Where(TryCheckIsSetEligibleForTargetedBox))
            missing.AddRange(set.items.Where(item => item != "" && !Owns(item)));
        return missing.Count > 0 ? missing : null;
    }

    /// <summary>It was begun and isn't complete.</summary>
    public bool TryCheckIsSetEligibleForTargetedBox(GearSet set) => !IsGearSetComplete(set, out var owned) && owned > 0;

    /// <summary>There is a new piece to wish for, and nobody has been to the shop since.</summary>
    public bool ShouldShowDotNotificationForNewTargetBoxItem()
    {
        if (!isActive)
            return false;
        var isDue = GetTargetItem() != "" && IsOfferOver() && GetItemsForTargetOffer() is { Count: > 0 };
        UserManager.instance.SetFlag(SHOW_OFFER_DOT, isDue, GameMode.Default);
        return isDue;
    }

    /// <summary>
    /// The offer of the day as things to buy: the same piece for gold and for favours. To be asked whenever a shop fills its shelves, for that is when a new
    /// offer takes the place of one that has ended. Empty when there is nothing to wish for.
    /// </summary>
    /// <param name="subGroup">The box within the shop where it is shown.</param>
    public List<ShopItemConfig> GetTargetOffer(GearShopConfig shop, string? subGroup = null)
    {
        if (!isActive || GetItemsForTargetOffer() is not { Count: > 0 } missing)
        {
            SetTargetItem("");
            return [];
        }
        if (GetTargetItem() == "" || IsOfferOver())
            MakeOffer(shop, missing);
        if (IsOfferOver() || !TryGetGearItemByName(GetTargetItem(), out var item))
            return [];
        if (shop.targetExchangeValues.Find(value => value.type == item.rarity) is not { } price)
        {
            Log.Warning($"A {item.rarity} piece has no price, so it can't be on offer.");
            return [];
        }
        var reward = new RewardConfig { type = RewardType.TargetGearBox, parameters = new() { ["itemName"] = item.name, ["int"] = 1 } };
        var untilItEnds = new Parameters
        {
            ["type"] = PrerequisiteType.TIMER,
            ["string"] = OFFER_MADE,
            ["int"] = GetOfferTimer(OFFER_TIME_LEFT),
            ["bool"] = false,
            ["gameMode"] = nameof(GameMode.Default),
        };
        return [.. s_offerResources.Select(resource => new ShopItemConfig
        {
            name = $"TargetBox_{item.name}_{resource}",
            type = ShopGridItemType.ShopTimedGridItem,
            purchaseType = ShopItemPurchaseType.Resource,
            resourceType = resource,
            resourceCost = price.amount,
            subGroupPointer = subGroup,
            rewards = [reward],
            prereqs = [untilItEnds],
        })];
    }

    /// <summary>The last piece of a set is wanted most.</summary>
    public void TrySetLeftItemForSetInPriorityTargetBox(GearComponent? item)
    {
        if (string.IsNullOrEmpty(item?.name))
            Log.Warning("Unable to set left item for set in priority for target box. Null or empty item name");
        else if (!TryGetGearSetForItem(item.name, out var set))
            Log.Warning("Unable to set left item for set in priority for target box. Fail trying to get gear set");
        else if (IsGearSetComplete(set, out _))
            UserManager.instance.GetDefaultGameModeUser()?.PriorityBoxItems?.RemoveAll(set.items.Contains);
        else if (TryGetItemsLeftToSetCompletion(set, out var left) && left is [var last])
            UserManager.instance.SetItemAsPriority(last);
    }

    /// <summary>It lasts until the configured time of this day. One that is made later has ended already.</summary>
    void MakeOffer(GearShopConfig shop, List<string> missing)
    {
        var (user, now) = (UserManager.instance, TimeManager.instance.serverTime);
        user.SetTimer(OFFER_MADE, now, GameMode.Default);
        user.SetTimer(OFFER_TIME_LEFT, TimeUtil.ToUnixTimestamp(TimeHelper.GetServerDateTime().Date + shop.targetOfferResetTime.TimeOfDay) - now, GameMode.Default);
        if (user.TryGetItemWithPriority(out var wanted))
        {
            user.TryRemoveItemFromPriorityList(wanted);
            SetTargetItem(wanted);
            return;
        }
        // Something else than yesterday, if there is anything else.
        var others = missing.FindAll(item => item != GetTargetItem());
        var choice = others.Count > 0 ? others : missing;
        SetTargetItem(choice[(int)Chance.Next(0, choice.Count)]);
    }

    static bool IsOfferOver() => TimeManager.instance.serverTime >= GetOfferTimer(OFFER_MADE) + GetOfferTimer(OFFER_TIME_LEFT);

    static int GetOfferTimer(string key) => UserManager.instance.GetTimer(key, 0, GameMode.Default);

    static string GetTargetItem() => UserManager.instance.GetTag(TARGET_ITEM, "", GameMode.Default) ?? "";

    static void SetTargetItem(string itemName) => UserManager.instance.SetTag(TARGET_ITEM, itemName, GameMode.Default);
}
