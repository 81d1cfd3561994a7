namespace Bandwagon.Engine;

/// <summary>
/// A value on its way: <c>card.ScaleTo(1, 0.3f, Ease.OutBack).OnDone(Open)</c>. It runs on real time unless it says <see cref="GameClock"/>, ends with
/// its owner, and never reports completion when cancelled. A new motion of the same kind on the same object replaces the last.
/// </summary>
public sealed class Tween
{
    private static List<Tween> s_all = [];

    private readonly EngineObject _owner;
    private readonly string _kind;
    private readonly Action<float> _set;
    private readonly Curve _curve;
    private readonly float _seconds;
    private double _time; // A float would stand still after some days of an endless round.
    private bool _gameClock;
    private int _rounds = 1;
    private bool _pingPong;
    private Action? _onDone;

    private Tween(EngineObject owner, string kind, float seconds, Curve curve, Action<float> set)
    {
        _owner = owner;
        _kind = kind;
        _seconds = seconds;
        _curve = curve;
        _set = set;
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>Gives set the values between from and to. Motions of the same owner and kind replace each other; "" replaces none.</summary>
    public static Tween Value(EngineObject owner, float from, float to, float seconds, Action<float> set, Curve? curve = null, string kind = "")
    {
        if (kind != "")
            Cancel(owner, kind);
        var tween = new Tween(owner, kind, seconds, curve ?? Ease.Linear, t => set(from + ((to - from) * t)));
        s_all.Add(tween);
        return tween;
    }

    public static void Cancel(EngineObject owner, string kind)
    {
        foreach (var tween in s_all)
        {
            if (ReferenceEquals(tween._owner, owner) && tween._kind == kind)
                tween.Cancel();
        }
    }

    public static void CancelAll(EngineObject owner)
    {
        foreach (var tween in s_all)
        {
            if (ReferenceEquals(tween._owner, owner))
                tween.Cancel();
        }
    }

    /// <summary>Starts so many seconds later.</summary>
    public Tween Delay(float seconds)
    {
        _time = -seconds;
        return this;
    }

    /// <summary>Runs on game time, which can be paused.</summary>
    public Tween GameClock()
    {
        _gameClock = true;
        return this;
    }

    /// <summary>So many rounds, each from the start; 0 never ends.</summary>
    public Tween Loop(int rounds = 0)
    {
        _rounds = rounds == 0 ? int.MaxValue : rounds;
        return this;
    }

    /// <summary>So many legs, every second one backwards; 0 never ends.</summary>
    public Tween PingPong(int legs = 0)
    {
        _pingPong = true;
        return Loop(legs);
    }

    public Tween OnDone(Action done)
    {
        _onDone = done;
        return this;
    }

    public void Cancel() => IsRunning = false;

    internal static void Reset() => s_all = [];

    internal static void AdvanceAll()
    {
        var count = s_all.Count;
        for (var i = 0; i < count; i++)
            s_all[i].Advance();
        s_all.RemoveAll(t => !t.IsRunning);
    }

    private void Advance()
    {
        if (!IsRunning)
            return;
        if (_owner.IsDestroyed)
        {
            Cancel();
            return;
        }
        _time += _gameClock ? GameTime.Delta : GameTime.RealDelta;
        if (_time < 0)
            return;
        var round = _seconds <= 0 ? _rounds : (int)Math.Min(_time / _seconds, _rounds);
        var over = round >= _rounds;
        var t = over ? 1 : (float)((_time / _seconds) - round);
        if (_pingPong && (over ? _rounds - 1 : round) % 2 == 1)
            t = 1 - t;
        try
        {
            _set(_curve(t));
            if (!over || !IsRunning)
                return;
            IsRunning = false;
            _onDone?.Invoke();
        }
        catch (Exception e)
        {
            IsRunning = false;
            Log.Exception(e, $"Motion of {_owner.Name}");
        }
    }
}
