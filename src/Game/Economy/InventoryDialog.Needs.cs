namespace Quillfen;

/// <summary>All that the player has collected.</summary>
public sealed partial class InventoryDialog : BaseDialog
{
    /// <summary>Kinds of items that a new one is announced of.</summary>
    public static readonly List<ItemType> redDotDisplayFilter = [ItemType.Simple, ItemType.EventBadge];

    public void Populate()
    {
    }
}
