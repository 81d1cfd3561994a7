namespace Quillfen;

/// <summary>A store purchase on its way. It keeps what was bought, so that a change of the catalogue meanwhile takes nothing away.</summary>
public sealed class IAPPurchase(IAPBundleConfig bundle, string context, Action<IAPPurchase>? purchaseCallback)
{
    public IAPBundleConfig bundle { get; } = bundle;
    public string productId => bundle.productId;

    /// <summary>Where it was begun, such as "Shop".</summary>
    public string context { get; } = context;

    /// <summary>Called once, however it ends.</summary>
    public Action<IAPPurchase>? purchaseCallback { get; } = purchaseCallback;

    /// <summary>The player has something of it.</summary>
    public bool success;
    public string receipt = "";

    /// <summary>The store's own number of the purchase.</summary>
    public string purchaseData = "";

    /// <summary>Keeps other purchases, resets and mode switches away until it is over.</summary>
    public Transaction? transaction;
}
