namespace Quillfen;

/// <summary>
/// A section that shows a list of the catalogue: one cell for each item, alone or, where items name one, in a box with others of its kind. A new section says
/// what it sells and what its cells are called; see <see cref="PermanentGroupPurchaseDialog"/>.
/// </summary>
public abstract class ShopSection : NewShopDialog
{
    /// <summary>Seconds.</summary>
    public const float REFRESH_TIME = 1;

    /// <summary>A box for items of a kind.</summary>
    public Template subGroupPrefab = null!;

    /// <summary>Holds boxes and single cells in the order of the catalogue.</summary>
    public SceneObject scrollContainer = null!;

    readonly Dictionary<string, NewShopGridItem> m_cells = [];
    readonly Dictionary<string, ShopSubGroupGridItem> m_boxes = [];
    readonly Interval m_refresh = new(REFRESH_TIME, atOnce: false);

    /// <summary>The kind of the banner above; its list of the catalogue is shown.</summary>
    protected abstract ShopItemPurchaseType group { get; }

    protected abstract string title { get; }

    /// <summary>What analytics call the section, and where its purchases come from: "permanent_shop".</summary>
    protected abstract string origin { get; }

    /// <summary>Cells that stand alone are made of the template of this name and "Horizontal", those in a box of the one with "Vertical".</summary>
    protected abstract string cellPrefab { get; }

    /// <summary>Everything here is paid with the coin that is chosen on top of the page.</summary>
    public virtual bool followsWallet => true;

    public IReadOnlyDictionary<string, NewShopGridItem> cells => m_cells;

    public IReadOnlyDictionary<string, ShopSubGroupGridItem> boxes => m_boxes;

    public override void Populate(IShopCounter shopDialog)
    {
        base.Populate(shopDialog);
        SetTitleText(title);
        if (followsWallet)
            ShopDialog.OnChangedResource.Add(Refresh);
        ShopManager.PurchaseEvents.OnAttemptEnded.Add(OnAttemptEnded);
        AnalyticsHelper.TrackNavActionEvent("ShopGridItem", origin, "", "open", null);
        Fill();
    }

    public virtual void Refresh()
    {
        foreach (var cell in m_cells.Values)
            cell.Refresh();
        foreach (var box in m_boxes.Values)
            box.Refresh();
    }

    public override void OnAlignmentChangedRefresh()
    {
        foreach (var cell in m_cells.Values.Where(cell => cell.config.refreshOnAlignmentChange))
            cell.OnAlignmentChangedRefresh();
    }

    /// <summary>Puts up what is on offer, in the place of what was there.</summary>
    protected void Fill()
    {
        scrollContainer.DestroyChildren();
        m_cells.Clear();
        m_boxes.Clear();
        foreach (var item in InOrder(GetItems().Where(item => item is { hideInStore: false })))
            AddItem(item);
        Refresh();
    }

    protected virtual IEnumerable<ShopItemConfig> GetItems() => ShopManager.instance.TryGetShopItemConfigsFromShop(group, out var items) ? items : [];

    /// <summary>As the catalogue has them.</summary>
    protected virtual IEnumerable<ShopItemConfig> InOrder(IEnumerable<ShopItemConfig> items) => items;

    protected virtual string GetOrigin(ShopItemConfig item) => origin;

    /// <summary>Some kinds of items have cells of their own.</summary>
    protected virtual string GetPrefabName(ShopItemConfig item) => cellPrefab + (string.IsNullOrEmpty(item.subGroupPointer) ? "Horizontal" : "Vertical");

    protected override void Update()
    {
        if (m_refresh.IsOver())
            RefreshBySecond();
    }

    /// <summary>What the box of that name is made of.</summary>
    protected virtual Template GetBoxPrefab(string name) => subGroupPrefab;

    /// <summary>For what changes by itself.</summary>
    protected virtual void RefreshBySecond() => Refresh();

    void OnAttemptEnded(ShopItemConfig item, bool success) => Refresh();

    void AddItem(ShopItemConfig item)
    {
        if (m_cells.ContainsKey(item.name))
        {
            Log.Warning($"Unable to save instance reference of '{item.name}' shop grid item. Key already present in this dictionary");
            return;
        }
        var prefabName = GetPrefabName(item);
        if (!ShopManager.instance.TryGetShopGridItemPrefab(prefabName, out var prefab))
            return;
        var cell = prefab.Build<NewShopGridItem>(GetPlace(item));
        m_cells[item.name] = cell;
        cell.Populate(item, GetOrigin(item), prefabName, this);
    }

    /// <summary>What the cell of an item is put into.</summary>
    protected virtual SceneObject GetPlace(ShopItemConfig item) =>
        string.IsNullOrEmpty(item.subGroupPointer) ? scrollContainer : GetBox(item.subGroupPointer).GetPlace(item);

    /// <summary>A box takes its place in the list with its first item.</summary>
    ShopSubGroupGridItem GetBox(string name)
    {
        if (m_boxes.TryGetValue(name, out var box))
            return box;
        box = GetBoxPrefab(name).Build<ShopSubGroupGridItem>(scrollContainer);
        box.Populate(name);
        return m_boxes[name] = box;
    }
}
