/*
 * Shows the player's favors and the goods they buy. Populate fills the header and creates a cell
 * for each item that passes its prerequisites; Update then refreshes those cells whenever
 * m_refresh is over. A cell reports a purchase through RefreshTopPanel, which reads the balance
 * again.
 */
namespace Quillfen;

/// <summary>The shelf of goods that are paid in favors.</summary>
public sealed class ContractGroupPurchaseDialog : BaseDialog
{
    const string ORIGIN = "QuestShopDialog";
    const float REFRESH_TIME = 1;

    public Image resourceIcon = null!;
    public Text panelInfoLabel = null!;
    public Text resourceAmountLabel = null!;
    public CellList gridItems = null!;

    readonly Interval m_refresh = new(REFRESH_TIME, atOnce: false);

    public ContractShopConfig? contractShopConfig { get; private set; }

    public void Populate(ContractShopConfig? config)
    {
        // Null leaves the former config and everything on display as they were.
        if (config == null)
            return;
        contractShopConfig = config;
        SetTitleText(LocalizationManager.instance.GetText("ContractShopTitle"));
        resourceIcon.Sprite = SpriteManager.instance.GetResourceIcon(ResourceType.CONTRACT);
        panelInfoLabel.Value = LocalizationManager.instance.GetText(config.panelDescriptionKey ?? "");
        RefreshTopPanel();
        // Prerequisites are checked only here, so an item that becomes available while the dialog
        // is open needs another Populate to appear.
        gridItems.Fill(config.items.Where(item => item != null && PrerequisiteHelper.CheckPrerequisites(item.prereqs)),
            (ContractGroupPurchaseGridItem cell, ShopItemConfig item) => cell.Populate(item, ORIGIN, RefreshTopPanel));
    }

    protected override void Update()
    {
        if (!m_refresh.IsOver())
            return;
        foreach (var cell in gridItems.Cells<ContractGroupPurchaseGridItem>())
            cell.Refresh();
    }

    void RefreshTopPanel() =>
        resourceAmountLabel.Value = BigIntegerUtil.Abbreviate(ResourceManager.instance.GetResource(ResourceType.CONTRACT, GameMode.Default));
}
