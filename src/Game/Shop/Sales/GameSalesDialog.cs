/*
 * Fills a dialog with one sale, taken either from a chain's active sale or from the pool of
 * surfacing sales at its current index. Both entry points leave the dialog untouched when there is
 * no such sale; otherwise they set the title, build the rows through a shared path and report the
 * impression. Only a chain gets progress marks. Which sales are active is worked out beforehand by
 * the update methods of the configs, and merely read here.
 */
namespace Quillfen;

/// <summary>A sale that the narrator presents: its rows, and above them how far the series has come.</summary>
public sealed class GameSalesDialog : BaseDialog
{
    /// <summary>The one sale that conditions of the content ask about.</summary>
    const string LAST_CHANCE_SALE = "nbp_199_lastChance";

    /// <summary>A mark for each sale of the series.</summary>
    public SceneObject progressPanel = null!;
    public SceneObject progressGridItemLayout = null!;
    public Template progressGridItemPrefab = null!;
    public Text saleTitle = null!;
    public SceneObject salesItemLayout = null!;
    public Template iapSalesGridItemPrefab = null!;
    public Template shopSalesGridItemPrefab = null!;
    public Template claimSalesGridItemPrefab = null!;

    /// <summary>Who presents it, and what stands behind.</summary>
    public Image zararOda = null!;
    public Image goldStack = null!;

    /// <summary>The active sale of a series.</summary>
    public void Populate(GameSaleChainConfig? saleChainConfig, string trackingOrigin)
    {
        if (saleChainConfig?.activeSale is not { } sale)
            return;
        SetTitleText(LocalizationManager.instance.GetText("GameSaleChainTitle_" + saleChainConfig.name));
        PopulateProgressPanel(saleChainConfig);
        PopulateSale(sale, trackingOrigin, saleChainConfig.name);
        AnalyticsHelper.TrackNavActionEvent(trackingOrigin, "GameSalesDialog", null, AnalyticsHelper.NAV_ACTION_IMPRESSION, $"{saleChainConfig.name};{sale.name}");
        // Looks at the first sale of the chain, not the active one, so the flag is set at
        // whichever stage the chain is shown.
        if (saleChainConfig.sales[0].name == LAST_CHANCE_SALE)
            UserManager.instance.SetFlag("sale_lastChance_hasBeenSeen", true, GameMode.Default);
    }

    /// <summary>The sale of the pool whose turn it is.</summary>
    public void Populate(SurfacingSaleConfig? surfacingSaleConfig, string trackingOrigin)
    {
        // A sale stands in the list once for each bundle that fits, so the index counts bundles:
        // if the first sale has two, indexes 0 and 1 both lead to it. An index past the end gives
        // null, and nothing is filled in.
        if (surfacingSaleConfig?.activeSales.ElementAtOrDefault(surfacingSaleConfig.GetCurrentIndex()) is not { } sale)
            return;
        SetTitleText(LocalizationManager.instance.GetText("SurfacingSaleTitle_" + sale.name));
        progressPanel.SetActive(false);
        PopulateSale(sale, trackingOrigin, surfacingSaleConfig.name);
        AnalyticsHelper.TrackNavActionEvent(trackingOrigin, "GameSurfacingSalesDialog", null, AnalyticsHelper.NAV_ACTION_IMPRESSION, $"{surfacingSaleConfig.name};{sale.name}");
    }

    void PopulateProgressPanel(GameSaleChainConfig chain)
    {
        // With a single sale the panel is hidden, though its one mark is still built.
        progressPanel.SetActive(chain.GetTotalSaleCount() > 1);
        progressGridItemLayout.DestroyChildren();
        for (var i = 0; i < chain.GetTotalSaleCount(); i++)
            progressGridItemPrefab.Build<GameSalesProgressGridItem>(progressGridItemLayout).Populate(chain.name, i, chain.activeSaleIndex);
    }

    void PopulateSale(GameSaleConfig sale, string trackingOrigin, string owner)
    {
        saleTitle.Value = LocalizationManager.instance.GetText("GameSaleTitle_" + sale.name);
        // Removes the rows of an earlier call, so that filling the dialog again doesn't add to
        // them.
        salesItemLayout.DestroyChildren();
        foreach (var row in sale.saleItems)
            AddRow(row, trackingOrigin, owner);
        // Without a name the picture stays as it was.
        if (!string.IsNullOrEmpty(sale.zararOda_sprite))
            zararOda.Sprite = SpriteManager.instance.GetSalesSpriteBackGround(sale.zararOda_sprite);
        if (!string.IsNullOrEmpty(sale.backgound_sprite))
            goldStack.Sprite = SpriteManager.instance.GetSalesSpriteBackGround(sale.backgound_sprite);
    }

    void AddRow(GameSaleItemConfig row, string trackingOrigin, string owner)
    {
        // The guarded Claim case has to stand before the plain one, which would otherwise take
        // every gift. Null skips just this row, with a warning; the rest are still built.
        var template = row.type switch
        {
            GameSaleItemType.IAP => iapSalesGridItemPrefab,
            GameSaleItemType.Shop => shopSalesGridItemPrefab,
            // Without a series there is nothing to remember a gift by, so it can't be given.
            GameSaleItemType.Claim when row.GetClaimRewardCounterKey() == null => null,
            GameSaleItemType.Claim => claimSalesGridItemPrefab,
            _ => null,
        };
        if (template == null)
            Log.Warning("Cannot populate GameSalesGridItem, unsupported type " + row.type);
        else
            template.Build<GameSalesGridItemBase>(salesItemLayout).Populate(row, trackingOrigin, owner);
    }
}

/// <summary>A step of the series: reached, or still to come.</summary>
public sealed class GameSalesProgressGridItem : IconAndLabelBehaviour
{
    public const string FILLED_ICON = "EpicPointsFilled";
    public const string EMPTY_ICON = "EpicPointsEmpty";

    public float activeScale = 1;
    public float inactiveScale = 1;
    public SKColor activeColor = SKColors.White;

    /// <summary>
    /// With activeIndex 1 in a series of three, marks 0 and 1 are filled and 2 is empty; only mark
    /// 1 takes the active scale and colour, and the labels are given 1, 2 and 3.
    /// </summary>
    public void Populate(string saleChainName, int saleIndex, int activeIndex)
    {
        iconSprite = saleIndex > activeIndex ? EMPTY_ICON : FILLED_ICON;
        Object.Scale = new(saleIndex == activeIndex ? activeScale : inactiveScale);
        if (saleIndex == activeIndex)
            labelColor = activeColor;
        labelText = LocalizationManager.instance.GetText("GameSaleChainProgress_" + saleChainName,
            new() { ["progress"] = StringUtil.AddCommasAtThousands(saleIndex + 1) });
    }
}
