namespace Quillfen;

/// <summary>
/// A dialog with tabs and a list of things to buy, and nothing else. Its template has the same name and so has that of its cell: copy the four for a new one.
/// </summary>
public sealed class GalleryShopDialog : BaseDialog
{
    public Tabs tabs = null!;
    public CellList goods = null!;

    public void Populate() => tabs.Chosen = ResourceType.PREMIUM;

    public void OnTabChosen(string resource)
    {
        var items = ItemManager.instance.GetAvailableItemConfigs([ItemType.Simple]) ?? [];
        goods.Fill(items, (GalleryShopGridItem cell, ItemConfig item) => cell.Populate(item, resource));
    }
}

/// <summary>One of those things.</summary>
public sealed class GalleryShopGridItem : Component
{
    public Image icon = null!;
    public Text nameText = null!;
    public Text whyText = null!;
    public PriceButton buyButton = null!;

    ItemConfig m_item = null!;
    string m_resource = "";

    public void Populate(ItemConfig item, string resource)
    {
        (m_item, m_resource) = (item, resource);
        icon.Sprite = SpriteManager.instance.GetItemIcon(item.name);
        nameText.Value = LocalizationManager.instance.GetItemName(item.name);
        whyText.Value = LocalizationManager.instance.GetItemDescription(item.name);
        buyButton.price = ItemManager.instance.HasItem(item.name) ? Price.owned : Price.Of(resource, cost);
    }

    public void OnBuyClick()
    {
        using var purchase = Transaction.TryBeginPurchase("Purchase");
        // Another tap of this frame may have bought the thing, or spent the money.
        if (!ItemManager.instance.HasItem(m_item.name) && ResourceManager.instance.HasResourceAmount(m_resource, cost))
        {
            purchase?.Commit(() =>
            {
                if (ItemManager.instance.SetItemCount(m_item, 1, applyEffect: true))
                    ResourceManager.instance.ModifyResource(m_resource, -cost);
            });
        }
        Populate(m_item, m_resource);
    }

    /// <summary>Long names are dear.</summary>
    BigInteger cost => m_item.name.Length * (m_resource == ResourceType.POINTS ? 50_000 : 12);
}
