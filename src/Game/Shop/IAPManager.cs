namespace Quillfen;

/// <summary>Purchases with real money. Nothing is sold yet, so none can be waiting for its delivery.</summary>
public sealed class IAPManager : ManagerSingleton<IAPManager>
{
    public void ProcessPendingProvisions()
    {
    }
}
