/*
 * Rebuilds the whole grid each time Populate runs: the old cells go, then simple items, gear
 * badges and event badges are added in that order. ItemManager says which items are available and
 * how many the player has, GearSystemManager which badges the sets name. Cells are made through
 * AddCell, which also hides the empty note, so the note stays visible only when no cell was added.
 */
namespace Quillfen;

/// <summary>All that the player has collected: things, then the badges of complete outfits, then those of events.</summary>
public sealed class InventoryDialog : BaseDialog
{
    /// <summary>Kinds of items that a new one is announced of.</summary>
    public static readonly List<ItemType> redDotDisplayFilter = [ItemType.Simple, ItemType.EventBadge];

    public static readonly List<ItemType> displaySimpleItems = [ItemType.Simple];
    public static readonly List<ItemType> displayEventBadgeItems = [ItemType.EventBadge];
    /// <summary>
    /// Enum.GetValues sorts by numeric value, so the badges follow the numbers of GearRarity and
    /// not the order in which its names are written.
    /// </summary>
    static readonly GearRarity[] gearBadgeOrderByRarity = Enum.GetValues<GearRarity>();

    [Missing("Unable to populate inventory. Null grid layout reference")]
    public SceneObject gridItemLayout = null!;
    public Template gridItemTemplate = null!;

    /// <summary>Instead of an empty window.</summary>
    public SceneObject emptyNote = null!;

    public void Populate()
    {
        gridItemLayout.DestroyChildren();
        emptyNote.SetActive(true);
        PopulateItems(displaySimpleItems);
        PopulateGearBadges();
        PopulateItems(displayEventBadgeItems);
    }

    public void PopulateItems(List<ItemType>? itemsToDisplay)
    {
        if (itemsToDisplay == null)
        {
            Log.Warning("Unable to populate items. Null item filter");
            return;
        }
        // Null also stands for no available item of these types, so this way out is taken then
        // too.
        if (ItemManager.instance.GetAvailableItemConfigs(itemsToDisplay) is not { } configs)
        {
            Log.Warning("Unable to populate items. Null items list");
            return;
        }
        foreach (var config in configs.Where(config => config.alwaysVisible || ItemManager.instance.GetItemCount(config) > 0))
            AddCell().Populate(config, allowRedDot: true, displayEventBadgeAsGeneric: true);
    }

    /// <summary>Also those that the player has yet to earn.</summary>
    public void PopulateGearBadges()
    {
        var gear = GearSystemManager.instance;
        if (!gear.isActive || !gear.TryGetGearSets(out var sets))
            return;
        var badges = new List<GearComponent>();
        // Sets that share a badge give it one cell, and sets without a badge are passed over.
        foreach (var name in sets.Select(set => set.completionBadge).Where(name => !string.IsNullOrEmpty(name)).Distinct())
        {
            if (gear.TryGetGearBadgeByName(name, out var badge))
                badges.Add(badge);
        }
        // Within a rarity the badges keep the order of their sets.
        foreach (var badge in gearBadgeOrderByRarity.SelectMany(rarity => badges.Where(badge => badge.rarity == rarity)))
            AddCell().Populate(badge);
    }

    InventoryGridItem AddCell()
    {
        emptyNote.SetActive(false);
        return gridItemTemplate.Build<InventoryGridItem>(gridItemLayout);
    }
}
