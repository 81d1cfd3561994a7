namespace Bandwagon.Engine;

/// <summary>Told when an animator on the same object enters or leaves a state.</summary>
public interface IStateHook
{
    void OnStateEnter(Animator animator, string state);

    void OnStateExit(Animator animator, string state);
}

/// <summary>
/// Plays named states of a file in assets/animations on its object and what is below it (see <see cref="AnimationFile"/>).
/// Game code sets triggers, switches and numbers, and the file says where they lead. Disabled, all stands as in the template.
/// </summary>
public sealed class Animator : Component
{
    private readonly Dictionary<string, int> _numbers = [];
    private readonly HashSet<string> _triggers = [];
    private readonly Dictionary<string, string> _overrides = [];
    private readonly Dictionary<(string Target, string Property), AnimatedValue> _values = [];
    private readonly List<(AnimationTrack Track, AnimatedValue Value)> _playing = [];
    private AnimationFile? _file;
    private AnimationState? _state;
    private AnimationClip? _clip;
    private double _time;

    /// <summary>Name of the file in assets/animations, known before it is created.</summary>
    [Names(NameKind.Animation)]
    public string Animation { get; set; } = "";

    /// <summary>Clips played in place of the file's own, as in "Fidget:shopIcon/Fidget".</summary>
    public string[] Clips { get; set; } = [];

    /// <summary>It plays: before it was first active, and after its object was switched off, it does not.</summary>
    public bool IsInitialized => _state is not null;

    /// <summary>Name of the state it is in; "" while it doesn't play.</summary>
    public string State => _state?.Clip.Name ?? "";

    /// <summary>Stays set until a way that waits for it is taken.</summary>
    public void SetTrigger(string name) => _triggers.Add(name);

    public void ResetTrigger(string name) => _triggers.Remove(name);

    public void SetBool(string name, bool value) => _numbers[name] = value ? 1 : 0;

    public void SetInteger(string name, int value) => _numbers[name] = value;

    /// <summary>Plays a state from its start, now.</summary>
    public void Play(string state)
    {
        if (!IsActive)
            return;
        if (_file?.Find(state) is { } found)
            Enter(found);
        else
            Log.Warning($"{Object.Name}: animation {Animation} has no state {state}");
    }

    /// <summary>Plays another clip ("file/state") in the state of this name, for this object alone, from the next time on that the state begins.</summary>
    public void OverrideClip(string clipNamed, string overrideWith) => _overrides[clipNamed] = overrideWith;

    protected internal override void OnCreate()
    {
        foreach (var clip in Clips)
            OverrideClip(clip.Split(':')[0], clip[(clip.IndexOf(':') + 1)..]);
        _file = Animation == "" ? null : AnimationFile.Get(Animation);
        // All is remembered as the template has it, before anybody moves it.
        foreach (var track in _file?.Tracks ?? [])
            ValueOf(track);
    }

    protected internal override void OnEnable()
    {
        if (_file?.First is { } first)
            Enter(first);
    }

    protected internal override void OnDisable()
    {
        Leave();
        _triggers.Clear();
        foreach (var value in _values.Values.Where(v => v.IsAlive))
            value.Rest();
        _playing.Clear();
    }

    protected internal override void Update()
    {
        if (_state is null)
            return;
        _time += GameTime.RealDelta;
        if (Next() is { } next)
            Enter(next);
        else
            Show();
    }

    private AnimationState? Next()
    {
        foreach (var exit in _file!.Any.Exits)
        {
            // A switch that stays on must not start its state again in every frame.
            if (exit.Conditions.Count > 0 && IsOpen(exit) && (exit.To != State || exit.Conditions.Exists(c => _triggers.Contains(c.Name))))
                return Take(exit);
        }
        foreach (var exit in _state!.Exits)
        {
            if (IsOpen(exit))
                return Take(exit);
        }
        return null;
    }

    private bool IsOpen(AnimationExit exit)
    {
        foreach (var condition in exit.Conditions)
        {
            if (!Holds(condition))
                return false;
        }
        return exit.Conditions.Count > 0 || (!_clip!.Loops && _time >= _clip.Seconds);
    }

    private AnimationState? Take(AnimationExit exit)
    {
        exit.Conditions.ForEach(c => _triggers.Remove(c.Name));
        return _file!.Find(exit.To);
    }

    private bool Holds(AnimationCondition condition)
    {
        var value = _triggers.Contains(condition.Name) ? 1 : _numbers.GetValueOrDefault(condition.Name);
        return condition.Sign switch
        {
            "<" => value < condition.Value,
            ">" => value > condition.Value,
            "<=" => value <= condition.Value,
            ">=" => value >= condition.Value,
            "!=" => value != condition.Value,
            _ => value == condition.Value,
        };
    }

    private void Enter(AnimationState state)
    {
        Leave();
        _state = state;
        _clip = _overrides.TryGetValue(state.Clip.Name, out var other) ? AnimationClip.Find(other) ?? state.Clip : state.Clip;
        _time = 0;
        var before = _playing.Select(p => p.Value).ToList();
        _playing.Clear();
        foreach (var track in _clip.Tracks)
        {
            if (ValueOf(track) is not { } value)
                continue;
            value.Begin();
            _playing.Add((track, value));
            before.Remove(value);
        }
        before.ForEach(v => v.Rest());
        Show();
        foreach (var hook in Object.GetComponents<IStateHook>())
            hook.OnStateEnter(this, State);
    }

    private void Leave()
    {
        if (_state is null)
            return;
        var left = State;
        _state = null;
        foreach (var hook in Object.GetComponents<IStateHook>())
            hook.OnStateExit(this, left);
    }

    /// <summary>Null while there is no object of that name: pictures may be put in later.</summary>
    private AnimatedValue? ValueOf(AnimationTrack track)
    {
        var key = (track.Target, track.Property);
        if (_values.TryGetValue(key, out var known) && known.IsAlive)
            return known;
        var target = track.Target == "" ? Object : Object.Find(track.Target);
        return target is null ? null : _values[key] = new AnimatedValue(target, track.Property);
    }

    private void Show()
    {
        var again = _clip!.Loops && _clip.Seconds > 0 && _time >= _clip.Seconds;
        var time = (float)(again ? _time % _clip.Seconds : _time);
        foreach (var (track, value) in _playing)
        {
            if (value.IsAlive)
                value.Show(track, time, again);
        }
    }
}
