namespace Bandwagon.Engine;

/// <summary>
/// Work with the network. Steps can wait for it (<c>yield return request;</c>). It always ends on the main thread in a later frame, never inside
/// the call that started it, with a result or an <see cref="Error"/>; only a disposed one never ends.
/// </summary>
public abstract class WebOperation : Wait, IDisposable
{
    private readonly CancellationTokenSource _disposed = new();
    private readonly Callbacks _done = new();
    private float _progress;

    public bool IsDone { get; private set; }

    /// <summary>What went wrong; "" while nothing did.</summary>
    public string Error { get; private set; } = "";

    /// <summary>0 to 1; stays 0 where the server doesn't say how much there is.</summary>
    public float Progress => IsDone ? 1 : Volatile.Read(ref _progress);

    /// <summary>Calls back when it is done, also if it failed.</summary>
    public void OnDone(Action done)
    {
        if (IsDone)
            MainThread.Post(done);
        else
            _done.Add(done);
    }

    /// <summary>Breaks it off.</summary>
    public void Dispose() => _disposed.Cancel();

    internal override bool IsOver(int waitingSince) => IsDone;

    /// <summary>Runs the work away from the main thread; what it returns is run there, before those that wait go on.</summary>
    internal void Start(Func<CancellationToken, Task<Action>> work) => MainThread.Count(Task.Run(async () =>
    {
        Action finish;
        try
        {
            finish = await work(_disposed.Token);
        }
        catch (Exception e)
        {
            finish = () => Error = e is OperationCanceledException ? "The request timed out." : e.Message;
        }
        MainThread.Post(() =>
        {
            if (_disposed.IsCancellationRequested)
                return;
            finish();
            IsDone = true;
            _done.Raise();
        });
    }));

    protected void Fail(string error) => Error = error;

    protected void Report(float progress) => Volatile.Write(ref _progress, progress);
}
