namespace Quillfen;

public sealed partial class GameSalesManager
{
    public bool HasClaimableRewards() => false;

    /// <summary>The offers that run now, or null.</summary>
    public GameSaleChainConfig? activeSaleChain => null;

    /// <summary>The bundle that the row sells now, or null.</summary>
    public IAPBundleConfig? GetActiveIAPBundle(GameSaleItemConfig saleItem) => null;
}
