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
/// <param name="today">The number of the day.</param>
public sealed class LocalStore(
    Action<StoreProduct, Action<StoreAnswer>> ask, Func<string?> read, Func<string, bool> write, Action<Action> later, Func<int> today) : IStore
{
    /// <summary>So many days a receipt is kept that nobody asks for.</summary>
    private const int ReceiptDays = 30;

    private readonly Dictionary<string, StoreProduct> _products = [];
    private List<Sale>? _sales;
    private IStoreListener? _listener;

    public IReadOnlyList<StorePurchase> Receipts => [.. Sales.Where(sale => sale.FinishedOn > 0).Select(sale => sale.ToPurchase())];

    /// <summary>Each is a line of the record.</summary>
    private List<Sale> Sales => _sales ??= [.. (read() ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(Sale.Parse).OfType<Sale>()];

    /// <summary>A record of this store, and no rubbish.</summary>
    public static bool IsRecord(string text) => text.Split('\n', StringSplitOptions.RemoveEmptyEntries).All(line => Sale.Parse(line) is not null);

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
            foreach (var sale in Sales.Where(sale => sale.FinishedOn == 0).ToArray())
                listener.ProcessPurchase(sale.ToPurchase());
        });
    }

    public StoreProduct? FindProduct(string productId) => _products.GetValueOrDefault(productId);

    public void Purchase(string productId, string note = "")
    {
        if (FindProduct(productId) is { } product)
            ask(product, answer => later(() => Settle(productId, note, answer)));
        else
            later(() => _listener?.OnPurchaseFailed(productId, "ProductUnavailable"));
    }

    public bool Finish(string transactionId)
    {
        var place = Sales.FindIndex(sale => sale.TransactionId == transactionId && sale.FinishedOn == 0);
        if (place < 0)
            return true;
        Sales[place] = Sales[place] with { FinishedOn = today() };
        Sales.RemoveAll(sale => sale.FinishedOn > 0 && sale.FinishedOn < today() - ReceiptDays);
        return Write();
    }

    public bool Forget(string transactionId) => Sales.RemoveAll(sale => sale.TransactionId == transactionId && sale.FinishedOn > 0) == 0 || Write();

    private void Settle(string productId, string note, StoreAnswer answer)
    {
        if (answer != StoreAnswer.Buy)
        {
            _listener?.OnPurchaseFailed(productId, answer == StoreAnswer.Cancel ? "UserCancelled" : "PaymentDeclined");
            return;
        }
        var sale = new Sale(Guid.NewGuid().ToString("N"), productId, 0, note);
        Sales.Add(sale);
        if (Write())
        {
            _listener?.ProcessPurchase(sale.ToPurchase());
            return;
        }
        Sales.Remove(sale);
        _listener?.OnPurchaseFailed(productId, "NotNoted");
    }

    private bool Write() => write(string.Concat(Sales.Select(sale => sale + "\n")));

    /// <param name="FinishedOn">The day on which the player had it; 0 before.</param>
    private sealed record Sale(string TransactionId, string ProductId, int FinishedOn, string Note)
    {
        public static Sale? Parse(string line) => line.Split(' ', 4) switch
        {
            _ when line.Any(char.IsControl) => null,
            [var transaction, var product] => new(transaction, product, 0, ""),
            [var transaction, var product, var day, .. var note] when int.TryParse(day, out var finishedOn) => new(transaction, product, finishedOn, string.Concat(note)),
            _ => null,
        };

        public StorePurchase ToPurchase() => new(TransactionId, ProductId, $"{ProductId}: paid $0.00, {TransactionId}", Note);

        public override string ToString() => $"{TransactionId} {ProductId} {FinishedOn} {Note}".TrimEnd();
    }
}
