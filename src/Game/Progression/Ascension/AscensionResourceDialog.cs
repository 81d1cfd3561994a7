namespace Quillfen;

/// <summary>What there is since the first ascension: the pieces on the board, what each does, and those that wait to be collected.</summary>
public sealed class AscensionResourceDialog : BaseDialog
{
    const float UPDATE_INTERVAL = 1;

    public CellList gridItemLayout = null!;
    public Button collectButton = null!;
    public Image collectIcon = null!;
    public Text collectLabel = null!;
    public Button exchangeButton = null!;

    readonly Interval m_refresh = new(UPDATE_INTERVAL);

    public void Populate()
    {
        PopulateScrollPanel();
        PopulateButtonPanel();
    }

    public void Refresh()
    {
        RefreshScrollPanel();
        RefreshButtonPanel();
    }

    public void PopulateScrollPanel()
    {
        var resources = ResourceManager.instance.ascensionResourceTypes.Select(type => (name: type, isItem: false));
        var items = ItemManager.instance.GetAvailableItemConfigs([ItemType.AscensionCrafted])?.Select(item => (item.name, isItem: true)) ?? [];
        gridItemLayout.Fill(resources.Concat(items), (AscensionResourceGridItem cell, (string name, bool isItem) thing) =>
        {
            if (thing.isItem)
                cell.PopulateItem(thing.name);
            else
                cell.PopulateResource(thing.name);
        });
    }

    public void PopulateButtonPanel()
    {
        collectIcon.Sprite = SpriteManager.instance.GetResourceIcon(ResourceType.ASCENSION_TIER_1);
        exchangeButton.Object.SetActive(CraftingManager.instance.IsEnabled());
        RefreshButtonPanel();
    }

    public void RefreshScrollPanel()
    {
        foreach (var cell in gridItemLayout.Cells<AscensionResourceGridItem>())
            cell.Refresh();
    }

    public void RefreshButtonPanel()
    {
        var amount = ResourceManager.instance.GetGeneratedResourceAmount(ResourceType.ASCENSION_TIER_1);
        collectButton.Interactable = amount > 0;
        collectLabel.Value = LocalizationManager.instance.GetText("CollectAmountLabel", new()
        {
            ["amount"] = StringUtil.AddCommasAtThousands(amount),
        });
    }

    public void OnCollectClick() => ResourceManager.instance.CollectGeneratedResource(ResourceType.ASCENSION_TIER_1);

    public void OnExchangeButtonPressed()
    {
        Close();
        if (CraftingManager.instance.IsEnabled())
            DialogHelper.Open<CraftingDialog>(crafting => crafting.Populate());
    }

    public void OnResourceCollected(string resourceType, int amount)
    {
        m_refresh.Restart();
        Refresh();
    }

    protected override void OnStart()
    {
        base.OnStart();
        ResourceManager.instance.resourceCollectedCallbacks.Add(OnResourceCollected);
    }

    protected override void Update()
    {
        if (GameManager.IsReady() && m_refresh.IsOver())
            Refresh();
    }
}
