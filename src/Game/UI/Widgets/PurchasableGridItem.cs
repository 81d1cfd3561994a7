namespace Quillfen;

/// <summary>A cell with something to buy. Lists order their cells by these answers.</summary>
public class PurchasableGridItem : IconAndLabelBehaviour
{
    public virtual string? GetUniqueName() => null;

    /// <summary>-1 for what has no price.</summary>
    public virtual BigInteger GetCostAmount() => -1;

    /// <summary>The resource that it costs.</summary>
    public virtual string GetCostType() => "";

    public virtual bool CanPurchase() => ResourceManager.instance.HasResourceAmount(GetCostType(), GetCostAmount());
}
