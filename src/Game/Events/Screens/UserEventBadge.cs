namespace Quillfen;

/// <summary>The item that stands for a run of an event on its screens.</summary>
static class UserEventBadge
{
    /// <summary>One cell, or none for a run without such an item.</summary>
    public static void Fill(CellList list, UserEventScheduleConfig schedule)
    {
        var badge = string.IsNullOrEmpty(schedule.highlightItem) ? null : ItemManager.instance.GetItemConfig(schedule.highlightItem);
        list.Fill(badge == null ? [] : new[] { badge }, (InventoryGridItem cell, ItemConfig item) => cell.Populate(item, allowRedDot: false, displayEventBadgeAsGeneric: false));
    }
}
