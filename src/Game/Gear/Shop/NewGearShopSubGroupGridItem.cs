namespace Quillfen;

/// <summary>The shelf with the boxes, and above it what is there only for a while: the window with the offer of the day, and the costume for a feast.</summary>
public sealed class NewGearShopSubGroupGridItem : ShopSubGroupGridItem
{
    public SceneObject limitedContainer = null!;

    public override SceneObject GetPlace(ShopItemConfig item) =>
        item.type is ShopGridItemType.ShopTimedGridItem or ShopGridItemType.ShopFixedDateGridItem ? limitedContainer : verticalGroupContainer;

    public override void Refresh()
    {
        base.Refresh();
        if (limitedContainer.Children.Any(cell => cell.ActiveSelf))
            Object.SetActive(true);
    }
}
