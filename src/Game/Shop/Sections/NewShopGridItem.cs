namespace Quillfen;

/// <summary>An entry of a <see cref="ShopSection"/>: the place of one item of the catalogue. Most are <see cref="ShopOfferGridItem"/>s.</summary>
public abstract class NewShopGridItem : PurchasableGridItem
{
    protected string origin { get; private set; } = "";
    protected ShopSection section { get; private set; } = null!;

    /// <summary>It stands in a box with others, and keeps its place there when it can't be had any more.</summary>
    protected bool isInBox { get; private set; }

    public ShopItemConfig config { get; private set; } = new();

    /// <summary>Shows the item. The origin tells analytics where purchases come from, the template's name whether the cell stands alone or in a box.</summary>
    public virtual void Populate(ShopItemConfig newConfig, string newOrigin, string prefabName, ShopSection newSection)
    {
        (config, origin, section) = (newConfig, newOrigin, newSection);
        isInBox = prefabName.EndsWith("Vertical", StringComparison.Ordinal);
        Refresh();
    }

    /// <summary>Every second, and whenever something was bought or the wallet was switched.</summary>
    public abstract void Refresh();

    public virtual void OnAlignmentChangedRefresh()
    {
    }

    public override string? GetUniqueName() => config.name;

    public override BigInteger GetCostAmount() => config.GetCurrentResourceCost();

    public override string GetCostType() => section.followsWallet ? section.shopDialog.GetSelectedResource() : config.resourceType ?? "";

    /// <summary>All conditions hold: the item's own, and those of the bundle that it sells.</summary>
    public bool IsEligible() => config.MeetsPrereqs()
        && (IAPManager.instance.GetBundleConfig(config.iapBundleName) is not { } bundle || PrerequisiteHelper.CheckPrerequisites(bundle.prereqs));
}
