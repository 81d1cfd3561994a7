namespace Quillfen;

/// <summary>A thing that the player has, in a list.</summary>
public sealed partial class InventoryGridItem : Component
{
    public void Populate(ItemConfig? itemConfig, bool allowRedDot, bool displayEventBadgeAsGeneric)
    {
    }
}
