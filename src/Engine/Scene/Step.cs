namespace Bandwagon.Engine;

/// <summary>A running step; itself something that other steps can wait for.</summary>
public sealed class Step : Wait
{
    private readonly Steps _body;
    private List<Step>? _waiters;
    private Wait? _wait;
    private int _waitingSince;
    private bool _running;
    private bool _hasFailed;

    internal Step(Component owner, Steps body)
    {
        Owner = owner;
        _body = body;
    }

    public Component Owner { get; }

    /// <summary>It ran to its end, or failed. A stopped step never ends, and who waits for it waits on.</summary>
    public bool IsDone { get; private set; }

    public bool IsStopped { get; private set; }

    internal bool IsAlive => !IsDone && !IsStopped;

    /// <summary>Ends the step. Code of it that is running now runs on to its next wait; its finally blocks run.</summary>
    public void Stop()
    {
        if (!IsAlive)
            return;
        IsStopped = true;
        _waiters = null;
        if (!_running)
            Close();
    }

    /// <summary>Ends the step together with the one that it waits for, and so on down.</summary>
    public void StopAll()
    {
        var awaited = _wait as Step;
        Stop();
        awaited?.StopAll();
    }

    internal override bool IsOver(int waitingSince) => IsDone;

    /// <summary>Goes on if the wait is over; called once a frame, and once more at the frame's end for those that wait for it.</summary>
    internal void Poll(bool endOfFrame)
    {
        if (!IsAlive || _wait is null or Step || _wait.AtEndOfFrame != endOfFrame || !IsWaitOver())
            return;
        Run();
    }

    internal void Run()
    {
        if (_running || !IsAlive)
            return;
        _running = true;
        while (true)
        {
            bool more;
            try
            {
                more = !_hasFailed && _body.MoveNext();
            }
            catch (Exception e)
            {
                Log.Exception(e, $"Step of {Owner.GetType().Name}");
                more = false;
            }
            if (IsStopped)
                break;
            if (!more)
            {
                IsDone = true;
                break;
            }
            _wait = _body.Current;
            _waitingSince = GameTime.Frame;
            if (_wait is Step { IsDone: true })
                continue;
            if (_wait is Step other)
                (other._waiters ??= []).Add(this);
            else if (_wait is not null && !_wait.AtEndOfFrame && IsWaitOver())
                continue;
            break;
        }
        _running = false;
        if (IsAlive)
            return;
        Close();
        if (IsDone && _waiters is { } waiters)
            waiters.ForEach(w => w.Run());
    }

    /// <summary>A condition that fails is a failure of the step that asked it: it ends like any other.</summary>
    private bool IsWaitOver()
    {
        try
        {
            return _wait!.IsOver(_waitingSince);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Step of {Owner.GetType().Name}, waiting");
            return _hasFailed = true;
        }
    }

    private void Close()
    {
        try
        {
            _body.Dispose();
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Step of {Owner.GetType().Name}, ending");
        }
    }
}
