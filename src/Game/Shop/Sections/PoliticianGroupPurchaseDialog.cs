namespace Quillfen;

/// <summary>Sells introductions to politicians: single offers first, then what is always there.</summary>
public sealed class PoliticianGroupPurchaseDialog : ShopSection
{
    protected override ShopItemPurchaseType group => ShopItemPurchaseType.PoliticianGroup;
    protected override string title => LocalizationManager.instance.GetPoliticianGroupPurchaseDialogTitle();
    protected override string origin => "politician_shop";
    protected override string cellPrefab => "PoliticianGroupGridItem";

    protected override IEnumerable<ShopItemConfig> InOrder(IEnumerable<ShopItemConfig> items) => items.OrderBy(item => !string.IsNullOrEmpty(item.subGroupPointer));

    protected override string GetOrigin(ShopItemConfig item) => string.IsNullOrEmpty(item.subGroupPointer) ? origin : "NewShop_PoliticianGroupDialog";

    protected override string GetPrefabName(ShopItemConfig item) => item.type switch
    {
        ShopGridItemType.ShopTimedGridItem => "PoliticianGroupGridItemHorizontal_Timed",
        ShopGridItemType.ShopScalableGridItem => "PoliticianGroupGridItemHorizontal_Scalable",
        _ => base.GetPrefabName(item),
    };
}

/// <summary>Always there, for the coin that the player has chosen.</summary>
public sealed class PoliticianGroupGridItem : ShopOfferGridItem
{
    public override bool IsOnOffer() => true;
}

/// <summary>Rests after each purchase, and has a price in one coin. Its dot comes back every time it is there again.</summary>
public class PoliticianGroupGridItemTimed : ShopOfferGridItem
{
    protected override bool marksDotAsSeen => false;

    public override string GetCostType() => config.resourceType ?? "";
}

/// <summary>Offers one of its rewards at a time, each for a price of its own that grows with every purchase.</summary>
public sealed class PoliticianGroupGridItemScalable : PoliticianGroupGridItemTimed
{
    ScalableBoxConfig? m_scalableBoxConfig;

    public override BigInteger GetCostAmount() => config.GetCurrentResourceCost(this);

    public override bool IsOnOffer() => m_scalableBoxConfig != null && IsEligible();

    public override void Populate(ShopItemConfig newConfig, string newOrigin, string prefabName, ShopSection newSection)
    {
        m_scalableBoxConfig = newConfig.FindBox();
        base.Populate(newConfig, newOrigin, prefabName, newSection);
    }

    public override void Refresh()
    {
        if (IsOnOffer() && config.TryRotate(m_scalableBoxConfig!))
        {
            RefreshNameLabel();
            RefreshIconImage();
            RefreshDescriptionLabel();
        }
        base.Refresh();
    }

    public override void RefreshNameLabel() => labelText = config.GetLocalizedRewardName();

    public override void RefreshIconImage() => iconSprite = SpriteManager.instance.GetSprite(config.GetRewardSpriteName(), "DefaultIcon");

    public override void RefreshDescriptionLabel() => labelDescription.Value = config.GetLocalizedRewardDescription();
}
