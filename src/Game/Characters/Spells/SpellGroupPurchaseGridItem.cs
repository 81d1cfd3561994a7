/*
 * Draws one spell for sale and buys it on a tap. Populate stores the item, spell, amount and
 * origin, then Refresh works out how many stacks can be bought. That count feeds the pips, the
 * price and the purchase, so a tap buys what the button last showed. Refresh therefore has to run
 * again whenever the amount or the running stacks change.
 */
namespace Quillfen;

/// <summary>A spell that is sold by the stack: how long it still runs, and how much longer the button makes it.</summary>
public sealed class SpellGroupPurchaseGridItem : IconAndLabelBehaviour
{
    public Text spellDescriptionLabel = null!;
    public Countdown timer = null!;
    public SceneObject activeMark = null!;

    /// <summary>Stacks: those that run, and above them those that the button would add.</summary>
    public Pips runningStacks = null!;
    public Pips stacks = null!;
    public PriceButton buyButton = null!;

    ShopItemConfig? m_shopItemConfig;
    SpellConfig? m_spellConfig;
    int m_buyAmount;
    string m_origin = "";

    /// <summary>Stacks that a tap would buy.</summary>
    int m_purchasableAmount;

    public void Populate(ShopItemConfig shopItemConfig, SpellConfig spellConfig, int buyAmount, string origin)
    {
        (m_shopItemConfig, m_spellConfig, m_buyAmount, m_origin) = (shopItemConfig, spellConfig, buyAmount, origin);
        iconSprite = SpriteManager.instance.GetSpellIcon(spellConfig.name);
        labelText = LocalizationManager.instance.GetSpellName(spellConfig.name);
        // With 0 stacks the text leaves out the duration; a spell without an effects list gives
        // null, shown as "".
        spellDescriptionLabel.Value = SpellManager.instance.LocalizeSpellEffects(spellConfig, 0) ?? "";
        Refresh();
    }

    public void Refresh()
    {
        // Before Populate there is nothing to draw, so an early call does nothing.
        if (m_shopItemConfig is not { } item || m_spellConfig is not { } spell)
            return;
        var spells = SpellManager.instance;
        var available = spells.GetAvailableStacks(spell);
        // Asked for 10 with 4 castable, the row offers 4. BUY_MAX has to be caught first:
        // Math.Min(-1, 4) would give -1 and disable the button.
        m_purchasableAmount = m_buyAmount == SpellGroupPurchaseDialog.BUY_MAX ? available : Math.Min(m_buyAmount, available);
        var isActive = spells.IsSpellActive(spell.name);
        timer.seconds = isActive ? spells.GetSpellTimeRemaining(spell.name) : 0;
        activeMark.SetActive(isActive);
        runningStacks.Max = stacks.Max = spell.maxStacks;
        runningStacks.Value = spells.GetActiveStacks(spells.GetSpellModel(spell.name, false));
        // With 3 running and 4 to buy this shows 7 against 3; both share one Max, so the
        // difference is what the tap adds.
        stacks.Value = runningStacks.Value + m_purchasableAmount;
        ShowPrice(item, spell);
    }

    public void Refresh(int buyAmount)
    {
        m_buyAmount = buyAmount;
        Refresh();
    }

    public void OnBuyClick()
    {
        // At 0 the button shows the maximum note, and a tap must not reach the shop.
        if (m_shopItemConfig != null && m_spellConfig != null && m_purchasableAmount > 0)
            ShopManager.instance.PurchaseSpellGroupItem(m_shopItemConfig, m_spellConfig, m_purchasableAmount, m_origin);
    }

    void ShowPrice(ShopItemConfig item, SpellConfig spell)
    {
        if (m_purchasableAmount < 1)
        {
            buyButton.what = "";
            buyButton.price = new("button-disabled", "", "$investment_max") { isOffered = false };
            return;
        }
        buyButton.what = spell.DescribeAddedTime(m_purchasableAmount);
        // The price is for the whole purchase: at 20 a stack, 4 stacks cost 80. An item without a
        // resource type is paid in PREMIUM.
        buyButton.price = Price.Of(item.resourceType ?? ResourceType.PREMIUM, item.GetCurrentResourceCost(null) * m_purchasableAmount);
    }
}
