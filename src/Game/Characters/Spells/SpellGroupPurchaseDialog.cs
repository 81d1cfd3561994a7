/*
 * Shows a row for each unlocked spell of the shop item's group and passes every row the chosen
 * amount. Populate stores the item and draws at once. After that Update redraws whenever the
 * interval is over, because time left and castable stacks change while the dialog is up. Clicks
 * and casts don't draw themselves; they only end the interval.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Sells the spells of a group by the stack. One button says how many at a time.</summary>
public sealed class SpellGroupPurchaseDialog : BaseDialog
{
    /// <summary>As many stacks as can be cast.</summary>
    public const int BUY_MAX = -1;
    const float UPDATE_INTERVAL = 1;

    static readonly int[] m_buyAmounts = [1, 5, 10, BUY_MAX];

    public Image spellGroupIcon = null!;
    public Text spellGroupInfoLabel = null!;
    public Text buyAmountLabel = null!;
    public CellList gridItemLayout = null!;

    ShopItemConfig? m_shopItemConfig;
    /// <summary>
    /// Populate leaves it alone, so the chosen amount carries over to the next group.
    /// </summary>
    int m_buyIndex;
    readonly Interval m_refresh = new(UPDATE_INTERVAL, atOnce: false);

    int buyAmount => m_buyAmounts[m_buyIndex];

    public void Populate(ShopItemConfig? shopItemConfig)
    {
        m_shopItemConfig = shopItemConfig;
        // The item is already stored here, so later refreshes work with it even if the title and
        // texts were not set.
        if (shopItemConfig?.spellGroupName is not { } group)
            return;
        var texts = LocalizationManager.instance;
        SetTitleText(texts.GetSpellGroupName(group));
        spellGroupIcon.Sprite = SpriteManager.instance.GetSpellGroupIcon(group);
        spellGroupInfoLabel.Value = texts.GetSpellGroupDescription(group);
        Refresh();
    }

    /// <summary>The next of the amounts, and after the last the first again.</summary>
    public void OnChangeBuyAmountClick()
    {
        // With four amounts, index 3 goes to 4 % 4 = 0, from the maximum back to 1.
        m_buyIndex = (m_buyIndex + 1) % m_buyAmounts.Length;
        RefreshOnNextUpdate();
    }

    public void OnSpellCasted(string spellName, int stacks) => RefreshOnNextUpdate();

    /// <summary>
    /// However many casts come before the next Update, they cost one Refresh.
    /// </summary>
    public void RefreshOnNextUpdate() => m_refresh.End();

    protected override void OnCreate() => SpellManager.instance.spellCastedCallbacks.Add(OnSpellCasted);

    protected override void Update()
    {
        if (GameManager.IsReady() && m_refresh.IsOver())
            Refresh();
    }

    void Refresh()
    {
        m_refresh.Restart();
        buyAmountLabel.Value = buyAmount == BUY_MAX
            ? LocalizationManager.instance.GetText("BuyMaxLabel")
            : LocalizationManager.instance.GetText("BuyAmountLabel", new() { ["amount"] = buyAmount.ToString(CultureInfo.InvariantCulture) });
        // BUY_MAX goes on unresolved, as each row has its own number of castable stacks.
        if (m_shopItemConfig is { } item)
            gridItemLayout.Fill(SpellManager.instance.GetUnlockedSpellConfigsByGroup(item.spellGroupName ?? ""),
                (SpellGroupPurchaseGridItem row, SpellConfig spell) => row.Populate(item, spell, buyAmount, nameof(SpellGroupPurchaseDialog)));
    }
}
