/*
 * Picks the item on offer by walking the sale's list in order, and joins the config with what the
 * player's model says was bought. Eligibility depends on finding such an item, while completion
 * looks only at the model, so one bought item completes the whole sale.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>Offers one thing: the first that the player may buy.</summary>
public sealed class UserEventDynamicSaleConfig : UserEventSaleConfig
{
    public override bool IsDailySaleEligibleToUse() => PrerequisiteHelper.CheckPrerequisites(prereqs) && TryGetActiveItem(out _);

    public override bool IsComplete()
    {
        if (FindModel() is not { } model)
        {
            Log.Info("Unable to check for sale completion. Null user event sale model");
            return false;
        }
        if (model.type == UserEventSaleType.DYNAMIC)
            return model.saleItems?.Exists(item => item?.purchased == true) == true;
        Log.Warning("Invalid sale type");
        return false;
    }

    /// <summary>What to show and sell now. Something that was bought stays there as bought.</summary>
    public bool TryGetActiveItem([NotNullWhen(true)] out UserEventSaleItemConfig? activeItem)
    {
        activeItem = null;
        if (saleItems == null)
        {
            Log.Info("Unable to get active Items. Null sale item list");
            return false;
        }
        UserManager.instance.TryGetUserEventSale(name ?? "", out var model);
        // List order decides: an eligible item placed before a bought one is returned first.
        // Without a model nothing counts as bought, and only eligibility is left; an item for real
        // money must also be active in the store.
        foreach (var item in saleItems)
        {
            if (item == null)
                Log.Warning("Null dynamic event sale item");
            else if (model?.saleItems?.Exists(bought => bought?.name == item.name && bought?.purchased == true) == true
                || (item.IsSaleItemEligible() && (!item.IsIAP() || item.IsIapEligible())))
                return (activeItem = item) != null;
        }
        return false;
    }
}
