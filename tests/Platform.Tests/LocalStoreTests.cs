using Xunit;

namespace Bandwagon.Platform.Tests;

/// <summary>A store whose record and whose frames belong to the test.</summary>
public sealed class LocalStoreTests : IStoreListener
{
    private readonly Queue<Action> _later = new();
    private readonly List<string> _heard = [];
    private readonly List<string> _transactions = [];
    private string? _record;
    private bool _isDiskFull;
    private int _today = 20_000;
    private StoreAnswer _answer = StoreAnswer.Buy;

    [Theory]
    [InlineData(StoreAnswer.Buy, "hat", "open, hat paid")]
    [InlineData(StoreAnswer.Cancel, "hat", "open, hat UserCancelled")]
    [InlineData(StoreAnswer.Fail, "hat", "open, hat PaymentDeclined")]
    [InlineData(StoreAnswer.Buy, "boat", "open, boat ProductUnavailable")]
    public void Every_purchase_gets_one_answer_on_a_later_frame(StoreAnswer answer, string product, string heard)
    {
        _answer = answer;
        var store = Open();
        store.Purchase(product);
        Assert.Equal(["open"], _heard);
        NextFrames();
        Assert.Equal(heard, string.Join(", ", _heard));
    }

    [Fact]
    public void What_was_paid_for_is_delivered_at_every_start_until_it_is_finished()
    {
        Open().Purchase("hat");
        NextFrames();
        Open();
        Open().Purchase("hat");
        NextFrames();
        Assert.Equal(["open", "hat paid", "open", "hat paid", "open", "hat paid", "hat paid"], _heard);
        Assert.Equal(2, _transactions.Distinct().Count());

        _heard.Clear();
        Assert.True(Open().Finish(_transactions[0]));
        Open();
        Assert.Equal(["open", "hat paid", "hat paid", "open", "hat paid"], _heard);
        Assert.NotEqual(_transactions[0], _transactions[^1]);
    }

    [Fact]
    public void A_purchase_that_cant_be_noted_hasnt_happened_and_a_finish_that_cant_be_noted_says_so()
    {
        _isDiskFull = true;
        Open().Purchase("hat");
        NextFrames();
        Assert.Equal(["open", "hat NotNoted"], _heard);

        _isDiskFull = false;
        var store = Open();
        store.Purchase("hat");
        NextFrames();
        _isDiskFull = true;
        Assert.False(store.Finish(_transactions[0]));
        _heard.Clear();
        Open();
        Assert.Equal(["open", "hat paid"], _heard);
    }

    /// <summary>The first records had two words a line.</summary>
    [Fact]
    public void A_finished_purchase_leaves_a_receipt_until_it_is_forgotten_or_for_a_month()
    {
        _record = "t1 hat\n";
        var store = Open();
        store.Purchase("hat", "for the 3rd of May");
        NextFrames();
        Assert.Empty(store.Receipts);
        Assert.True(_transactions.TrueForAll(store.Finish));
        Assert.Equal(["", "for the 3rd of May"], Open().Receipts.Select(receipt => receipt.Note));
        Assert.Equal(["open", "hat paid", "hat paid", "open"], _heard);
        Assert.True(store.Forget("t1"));
        Assert.Equal(["for the 3rd of May"], Open().Receipts.Select(receipt => receipt.Note));

        _today += 31;
        store = Open();
        store.Purchase("hat");
        NextFrames();
        store.Finish(_transactions[^1]);
        Assert.Equal(_transactions[^1], Assert.Single(store.Receipts).TransactionId);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("t1 hat\nt2 hat 20000 a note\n", true)]
    [InlineData("t1\n", false)]
    [InlineData("t1 hat today\n", false)]
    [InlineData("\0\0 \0\0", false)]
    public void Rubbish_is_no_record(string text, bool isRecord) => Assert.Equal(isRecord, LocalStore.IsRecord(text));

    void IStoreListener.OnInitialized(IStore store) => _heard.Add("open");

    void IStoreListener.OnInitializeFailed(string reason) => _heard.Add(reason);

    void IStoreListener.ProcessPurchase(StorePurchase purchase)
    {
        _heard.Add(purchase.ProductId + " paid");
        _transactions.Add(purchase.TransactionId);
    }

    void IStoreListener.OnPurchaseFailed(string productId, string reason) => _heard.Add($"{productId} {reason}");

    /// <summary>As after a start of the program.</summary>
    private LocalStore Open()
    {
        var store = new LocalStore((_, answer) => answer(_answer), () => _record, Write, _later.Enqueue, () => _today);
        store.Open([new("hat", "Hat", "", "$0.99")], this);
        NextFrames();
        return store;
    }

    private bool Write(string text)
    {
        if (!_isDiskFull)
            _record = text;
        return !_isDiskFull;
    }

    private void NextFrames()
    {
        while (_later.TryDequeue(out var work))
            work();
    }
}
