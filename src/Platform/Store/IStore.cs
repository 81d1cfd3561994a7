namespace Bandwagon.Platform;

/// <summary>Sells things for real money. All its answers come on a later frame, and each purchase gets one.</summary>
public interface IStore
{
    /// <summary>Offers these products. The listener hears when they are there, and then of every purchase that was never finished.</summary>
    void Open(IReadOnlyCollection<StoreProduct> products, IStoreListener listener);

    /// <summary>Null for what isn't sold here.</summary>
    StoreProduct? FindProduct(string productId);

    /// <summary>What was finished lately. A player whose save is older than a purchase has lost it, and the store hasn't.</summary>
    IReadOnlyList<StorePurchase> Receipts { get; }

    /// <summary>Lets the player pay, or think better of it. The note comes back with the purchase.</summary>
    void Purchase(string productId, string note = "");

    /// <summary>The player has what was paid for. Until then it is delivered anew at every start. False if that couldn't be noted.</summary>
    bool Finish(string transactionId);

    /// <summary>No save that lacks it is left, so nobody needs the receipt any more. False if that couldn't be noted.</summary>
    bool Forget(string transactionId);
}

public interface IStoreListener
{
    void OnInitialized(IStore store);

    void OnInitializeFailed(string reason);

    void ProcessPurchase(StorePurchase purchase);

    void OnPurchaseFailed(string productId, string reason);
}

/// <summary>Something for sale.</summary>
/// <param name="PriceText">The price as players read it: "$4.99".</param>
/// <param name="CurrencyCode">The three letters of the currency; "" where no money is taken.</param>
public sealed record StoreProduct(string Id, string Title, string Description, string PriceText, string CurrencyCode = "");

/// <summary>Something that was paid for.</summary>
public sealed record StorePurchase(string TransactionId, string ProductId, string Receipt, string Note = "");
