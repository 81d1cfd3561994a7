namespace Bandwagon.Engine;

/// <summary>Plays a figure's moves one after the other, each flowing into the next. When nothing else is left it goes back to its last loop.</summary>
internal sealed class MovePlayer(FigureRig rig)
{
    private const float BlendSeconds = 0.18f;

    private readonly Pose _before = new(rig.Bones.Length, rig.Parts.Length);
    private Move? _loop;
    private Turn _turn;
    private string _stance = "";
    private Move? _over;
    private float _time;
    private float _sinceStart = BlendSeconds;

    public Pose Pose { get; } = new(rig.Bones.Length, rig.Parts.Length);

    /// <summary>The move that is playing; "" before the first.</summary>
    public string Playing => _turn.Move is null ? "" : _turn.Move.Name;

    /// <summary>Pictures a second that the playing loop needs.</summary>
    public int Frames => _turn.Move?.Frames ?? 15;

    /// <summary>
    /// A move that goes over all others, as of an arm that carries something. For some moves there may be another way to do so, named "stance_move".
    /// </summary>
    public string Stance
    {
        get => _stance;
        set
        {
            if (_stance == value)
                return;
            _before.CopyFrom(Pose);
            (_stance, _sinceStart) = (value, 0);
            FindOver();
        }
    }

    /// <summary>No one-shot is playing, and nothing is blending.</summary>
    public bool IsIdle => (_turn.Move is null || _turn.Loop) && _sinceStart >= BlendSeconds;

    public bool IsStill => IsIdle && _turn.Move is { IsStill: true } && _over is null;

    /// <summary>A loop ends where it began, and waits there.</summary>
    public bool Rests { get; set; }

    public bool IsResting => Rests && IsIdle && _time == 0;

    /// <summary>Starts it now; what was playing is dropped.</summary>
    public void Play(Move move, bool loop, Action? done) => Start(new Turn(move, loop, done));

    public void Advance(float seconds)
    {
        _time += seconds;
        _sinceStart += seconds;
        if (Rests && _turn is { Loop: true, Move: { } loop } && _time >= loop.Seconds)
            _time = 0;
        var done = _turn.Done;
        var over = _turn.Move is { } playing && !_turn.Loop && _time >= playing.Seconds;
        if (over)
        {
            if (_loop is not null)
                Start(new Turn(_loop, true, null));
            else
                _turn = new Turn(null, true, null);
        }
        Pose.Clear();
        _turn.Move?.Apply(_turn.Loop ? _time % _turn.Move.Seconds : _time, Pose);
        _over?.Apply(_time % _over.Seconds, Pose);
        if (_sinceStart < BlendSeconds)
            Pose.Blend(_before, 1 - Ease.InOutSine(_sinceStart / BlendSeconds));
        if (over && done is not null)
            done();
    }

    private void Start(Turn turn)
    {
        _before.CopyFrom(Pose);
        if (turn.Loop)
            _loop = turn.Move;
        (_turn, _time, _sinceStart) = (turn, 0, 0);
        FindOver();
    }

    private void FindOver() => _over = _stance == "" ? null : rig.Move($"{_stance}_{Playing}") ?? rig.Move(_stance);

    private readonly record struct Turn(Move? Move, bool Loop, Action? Done);
}
