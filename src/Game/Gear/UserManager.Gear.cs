using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>The gear in the player's profile, and which pieces are wanted most.</summary>
public sealed partial class UserManager
{
    /// <summary>The names of the gear pieces that the player wants most; the last one counts.</summary>
    public bool TryGetPriorityItems([NotNullWhen(true)] out List<string>? items)
    {
        items = GetDefaultGameModeUser() is { } user ? user.PriorityBoxItems ??= [] : null;
        if (items == null)
            Log.Warning("Unable to ge priority items. Null user model");
        return items != null;
    }

    public bool TryGetItemWithPriority(out string itemName)
    {
        itemName = "";
        if (!TryGetPriorityItems(out var items))
        {
            Log.Warning("Unable to get items with priority. Fail trying to get priority items");
            return false;
        }
        itemName = items.LastOrDefault() ?? "";
        return itemName != "";
    }

    public void SetItemAsPriority(string itemName)
    {
        if (string.IsNullOrEmpty(itemName))
            Log.Warning("Unable to set item as priority. Null or empty item name");
        else if (!TryGetPriorityItems(out var items))
            Log.Warning("Fail trying to get priority items.");
        else if (!items.Contains(itemName))
            items.Add(itemName);
    }

    public bool TryRemoveItemFromPriorityList(string itemName)
    {
        if (string.IsNullOrEmpty(itemName))
            Log.Warning("Unable to remove item from priority list. Null or empty requested item name");
        else if (!TryGetPriorityItems(out var items))
            Log.Warning("Unable to remove item from priority list. Fail trying to get priority items");
        else
            return items.Remove(itemName);
        return false;
    }

    /// <summary>What is worn and owned, in all modes. An old record may lack some of its lists.</summary>
    public GearModel? GetGearModel()
    {
        if (GetDefaultGameModeUser() is not { } user)
            return null;
        var gear = user.gearModel ??= new();
        gear.items ??= [];
        gear.equiped ??= [];
        gear.seenItems ??= [];
        gear.trackedSetsAfterCompletion ??= [];
        return gear;
    }
}
