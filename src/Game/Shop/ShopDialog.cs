namespace Quillfen;

/// <summary>
/// The shop's page: a wall of posters, a stack of headers that unfold into sections, and the wallet on top that says which coin the sections ask for.
/// </summary>
public sealed class ShopDialog : BaseDialog, IEnumeratorPopulate, IShopCounter
{
    /// <summary>Seconds.</summary>
    public const float REFRESH_INTERVAL = 1;

    /// <summary>Raised when the player pays with another coin from now on.</summary>
    public static readonly Callbacks OnChangedResource = new();

    /// <summary>Equal to null while there is no page.</summary>
    public static ShopDialog instance { get; private set; } = null!;

    /// <summary>All that scrolls, and in it the headers with their sections.</summary>
    public SceneObject scrollContainer = null!;
    [Missing("Unable to populate shop v2. Null grid item container")]
    public SceneObject itemsGridLayout = null!;

    /// <summary>Made for each section, a <see cref="ShopGroupGridItem"/>.</summary>
    public Template shopGroupGridItem = null!;

    /// <summary>Shows the offers that its config names; the stall around it is gone while there are none.</summary>
    public Carousel carousel = null!;
    public SceneObject stall = null!;

    /// <summary>In front of the offers, for the stars that a purchase throws.</summary>
    public SceneObject pfxLayer = null!;

    /// <summary>The coins to choose from. It stands in the bar above the page while the page is in view.</summary>
    public Tabs wallet = null!;

    readonly List<ShopGroupGridItem> m_shopGroupGridItems = [];
    readonly Interval m_refresh = new(REFRESH_INTERVAL);

    /// <summary>The player looks at it.</summary>
    public bool isInView { get; private set; }

    /// <summary>All that it has is on the counter.</summary>
    public bool populated { get; private set; }

    SceneObject IShopCounter.pfxLayer => pfxLayer;

    /// <summary>The coin that the player has chosen: "Premium" or "Contract".</summary>
    public string resource => wallet.Chosen;

    public string GetSelectedResource() => resource;

    public Steps Populate()
    {
        yield return Wait.Until(() => ShopManager.instance.initialized);
        if (ShopManager.instance.TryGetShopGroupGridItems(out var headers))
        {
            foreach (var header in headers.Where(header => header != null))
                AddHeader(header);
        }
        else
        {
            Log.Warning("Unable to populate shop v2. Fail trying to get shop group items config");
        }
        var offers = carousel.GetConfig().items.Select(ShopManager.instance.GetShopItemConfigByName).OfType<ShopItemConfig>();
        carousel.Populate([.. offers.Where(offer => !offer.hideInStore).Select(MakePoster)]);
        RefreshShopV2();
        populated = true;
        yield return Wait.Frame;
    }

    /// <summary>Chooses what the sections are paid with.</summary>
    public void SetResource(string newResource)
    {
        if (string.IsNullOrEmpty(newResource))
            Log.Warning("Unable to set new resource. Null or empty resource name");
        else
            wallet.Chosen = newResource;
    }

    /// <summary>The wallet tells.</summary>
    public void OnCoinChosen(string newResource) => OnChangedResource.Raise();

    public void RefreshShopV2()
    {
        stall.SetActive(carousel.RefreshContent());
        foreach (var header in m_shopGroupGridItems)
            header.Refresh();
    }

    public ShopGroupGridItem? GetShopGroupGridItemByName(string name) => m_shopGroupGridItems.Find(header => header.config.name == name);

    public void EnableAllShopGroupItems(List<string>? ignore) => ToggleButtons(true, ignore);

    public void DisableAllShopGroupItems(List<string>? ignore) => ToggleButtons(false, ignore);

    public void CloseAllShopGroups(List<string>? ignore = null)
    {
        foreach (var header in m_shopGroupGridItems.Where(header => header.IsOpen() && ignore?.Contains(header.config.name) != true))
            header.OnClick();
    }

    protected override void OnCreate()
    {
        if (instance != null)
            Log.Warning("Multiple ShopDialog instances detected.");
        else
            instance = this;
    }

    protected override void OnEnable() => CandidateManager.instance.OnCandidateSelectionEnded.Add(RefreshForAlignment);

    protected override void OnDisable()
    {
        if (CandidateManager.exists)
            CandidateManager.instance.OnCandidateSelectionEnded.Remove(RefreshForAlignment);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (PointsPanel.instance != null)
            wallet.Object.SetParent(PointsPanel.instance.pageCorner);
    }

    protected override void OnDestroy() => wallet.Object.Destroy();

    protected override void Update()
    {
        ShowInView(DialogGrid.instance == null || DialogGrid.instance.IsInView(this));
        if (GameManager.IsReady() && m_refresh.IsOver())
            RefreshShopV2();
    }

    void ShowInView(bool value)
    {
        wallet.Object.SetActive(value);
        if (value == isInView)
            return;
        isInView = value;
        if (value)
            carousel.OnImpression();
        else
            carousel.OnDeselect();
    }

    ShopGridItem MakePoster(ShopItemConfig item)
    {
        var poster = Template.Get(item.type switch
        {
            ShopGridItemType.ShopScalableGridItem => nameof(ShopScalableGridItem),
            ShopGridItemType.CooleableShopGridItem => nameof(CooleableShopGridItem),
            _ => nameof(ShopGridItem),
        }).Build<ShopGridItem>(carousel.gridLayout.Object);
        poster.Populate(item, "carousel", isFeaturedItem: true);
        return poster;
    }

    void AddHeader(ShopItemConfig header)
    {
        var item = shopGroupGridItem.Build<ShopGroupGridItem>(itemsGridLayout);
        m_shopGroupGridItems.Add(item);
        item.Populate(header, this);
    }

    void ToggleButtons(bool interactable, List<string>? ignore)
    {
        foreach (var header in m_shopGroupGridItems.Where(header => ignore?.Contains(header.config.name) != true))
            header.ToggleButtonInteraction(interactable);
    }

    /// <summary>Some goods belong to one side.</summary>
    void RefreshForAlignment()
    {
        foreach (var header in m_shopGroupGridItems.Where(header => header.config.refreshOnAlignmentChange))
            header.OnAlignmentChangedRefresh();
    }
}
