/*
 * Frames the boutique with a title, a choice of payment and a count of spare pieces, while the
 * shop inside does the selling. The cells read the chosen tab back through this dialog to decide
 * whether they show. A sale returns through shop.onPurchased to TellOfPurchase, which recounts the
 * spares before it tells the listeners.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>The boutique as a plain list, one way of paying at a time: gold, favours or spare pieces.</summary>
public sealed class GearGroupPurchaseDialog : GearShopWindow
{
    public static class Events
    {
        public static readonly Callbacks OnShowDialog = new();
        public static readonly Callbacks OnPurchaseCallbackComplete = new();
    }

    public Text panelInfoLabel = null!;

    /// <summary>Spare pieces by rarity; shown while they pay.</summary>
    public SceneObject exchangeAmountPanel = null!;
    public Text commonAmount = null!;
    public Text uncommonAmount = null!;
    public Text rareAmount = null!;
    public Text epicAmount = null!;

    public override void Populate(GearShopConfig? config)
    {
        SetTitleText(LocalizationManager.instance.GetText("GearShopTitle"));
        // Comes before the default filter, since it hands this dialog to the shop that a new
        // choice refreshes. A null config only brings a warning there, and no default tab is
        // chosen here.
        base.Populate(config);
        if (!string.IsNullOrEmpty(config?.defaultResourceFilter))
            Filter(config.defaultResourceFilter);
    }

    public override void Show(bool isUnstacking)
    {
        Events.OnShowDialog.Raise();
        base.Show(isUnstacking);
    }

    /// <summary>"Premium", "Contract" or "GearExchange".</summary>
    public void Filter(string newFilter) => filter.Chosen = newFilter;

    public override void OnFilterChosen(string chosen)
    {
        base.OnFilterChosen(chosen);
        RefreshTopPanel();
    }

    protected override void TellOfPurchase()
    {
        RefreshTopPanel();
        Events.OnPurchaseCallbackComplete.Raise();
    }

    void RefreshTopPanel()
    {
        panelInfoLabel.Value = LocalizationManager.instance.GetGearShopDescriptionByPurchaseType(filter.Chosen);
        exchangeAmountPanel.SetActive(filter.Chosen == NewGearGroupPurchaseDialog.GEAR_EXCHANGE);
        (Text label, GearRarity rarity)[] spares =
            [(commonAmount, GearRarity.common), (uncommonAmount, GearRarity.uncommon), (rareAmount, GearRarity.rare), (epicAmount, GearRarity.epic)];
        // Written even while the panel is hidden, so the counts don't depend on the tab; three
        // spare pieces read "x3".
        foreach (var (label, rarity) in spares)
            label.Value = "x" + GearSystemManager.instance.GetExtraItemsAmountByRarity(rarity).ToString(CultureInfo.InvariantCulture);
    }
}
