/*
 * Shows one shop item with its price, and for a spell its remaining time and stock. Populate sets
 * what stays the same and calls Refresh, which can be repeated to update price, countdown and icon
 * movement. A click hands the item to ShopManager, with OnPurchased to pass the outcome on to the
 * owner's callback and the static event.
 */
namespace Quillfen;

/// <summary>Something on the shelf. Spells say how much time they add, and count down while they run.</summary>
public sealed class ContractGroupPurchaseGridItem : IconAndLabelBehaviour
{
    /// <summary>Seconds until the picture stirs again.</summary>
    const float SPRITE_ICON_DELAY_MIN = 8;
    const float SPRITE_ICON_DELAY_MAX = 24;

    /// <summary>Raised with the name of what was bought here, or was to be.</summary>
    public static readonly Callbacks<string> onContractItemBought = new();

    public Text descriptionLabel = null!;
    public Countdown timerContainer = null!;
    public PriceButton buyButton = null!;
    public Animator iconAnimator = null!;

    ShopItemConfig? m_shopItemConfig;
    SpellConfig? m_spellConfig;
    Action? m_callback;
    string m_origin = "";
    /// <summary>
    /// Starts at 0 and isn't reset by Populate, so a cell that is filled again keeps its rhythm.
    /// </summary>
    double m_nextFidget;

    public void Populate(ShopItemConfig? item, string origin, Action? callback)
    {
        (m_shopItemConfig, m_origin, m_callback) = (item, origin, callback);
        // The null is already stored, so later calls of Refresh do nothing either.
        if (item == null)
            return;
        var texts = LocalizationManager.instance;
        // Only the texts use the name from WithoutEvent; the sprite is looked up by the full one.
        var name = item.type == ShopGridItemType.ShopScalableGridItem ? ShopItemConfig.WithoutEvent(item.name) : item.name;
        iconSprite = SpriteManager.instance.GetSprite(SpriteManager.instance.GetDefaultShopSpriteName(item.name), "DefaultIcon");
        labelText = texts.GetShopItemName(name);
        descriptionLabel.Value = texts.GetText(LocalizationPrefix.SHOP_ITEM_DESCRIPTION + name, DescribeEventResources(item));
        // Assigned at each filling, so a cell doesn't keep the spell of its former item; null
        // makes Refresh skip the spell part.
        m_spellConfig = SpellManager.instance.GetSpellConfig(RewardHelper.GetSpellRewardName(item.rewards));
        Refresh();
    }

    public void Refresh()
    {
        if (m_shopItemConfig is not { } item)
            return;
        // Has to come before RefreshSpell, which may replace the price with Price.soldOut; setting
        // it each time also brings the price back once a stack is available again.
        buyButton.price = Price.Of(item.resourceType ?? "", item.GetCurrentResourceCost());
        if (m_spellConfig is { } spell)
            RefreshSpell(spell);
        Fidget();
    }

    public void OnBuyClick() => ShopManager.instance.PurchaseShopItem(m_shopItemConfig, m_origin, OnPurchased);

    void RefreshSpell(SpellConfig spell)
    {
        var spells = SpellManager.instance;
        timerContainer.seconds = spells.IsSpellActive(spell.name) ? spells.GetSpellTimeRemaining(spell.name) : 0;
        var isSoldOut = spells.GetAvailableStacks(spell.name) < 1;
        if (isSoldOut)
            buyButton.price = Price.soldOut;
        buyButton.what = isSoldOut ? "" : spell.DescribeAddedTime(1);
    }

    void OnPurchased(ShopItemConfig item, bool success)
    {
        if (m_callback == null)
            return;
        m_callback();
        onContractItemBought.Raise(item.name);
    }

    void Fidget()
    {
        if (GameTime.RealNow < m_nextFidget || QualitySettingsHelper.IsLowEndDevice())
            return;
        iconAnimator.SetTrigger(AnimatorParameterNames.FIDGET);
        // NextSingle lies from 0 up to but not including 1: a draw of 0.25 gives 8 + 0.25 * 16 =
        // 12 seconds.
        m_nextFidget = GameTime.RealNow + SPRITE_ICON_DELAY_MIN + (Random.Shared.NextSingle() * (SPRITE_ICON_DELAY_MAX - SPRITE_ICON_DELAY_MIN));
    }

    /// <summary>
    /// Of several rewards with a text the last one wins; null when no reward has one.
    /// </summary>
    static Dictionary<string, string>? DescribeEventResources(ShopItemConfig item) =>
        ShopManager.instance.GetShopItemRewards(item)?.Select(ShopItemConfig.LocalizeEventResource).LastOrDefault(text => text != null) is { } resources
            ? new() { ["eventResources"] = resources }
            : null;
}
