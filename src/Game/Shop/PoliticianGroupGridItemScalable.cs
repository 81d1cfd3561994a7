namespace Quillfen;

/// <summary>A politicians' offer that shows one of its rewards at a time.</summary>
public sealed class PoliticianGroupGridItemScalable : ShopOfferGridItem
{
    public override BigInteger GetCostAmount() => config.GetCurrentResourceCost(this);
}
