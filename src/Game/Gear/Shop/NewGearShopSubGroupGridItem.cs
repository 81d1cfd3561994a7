namespace Quillfen;

/// <summary>The boutique's shelf with the boxes.</summary>
public sealed class NewGearShopSubGroupGridItem : ShopSubGroupGridItem;
