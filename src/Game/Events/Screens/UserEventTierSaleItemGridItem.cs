using System.Globalization;

namespace Quillfen;

/// <summary>A step of a ladder: bought, to be had now, or waiting for the one before it.</summary>
public sealed class UserEventTierSaleItemGridItem : Component
{
    public Image background = null!;
    public PriceButton buttonBuy = null!;
    public Text textTier = null!;
    public Text textPrereqs = null!;
    public Text textDescription = null!;
    public Image imageItem = null!;

    /// <summary>Faces and words of a step that can be seen well, and of one that is still under water.</summary>
    [Names(NameKind.Sprite)]
    public string[] backgrounds = ["card-race", "panel"];
    [Names(NameKind.TextStyle)]
    public string[] styles = ["heading", "count"];

    UserEventTierSaleConfig? _parentSale;
    UserEventSaleItemConfig? _itemConfig;
    UserEventTierSaleGridItem? _tierSaleGridItem;

    public void Populate(UserEventTierSaleConfig parentSale, UserEventSaleItemConfig item, UserEventTierSaleGridItem cell)
    {
        (_parentSale, _itemConfig, _tierSaleGridItem) = (parentSale, item, cell);
        var isKnown = parentSale.TryGetItemTier(item.name, out var tier);
        var isBought = IsPurchased(item.name);
        Object.SetActive(isKnown && (isBought || item.IsSaleItemEligible()));
        if (!Object.ActiveSelf)
            return;
        var isOpen = tier == 1 || (parentSale.TryGetTierSaleItemOnTier(tier - 1, out var before) && IsPurchased(before.name));
        ShowTexts(tier, isBought || isOpen);
        textPrereqs.Object.SetActive(!isBought && !isOpen);
        buttonBuy.Object.SetActive(isBought || isOpen);
        buttonBuy.isBusy = !isBought && parentSale.currentState is UserEventSalePurchasing;
        buttonBuy.price = isBought ? Price.owned : parentSale.currentState is UserEventSaleExpired ? Price.soldOut : UserEventSaleGridItem.GetPrice(item);
    }

    public void OnClick()
    {
        if (_itemConfig == null)
            Log.Warning("Unable to process OnClick event. Null sale item config");
        else if (_tierSaleGridItem == null)
            Log.Warning("Unable to process OnClick event. Null tier sale grid item");
        else
            _tierSaleGridItem.OnBuyButtonClick(_itemConfig);
    }

    void ShowTexts(int tier, bool isClear)
    {
        var (texts, look) = (LocalizationManager.instance, isClear ? 0 : 1);
        background.Sprite = backgrounds[look];
        textTier.Style = textDescription.Style = styles[look];
        textTier.Value = texts.GetUserEventTierSaleItemTierText() + tier.ToString(CultureInfo.InvariantCulture);
        textDescription.Value = texts.GetUserEventTierSaleItemDescription(_parentSale!.name ?? "", _itemConfig!.name ?? "");
        textPrereqs.Value = texts.GetText("UserEventRequiredTierLabel") + (tier - 1).ToString(CultureInfo.InvariantCulture);
        imageItem.Sprite = SpriteManager.instance.GetUserEventSaleSprite($"{_parentSale.name}_{_itemConfig.name}");
    }

    bool IsPurchased(string? item) => UserManager.instance.TryGetUserEventSale(_parentSale!.name ?? "", out var model)
        && model.saleItems?.Exists(bought => bought?.name == item && bought?.purchased == true) == true;
}
