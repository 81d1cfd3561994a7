/*
 * Keeps the bought state of a sale's items, found by name. Lookups, checks and additions all go
 * through Find, which also creates the list when it is missing.
 */
namespace Quillfen;

/// <summary>What the player has bought of one event sale.</summary>
public sealed class UserEventSaleModel
{
    /// <summary>The sale's kind: "dynamic" or "tier".</summary>
    public string? type;
    public List<UserEventSaleItemModel>? saleItems;

    public bool ContainItem(string? name)
    {
        if (!string.IsNullOrEmpty(name))
            return Find(name) != null;
        Log.Warning("Fail trying to check content. Null or empty item name");
        return false;
    }

    /// <summary>
    /// Names stay unique: a second item with the same name is dropped with a warning, and the first
    /// keeps its purchased value.
    /// </summary>
    public void AddSaleItemModel(UserEventSaleItemModel newItem)
    {
        // Find has to run first, since it makes sure that the list exists before Add uses it.
        if (Find(newItem.name) == null)
            saleItems!.Add(newItem);
        else
            Log.Warning($"Unable to add item to user event sale model. Item already '{newItem.name}' present");
    }

    public bool TryGetSaleItemModel(string? name, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out UserEventSaleItemModel? itemModel)
    {
        itemModel = null;
        if (string.IsNullOrEmpty(name))
            Log.Warning("Unable to get sale item model. Null or empty item name");
        else
            itemModel = Find(name);
        return itemModel != null;
    }

    UserEventSaleItemModel? Find(string? name)
    {
        saleItems ??= [];
        // Null entries in the list are skipped, and the comparison of names is case-sensitive.
        return saleItems.Find(item => item != null && item.name == name);
    }
}

public sealed class UserEventSaleItemModel
{
    public string? name;
    public bool purchased;
}
