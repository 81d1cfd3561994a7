using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

public static class UserEventSaleType
{
    public const string DYNAMIC = "dynamic";
    public const string TIER = "tier";
}

/// <summary>
/// An offer during the runs of an event. It knows by itself whether it is on, and tells who shows it. What was bought of it stands in the profile of the run.
/// </summary>
public class UserEventSaleConfig : StateBehaviour.StateableConfig, IComparable<UserEventSaleConfig>
{
    public string? name;
    /// <summary>One of <see cref="UserEventSaleType"/>.</summary>
    public string? type;
    public string? userEventTemplateName;
    /// <summary>Seconds after the start of the run.</summary>
    public int startAt;
    /// <summary>Seconds after the start of the run; below 1 it lasts as long as the run.</summary>
    public int endAt;
    public List<UserEventSaleItemConfig?>? saleItems;
    public List<Parameters>? prereqs;
    /// <summary>The smaller, the further up.</summary>
    public int priority;

    public static class Events
    {
        public static readonly Callbacks OnPurchaseSuccess = new();

        /// <summary>Raised with the name of the sale.</summary>
        public static readonly Callbacks<string> OnSaleActive = new();

        public static void PurchaseSuccess() => OnPurchaseSuccess.Raise();

        public static void SaleActive(string saleName) => OnSaleActive.Raise(saleName);
    }

    public Callbacks OnSaleActive { get; } = new();
    public Callbacks OnSaleInactive { get; } = new();
    public Callbacks OnSaleCooldown { get; } = new();
    public Callbacks OnSaleExpire { get; } = new();
    public Callbacks OnSaleComplete { get; } = new();
    public Callbacks OnSalePurchasing { get; } = new();

    static UserEventScheduleConfig? run => UserEventManager.instance.activatedSchedule;

    // ---- What is true of it ----

    public virtual bool IsComplete() => false;

    public virtual bool IsDailySaleEligibleToUse() => false;

    /// <summary>0 while no run of its event is played.</summary>
    public int GetSaleStartTime()
    {
        if (!string.IsNullOrEmpty(userEventTemplateName))
            return run?.templateName == userEventTemplateName ? run!.GetStartTimestamp() + startAt : 0;
        Log.Warning($"Unable to get time left to active sale. Null or empty event name on sale {name}");
        return 0;
    }

    public int GetSaleExpireTime()
    {
        if (string.IsNullOrEmpty(userEventTemplateName))
            Log.Warning($"Unable to get time left to expire. Null or empty event name on sale {name}");
        else if (run == null)
            Log.Warning($"Unable to get time left to expire. Null event schedule for sale '{name}'");
        else if (run.templateName == userEventTemplateName)
            return run.GetStartTimestamp() + endAt;
        return 0;
    }

    public bool CanExpire() => endAt > 0;

    public bool IsDailySaleOnCooldown() => TimeManager.instance.serverTime < GetSaleStartTime();

    public bool IsDailySaleExpired() => CanExpire() && GetSaleExpireTime() < TimeManager.instance.serverTime;

    public int CompareTo(UserEventSaleConfig? other) => other == null ? 1 : priority.CompareTo(other.priority);

    // ---- What it does ----

    public override void Refresh()
    {
        if (currentState == null)
            SetInactive();
        base.Refresh();
    }

    public void SetInactive() => SetState(new UserEventSaleInactive(this));

    public void SetCooldown() => SetState(new UserEventSaleCooldown(this));

    public void SetActive()
    {
        SetState(new UserEventSaleActive(this));
        Events.SaleActive(name ?? "");
    }

    public void SetComplete() => SetState(new UserEventSaleComplete(this));

    public void SetExpired() => SetState(new UserEventSaleExpired(this));

    public void SetPurchasing() => SetState(new UserEventSalePurchasing(this));

    // ---- Its items ----

    public bool TryGetSaleItems([NotNullWhen(true)] out List<UserEventSaleItemConfig?>? items)
    {
        items = saleItems;
        if (items == null)
            Log.Warning("Unable to get sale items. Null sale item list");
        return items != null;
    }

    /// <summary>Those that this player may buy.</summary>
    public bool TryGetActiveSaleItems(out List<UserEventSaleItemConfig> activeItems)
    {
        activeItems = [.. (saleItems ?? []).OfType<UserEventSaleItemConfig>().Where(item => item.IsSaleItemEligible())];
        if (saleItems == null)
            Log.Warning("Unable to get sale active items. Null sale item list");
        return activeItems.Count > 0;
    }

    public void PurchaseSaleItem(string? itemName)
    {
        if (string.IsNullOrEmpty(itemName))
        {
            Log.Warning("Unable to purchase this sale. Null sale item");
            return;
        }
        if (FindItem(itemName) is not { } item)
        {
            Log.Warning("Unable to purchase this sale. Fail trying to get this item to buy");
            return;
        }
        // Whatever is played when the purchase ends, it belongs to the run in which it began.
        var boughtIn = UserEventManager.instance.GetActivatedScheduleName();
        SetPurchasing();
        item.Purchase((success, bought) => EndPurchase(success, bought ?? item, boughtIn));
    }

    /// <summary>Notes in the profile of a run, or in the campaign's, that the player has it.</summary>
    internal void MarkAsPurchased(UserEventSaleItemConfig item, string? boughtIn) => UserManager.TrySetUserEventItemAsPurchased(this, item.name ?? "",
        boughtIn == null ? UserManager.instance.GetDefaultGameModeUser() : UserEventManager.instance.GetEventUserModel(boughtIn));

    protected UserEventSaleModel? FindModel()
    {
        if (UserManager.instance.TryGetUserEventSale(name ?? "", out var model))
            return model;
        Log.Warning("Fail trying to update sale model");
        return null;
    }

    UserEventSaleItemConfig? FindItem(string itemName)
    {
        if (saleItems == null)
            Log.Warning("Unable to get sale item. Null sale item list");
        return saleItems?.Find(item => item?.name == itemName);
    }

    void EndPurchase(bool success, UserEventSaleItemConfig item, string? boughtIn)
    {
        if (success)
        {
            MarkAsPurchased(item, boughtIn);
            SessionManager.instance.SaveUser();
            Events.PurchaseSuccess();
        }
        SetInactive();
    }
}
