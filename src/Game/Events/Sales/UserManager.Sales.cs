/*
 * Keeps, per sale name, a model of the items a player has seen and bought, inside the user model.
 * TrySetUserEventSale creates the entry and its items from the config,
 * TrySetUserEventItemAsPurchased then marks single items, and TryRemoveUserEventSale drops the
 * whole entry. The instance methods work on the user found under GameMode.None; the static
 * overload works on the user it is given.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>The sales of live events that the player has seen, and what was bought in them. They belong to the mode being played.</summary>
public sealed partial class UserManager
{
    /// <summary>
    /// The dictionary is created on first use and stored in the user model, so callers change the
    /// live one, and false means only that there is no user.
    /// </summary>
    public bool TryGetUserEventSales([NotNullWhen(true)] out Dictionary<string, UserEventSaleModel>? sales)
    {
        sales = GetUser(GameMode.None) is { } user ? user.UserEventSales ??= [] : null;
        if (sales == null)
            Log.Warning("Unable to get user event sale. Null user model");
        return sales != null;
    }

    /// <summary>
    /// A sale that was never stored gives false without a log entry.
    /// </summary>
    public bool TryGetUserEventSale(string saleName, [NotNullWhen(true)] out UserEventSaleModel? saleModel)
    {
        saleModel = null;
        if (TryGetUserEventSales(out var sales))
            return sales.TryGetValue(saleName, out saleModel);
        Log.Warning("Unable to get user event sale. Fail trying to get sales");
        return false;
    }

    /// <summary>
    /// True only when the sale was not stored before. A known sale gives false even if items were
    /// added to it, so false alone does not tell a failure from a repeat.
    /// </summary>
    public bool TrySetUserEventSale(UserEventSaleConfig? sale)
    {
        if (sale == null)
        {
            Log.Warning("Unable to set user event sale. Null sale parameter");
            return false;
        }
        if (!TryGetUserEventSales(out var sales))
        {
            Log.Warning("Unable to set user event sale. Null sales");
            return false;
        }
        if (sale.saleItems == null)
        {
            Log.Warning("Unable to set user event sale. Null sale items");
            return false;
        }
        // The name is the key, so it must not be null here.
        var isNew = !sales.TryGetValue(sale.name!, out var model);
        model ??= sales[sale.name!] = new UserEventSaleModel { type = sale.type };
        // A sale may have grown since the player first saw it.
        foreach (var item in sale.saleItems)
        {
            // Items already stored are left as they are, which keeps their purchased marks.
            if (item != null && !model.ContainItem(item.name))
                model.AddSaleItemModel(new UserEventSaleItemModel { name = item.name });
        }
        return isNew;
    }

    public bool TryRemoveUserEventSale(string saleName)
    {
        if (string.IsNullOrEmpty(saleName))
            Log.Warning("Unable to remove user sale. Null or empty sale name");
        else if (TryGetUserEventSales(out var sales))
            return sales.Remove(saleName);
        else
            Log.Warning("Unable to remove user event sale. Fail trying to get sales");
        return false;
    }

    public bool TrySetUserEventItemAsPurchased(UserEventSaleConfig? sale, string saleItem) => TrySetUserEventItemAsPurchased(sale, saleItem, GetUser(GameMode.None));

    public static bool TrySetUserEventItemAsPurchased(UserEventSaleConfig? sale, string saleItem, UserModel? user)
    {
        if (sale == null)
        {
            Log.Warning("Unable to set purchased user event sale item. Null sale parameter");
            return false;
        }
        if (string.IsNullOrEmpty(sale.name) || string.IsNullOrEmpty(saleItem))
        {
            Log.Warning("Unable to set user event sale item as purchased. Null or empty sale name or item name");
            return false;
        }
        if (user == null)
        {
            Log.Warning("Unable to set user event sale item as purchased. Can not get sales");
            return false;
        }
        var sales = user.UserEventSales ??= [];
        var model = sales.GetValueOrDefault(sale.name) ?? (sales[sale.name] = new UserEventSaleModel());
        // Items are not added here: one that the model does not hold gives false, so the sale
        // should have gone through TrySetUserEventSale first.
        if (!model.TryGetSaleItemModel(saleItem, out var item))
            return false;
        item.purchased = true;
        return true;
    }
}
