/*
 * Decides for a cell of the boutique whether it shows, what it costs and what its labels say.
 * Populate sets up the info button and the tutorial's pointer, and Refresh renews the description,
 * which changes once a piece is owned. A successful purchase goes on to the section, which tells
 * its listeners.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>
/// Something in the boutique: a box, a very piece that the player lacks, or a trade of spare ones. It shows while its coin is chosen. New players take their gift
/// first.
/// </summary>
public class NewGearGroupGridItem : ShopOfferGridItem
{
    const string TUTORIAL = TutorialName.GEARSHOP;

    static readonly Vector2 s_pointerOffset = new(-48, 8);

    /// <summary>Tells what can be in it; there only if there is something to tell.</summary>
    public Button infoButton = null!;

    protected static GearSystemManager gear => GearSystemManager.instance;

    protected virtual string infoKey => "ShopGearItemInfo_" + config.name;

    /// <summary>
    /// The cell works only in this kind of section; in another the cast throws.
    /// </summary>
    NewGearGroupPurchaseDialog shop => (NewGearGroupPurchaseDialog)section;

    bool isExchange => config.purchaseType == ShopItemPurchaseType.GearExchange;

    /// <summary>Nobody needs the same hat twice.</summary>
    bool isOwned => config.targetPiece != "" && gear.GetGearItemAmount(config.targetPiece) > 0;

    /// <summary>
    /// Holds back boxes and trades while the tutorial is unfinished and a gift is there to take.
    /// The gift itself and a targeted piece are exempt.
    /// </summary>
    bool isLocked => !config.isTutorialItem && config.targetPiece == "" && shop.hasGift && !TutorialManager.instance.IsTutorialFinished(TUTORIAL);

    /// <summary>
    /// Gifts and trades ask the section, since neither goes by a coin; the rest must match the
    /// chosen coin.
    /// </summary>
    public override bool IsOnOffer() => base.IsOnOffer()
        && (config.isTutorialItem ? shop.showsGifts : isExchange ? shop.showsExchange : config.resourceType == section.shopDialog.GetSelectedResource());

    public override void Populate(ShopItemConfig newConfig, string newOrigin, string prefabName, ShopSection newSection)
    {
        base.Populate(newConfig, newOrigin, prefabName, newSection);
        infoButton.Object.SetActive(LocalizationManager.instance.HasText(infoKey));
        if (config.isTutorialItem && !TutorialManager.instance.IsTutorialFinished(TUTORIAL))
            TutorialPointer.PointAt(buttonBuy.Object, s_pointerOffset, 0);
    }

    public override void Refresh()
    {
        base.Refresh();
        RefreshDescriptionLabel();
    }

    public override void RefreshDescriptionLabel()
    {
        if (isOwned)
            labelDescription.Value = LocalizationManager.instance.GetText("TargetedBoxUnableToBuy");
        else
            base.RefreshDescriptionLabel();
    }

    public void OnInfoClick() => DialogHelper.DisplayAlert(
        config.GetLocalizedShopItemName(), LocalizationManager.instance.GetText(infoKey, new() { ["odds"] = DescribeOdds() }), null);

    public override void PurchaseCallback(ShopItemConfig item, bool success)
    {
        base.PurchaseCallback(item, success);
        if (success)
            shop.TellOfPurchase();
    }

    protected override int GetCountdown() => config.targetPiece == "" ? base.GetCountdown() : config.GetEndTimeStamp() - TimeManager.instance.serverTime;

    /// <summary>
    /// The first match wins, so a locked trade shows the lock and not its cost.
    /// </summary>
    protected override Price GetPrice() => isLocked ? Price.Locked("$investment_locked")
        : isOwned ? Price.owned
        : IsComplete() ? Price.soldOut
        : isExchange ? GetExchangePrice()
        : base.GetPrice();

    Price GetExchangePrice()
    {
        // A rarity without an entry counts as 0, which is not offered, or the trade would cost
        // nothing. At a price of 5, four spares are too few and five will do.
        var amount = ShopManager.instance.GetExchange(config.rarityExchange)?.amount ?? 0;
        return new("button-blue", "white-swap", amount.ToString(CultureInfo.InvariantCulture))
        {
            isOffered = amount > 0 && gear.GetExtraItemsAmountByRarity(config.rarityExchange) >= amount,
        };
    }

    /// <summary>A line for each rarity that can come out of a box, the most likely one first.</summary>
    string DescribeOdds()
    {
        // Looks at the first reward alone; unless it is a known gear box, the text for the odds
        // stays empty.
        if (config.rewards is not [{ type: RewardType.GearBox } reward, ..] || !gear.TryGetGearBoxByName(RewardHelper.GetGearBoxRewardName(reward), out var box))
            return "";
        var texts = LocalizationManager.instance;
        // Keeps the order that GetOdds gives; a share of 0.125 reads "12.5%", and 0.5 reads "50%".
        return string.Join('\n', box.GetOdds().Select(odds => texts.GetText("ShopGearItemOdds", new()
        {
            ["rarity"] = texts.GetGearRarityName(odds.rarity),
            ["color"] = odds.rarity.ToString(),
            ["percent"] = (odds.share * 100).ToString("0.#", CultureInfo.InvariantCulture) + "%",
        })));
    }
}
