using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

public sealed partial class GearSystemManager
{
    /// <summary>Takes so many spare pieces of a rarity, or none.</summary>
    public bool TryConsumeItemsForExchange(GearExchange exchange) => false;

    /// <summary>There is a new piece to wish for.</summary>
    public bool ShouldShowDotNotificationForNewTargetBoxItem() => false;

    /// <summary>The wardrobe is open.</summary>
    public bool isActive => false;

    public bool TryGetGearSets([NotNullWhen(true)] out GearSet[]? sets)
    {
        sets = null;
        return false;
    }

    public bool TryGetGearBadgeByName(string name, [NotNullWhen(true)] out GearComponent? badge)
    {
        badge = null;
        return false;
    }

    /// <summary>How many complete sets award the badge, and whether there is one.</summary>
    public bool IsBadgeActive(string badgeName, out int count)
    {
        count = 0;
        return false;
    }
}
