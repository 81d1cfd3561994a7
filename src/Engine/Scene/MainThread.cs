using System.Collections.Concurrent;

namespace Bandwagon.Engine;

/// <summary>
/// Work from and for other threads. Scene and game state belong to the main thread: a worker gets what it needs by value and hands back a result.
/// </summary>
public static class MainThread
{
    public const int MaxWorkers = 8;

    private static readonly SemaphoreSlim s_workers = new(MaxWorkers);
    private static ConcurrentQueue<Action> s_posted = new();
    private static List<Action> s_gap = [];
    private static int s_thread;
    private static readonly object s_gate = new();
    private static int s_working;

    /// <summary>Whether the caller runs on the thread that made the world.</summary>
    public static bool IsCurrent => Environment.CurrentManagedThreadId == s_thread;

    /// <summary>Runs it on the main thread, at the start of the next frame, in the order posted. Callable from any thread.</summary>
    public static void Post(Action work) => s_posted.Enqueue(work);

    /// <summary>Runs work on a worker, eight at once at most, and what is done with its result on the main thread. A failure is logged and gives no result.</summary>
    public static void RunWorker<T>(Func<T> work, Action<T> done)
    {
        var posted = s_posted;
        Count(Task.Run(async () =>
        {
            await s_workers.WaitAsync();
            try
            {
                var result = work();
                posted.Enqueue(() => done(result));
            }
            catch (Exception e)
            {
                Log.Exception(e, "Worker");
            }
            finally
            {
                s_workers.Release();
            }
        }));
    }

    /// <summary>Runs work on another thread, for a step to wait for: <c>yield return Wait.Until(() => work.IsCompleted)</c>.</summary>
    public static Task<T> Work<T>(Func<T> work)
    {
        var task = Task.Run(work);
        Count(task);
        return task;
    }

    /// <summary>Waits until all workers have handed back their results: for what plays faster than real time. False if that takes longer.</summary>
    public static bool AwaitWorkers(TimeSpan atMost)
    {
        lock (s_gate)
        {
            while (s_working > 0)
            {
                if (!Monitor.Wait(s_gate, atMost))
                    return false;
            }
        }
        return true;
    }

    /// <summary>
    /// A worker waits for something that takes its time by the game's clock, so that <see cref="AwaitWorkers"/> mustn't wait for the worker. Whoever wakes it
    /// says so first.
    /// </summary>
    public static void SetAsleep(bool isAsleep) => AddWorking(isAsleep ? -1 : 1);

    /// <summary>Runs it in the gap after this frame, when nothing else touches the game's state. For scans that may read all of it.</summary>
    public static void InGap(Action work) => s_gap.Add(work);

    /// <summary>Makes <see cref="AwaitWorkers"/> wait for this task, too.</summary>
    internal static void Count(Task task)
    {
        AddWorking(1);
        task.ContinueWith(_ => AddWorking(-1), TaskContinuationOptions.ExecuteSynchronously);
    }

    internal static void Reset()
    {
        s_thread = Environment.CurrentManagedThreadId;
        s_posted = new ConcurrentQueue<Action>();
        s_gap = [];
    }

    internal static void RunPosted()
    {
        for (var left = s_posted.Count; left > 0 && s_posted.TryDequeue(out var work); left--)
            Run(work);
    }

    internal static void RunGap()
    {
        if (s_gap.Count == 0)
            return;
        var work = s_gap;
        s_gap = [];
        work.ForEach(Run);
    }

    private static void AddWorking(int count)
    {
        lock (s_gate)
        {
            s_working += count;
            if (s_working == 0)
                Monitor.PulseAll(s_gate);
        }
    }

    private static void Run(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            Log.Exception(e, "Posted work");
        }
    }
}
