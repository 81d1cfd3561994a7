/*
 * Answers from the config whether a tier sale can be offered, from the player's stored model
 * whether it is bought out, and which item stands on which tier. Tiers count from 1 and follow the
 * order of saleItems, so moving an item in the config changes its tier.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>A ladder: each thing that is bought opens the next one.</summary>
public sealed class UserEventTierSaleConfig : UserEventSaleConfig
{
    public override bool IsDailySaleEligibleToUse()
    {
        if (!PrerequisiteHelper.CheckPrerequisites(prereqs))
            return false;
        if (saleItems == null)
            Log.Warning("Unable to check tier sale items prereqs. Null sale item list");
        else if (saleItems.Contains(null))
            Log.Warning("Unable to check sale items prereqs. Null tier sale item in config");
        else
            return saleItems.TrueForAll(item => item!.IsSaleItemEligible());
        return false;
    }

    public override bool IsComplete()
    {
        if (FindModel() is not { } model)
            return false;
        if (model.type == UserEventSaleType.TIER)
            return model.saleItems?.TrueForAll(item => item?.purchased != false) != false;
        Log.Warning("Invalid sale type");
        return true;
    }

    /// <summary>Counted from 1.</summary>
    public bool TryGetItemTier(string? itemName, out int tier)
    {
        // FindIndex gives -1 for an unknown name, as does a null list, and adding 1 makes that
        // tier 0, hence false. The third item gives 2 + 1 = 3.
        tier = 0;
        if (string.IsNullOrEmpty(itemName))
            Log.Warning("Unable to get tier number. Null or empty item name");
        else
            tier = (saleItems?.FindIndex(item => item?.name == itemName) ?? -1) + 1;
        return tier > 0;
    }

    public bool TryGetTierSaleItemOnTier(int tier, [NotNullWhen(true)] out UserEventSaleItemConfig? item)
    {
        var exists = tier >= 1 && tier <= saleItems?.Count;
        item = exists ? saleItems![tier - 1] : null;
        if (item == null)
            Log.Warning($"Unable to get sale item on tier {tier}{(exists ? ". Null sale item" : "")}");
        return item != null;
    }
}
