namespace Bandwagon.Platform;

/// <summary>What the player said to a purchase.</summary>
public enum StoreAnswer
{
    Buy,
    Cancel,

    /// <summary>Plays a card that is refused.</summary>
    Fail,
}

/// <summary>
/// A store that takes no money and is a store in all else: it asks the player, notes what was bought before it says so, and delivers it until it is finished,
/// however often the program is killed in between.
/// </summary>
/// <param name="ask">Shows the player a product, and hands the answer over whenever there is one.</param>
/// <param name="read">Gives back what was written last, also by an earlier run; null if there is nothing.</param>
/// <param name="write">True when the text is safe.</param>
/// <param name="later">Runs work on the next frame.</param>
public sealed class LocalStore(Action<StoreProduct, Action<StoreAnswer>> ask, Func<string?> read, Func<string, bool> write, Action<Action> later) : IStore
{
    private readonly Dictionary<string, StoreProduct> _products = [];
    private Dictionary<string, string>? _unfinished;
    private IStoreListener? _listener;

    /// <summary>Product by transaction, each a line of the record.</summary>
    private Dictionary<string, string> Unfinished => _unfinished ??= (read() ?? "")
        .Split('\n', StringSplitOptions.RemoveEmptyEntries)
        .Select(line => line.Split(' ', 2))
        .ToDictionary(words => words[0], words => words[^1]);

    public void Open(IReadOnlyCollection<StoreProduct> products, IStoreListener listener)
    {
        _listener = listener;
        _products.Clear();
        foreach (var product in products)
            _products[product.Id] = product;
        later(() =>
        {
            if (_products.Count == 0)
            {
                listener.OnInitializeFailed("NoProductsAvailable");
                return;
            }
            listener.OnInitialized(this);
            foreach (var (transaction, product) in Unfinished.ToArray())
                Deliver(transaction, product);
        });
    }

    public StoreProduct? FindProduct(string productId) => _products.GetValueOrDefault(productId);

    public void Purchase(string productId)
    {
        if (FindProduct(productId) is { } product)
            ask(product, answer => later(() => Settle(productId, answer)));
        else
            later(() => _listener?.OnPurchaseFailed(productId, "ProductUnavailable"));
    }

    public bool Finish(string transactionId) => !Unfinished.Remove(transactionId) || Note();

    private void Settle(string productId, StoreAnswer answer)
    {
        if (answer != StoreAnswer.Buy)
        {
            _listener?.OnPurchaseFailed(productId, answer == StoreAnswer.Cancel ? "UserCancelled" : "PaymentDeclined");
            return;
        }
        var transaction = Guid.NewGuid().ToString("N");
        Unfinished[transaction] = productId;
        if (Note())
        {
            Deliver(transaction, productId);
            return;
        }
        Unfinished.Remove(transaction);
        _listener?.OnPurchaseFailed(productId, "NotNoted");
    }

    private void Deliver(string transactionId, string productId) =>
        _listener?.ProcessPurchase(new StorePurchase(transactionId, productId, $"{productId}: paid $0.00, {transactionId}"));

    private bool Note() => write(string.Concat(Unfinished.Select(purchase => $"{purchase.Key} {purchase.Value}\n")));
}
