using System.Globalization;

namespace Quillfen;

/// <summary>The price of an item now, its texts, and how much of it was bought.</summary>
public partial class ShopItemConfig
{
    bool m_isPricedByReward;
    bool m_isFreeViaSpell;

    bool isScalable => type == ShopGridItemType.ShopScalableGridItem;

    string boughtAmountKey => $"scalable_item_{name}_bought_amount";

    string selectedRewardKey => $"scalable_shopItem_{name}_reward_selected";

    // ---- Price ----

    /// <summary>
    /// What one more unit costs now. A cell that offers one reward at a time passes itself: from then on each reward has a price of its own, whoever asks.
    /// </summary>
    public BigInteger GetCurrentResourceCost(PoliticianGroupGridItemScalable? gridItem = null)
    {
        m_isPricedByReward |= gridItem is not null;
        if (isScalable && m_isPricedByReward && GetSelectedRewardCost() is { } rewardCost)
            return rewardCost * (GetItemCurrentBoughtAmount() + 1);
        return m_isFreeViaSpell ? 0 : Discounted(IsSaleActive() ? saleOverride!.saleCost : resourceCost);
    }

    /// <summary>A running spell pays for it.</summary>
    public bool IsFreeViaSpell() => m_isFreeViaSpell;

    public void SetFreeViaSpell(bool value) => m_isFreeViaSpell = value;

    public bool IsSaleActive() => saleOverride != null && PrerequisiteHelper.CheckPrerequisites(saleOverride.prereqs);

    /// <summary>How much less the sale asks for, whether it is on or not.</summary>
    public float GetSaleDiscountPercent() =>
        saleOverride is { } sale && !sale.saleCost.IsZero && resourceCost > sale.saleCost
            ? BigIntegerUtil.CalculatePercent(resourceCost - sale.saleCost, resourceCost, 2)
            : 0;

    // ---- What was bought ----

    public int GetItemCurrentBoughtAmount() =>
        isScalable ? UserManager.instance.GetCounter(boughtAmountKey, GameMode.None) : ShopManager.instance.GetShopItemPurchasedAmount(this, GameMode.None);

    public void IncreaseBoughtAmount() =>
        UserManager.instance.SetCounter(boughtAmountKey, UserManager.instance.GetCounter(boughtAmountKey, GameMode.None) + 1, GameMode.None);

    /// <summary>The next reward begins at its own price.</summary>
    public void ResetBoughtAmount() => UserManager.instance.SetCounter(boughtAmountKey, 0, GameMode.None);

    public void SetSelectedScalableRewardPlayfabKey(int value)
    {
        if (isScalable)
            UserManager.instance.SetTag(selectedRewardKey, value.ToString(CultureInfo.InvariantCulture), GameMode.None);
        else
            Log.Warning("This operation is only for scalable items");
    }

    /// <summary>The place of the reward that is offered now.</summary>
    public int GetSelectedScalableRewardPlayfabValue()
    {
        if (isScalable)
            return int.TryParse(UserManager.instance.GetTag(selectedRewardKey, null, GameMode.None), CultureInfo.InvariantCulture, out var index) ? index : 0;
        Log.Warning("This operation is only for scalable items. Returning default value");
        return 0;
    }

    // ---- Texts and pictures ----

    /// <summary>What an item sells that is a certain piece of clothing, and is called and looks like it; "" for all others.</summary>
    public string targetPiece => rewards is [{ type: RewardType.TargetGearBox } reward, ..] ? RewardHelper.GetTargetItemName(reward) ?? "" : "";

    public string GetLocalizedShopItemName()
    {
        if (targetPiece != "")
            return LocalizationManager.instance.GetGearComponentName(targetPiece);
        if (name != "")
            return LocalizationManager.instance.GetShopItemName(name);
        Log.Warning("Fail trying to get localized shop item name. Null or empty shop item name");
        return "";
    }

    public string GetLocalizedShopItemDescription(Dictionary<string, string>? replacements = null)
    {
        if (targetPiece != "")
            return LocalizationManager.instance.GetGearItemBonus(targetPiece);
        if (name == "")
        {
            Log.Warning("Fail trying to get localized shop item description. Null or empty shop item name");
            return "";
        }
        foreach (var reward in ShopManager.instance.GetShopItemRewards(this) ?? [])
        {
            if (LocalizeEventResource(reward) is { } text)
                (replacements ??= [])["eventResources"] = text;
        }
        return LocalizationManager.instance.GetText(LocalizationPrefix.SHOP_ITEM_DESCRIPTION + (isScalable ? WithoutEvent(name) : name), replacements);
    }

    public virtual bool TryGetIconSpriteName(out string spriteName)
    {
        spriteName = targetPiece != "" ? SpriteManager.instance.GetShopTargetGearItemIconSprite(targetPiece)
            : name == "" ? ""
            : SpriteManager.instance.GetDefaultShopSpriteName(name);
        if (name == "")
            Log.Warning("Unable to get shop icon sprite name. Null or empty shop item name");
        return spriteName != "";
    }

    /// <summary>"-20%", or "" while there is no sale.</summary>
    public string LocalizeSale() => !IsSaleActive() ? "" : LocalizationManager.instance.GetText("ShopItemSale", new()
    {
        ["discount"] = MathF.Round(GetSaleDiscountPercent()).ToString(CultureInfo.InvariantCulture),
    });

    /// <summary>"20 Raffle Tickets", for rewards in the money of an event; null for all others.</summary>
    public static string? LocalizeEventResource(RewardConfig? reward) =>
        reward is { type: RewardType.Resource } && ResourceManager.IsEventResource(RewardHelper.GetResourceRewardType(reward))
            ? RewardHelper.LocalizeReward(reward)
            : null;

    /// <summary>Events share the texts of their rotating offers, so the event's own beginning of a name is left out: "Fair3_Box_Gold" reads "Box_Gold".</summary>
    public static string WithoutEvent(string itemName) =>
        GameManager.instance.gameMode == GameMode.UserEvent && itemName.IndexOf('_') is > 0 and var end ? itemName.Replace(itemName[..(end + 1)], "") : itemName;

    BigInteger? GetSelectedRewardCost() =>
        RewardHelper.GetRewardParemeterOnIndex(rewards, GetSelectedScalableRewardPlayfabValue(), "baseCost") is { Length: > 0 } text
            ? ParameterReads.ToAmount(text)
            : null;

    /// <summary>Each unit that the player has bought changes the price by the same factor. What has a price never gets free by it.</summary>
    BigInteger Discounted(BigInteger price)
    {
        if (discount == 0 || price <= 0)
            return price;
        var percent = (int)(discount * 100);
        for (var bought = GetItemCurrentBoughtAmount(); bought > 0; bought--)
            price = price * percent / 100;
        return price > 1 ? price : 1;
    }
}
