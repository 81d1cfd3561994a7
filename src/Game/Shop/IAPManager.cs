namespace Quillfen;

/// <summary>Purchases with real money. Nothing is sold yet, so none can be waiting for its delivery.</summary>
public sealed partial class IAPManager : ManagerSingleton<IAPManager>
{
    /// <summary>What the player has paid so far, in cents.</summary>
    public int realMoneyValue => 0;

    public IAPBundleConfig? GetBundleConfig(string name) => null;

    public bool IsBundleActive(IAPBundleConfig bundleConfig) => false;

    public void ProcessPendingProvisions()
    {
    }
}
