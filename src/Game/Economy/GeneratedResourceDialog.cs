/*
 * Shows the resources of a kind and lets the player collect the one that a subclass names in
 * generatedResource. Populate fills the dialog once, and Refresh then updates the numbers, both
 * when the interval is over and when something is collected. Subclasses supply the list of
 * resources, while the button panel is handled here.
 */
namespace Quillfen;

/// <summary>The ledger of resources of a kind, one of which fills up by itself and is collected here.</summary>
public abstract class GeneratedResourceDialog : BaseDialog
{
    const float UPDATE_INTERVAL = 1;

    public CellList gridItemLayout = null!;
    public Button collectButton = null!;
    public Image collectIcon = null!;
    public Text collectLabel = null!;
    public Button exchangeButton = null!;

    readonly Interval m_refresh = new(UPDATE_INTERVAL);

    /// <summary>What is collected.</summary>
    protected abstract string generatedResource { get; }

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

    public abstract void PopulateScrollPanel();

    public abstract void RefreshScrollPanel();

    public void PopulateButtonPanel()
    {
        collectIcon.Sprite = SpriteManager.instance.GetResourceIcon(generatedResource);
        // Whether the button shows is decided only here; a refresh doesn't look at it again.
        exchangeButton.Object.SetActive(CraftingManager.instance.IsEnabled());
        RefreshButtonPanel();
    }

    public void RefreshButtonPanel()
    {
        var amount = ResourceManager.instance.GetGeneratedResourceAmount(generatedResource);
        // With nothing to collect the button stays visible but can't be pressed.
        collectButton.Interactable = amount > 0;
        collectLabel.Value = LocalizationManager.instance.GetText("CollectAmountLabel", new()
        {
            ["amount"] = StringUtil.AddCommasAtThousands(amount),
        });
    }

    /// <summary>
    /// Nothing is refreshed here; that follows from the callback registered in OnStart.
    /// </summary>
    public void OnCollectClick() => ResourceManager.instance.CollectGeneratedResource(generatedResource);

    public void OnExchangeButtonPressed()
    {
        Close();
        // Asked again, since crafting may have changed since the panel was populated. If it is
        // off, this dialog still closes.
        if (CraftingManager.instance.IsEnabled())
            DialogHelper.Open<CraftingDialog>(crafting => crafting.Populate());
    }

    public void OnResourceCollected(string resourceType, int amount)
    {
        // The interval starts anew, so that no timed refresh follows right after this one. Any
        // resource counts, not only the generated one.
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
