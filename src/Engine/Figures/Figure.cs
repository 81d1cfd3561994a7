namespace Bandwagon.Engine;

/// <summary>
/// Somebody, or something, built of parts that move: <c>figure.Play("wave")</c>. It stands on the lower edge of its object's box, as large as fits,
/// and always returns to its <see cref="Idle"/> move.
/// </summary>
public sealed class Figure : Graphic
{
    /// <summary>How much of its view stays free above a high hat, for who nods and jumps in it.</summary>
    private const float Headroom = 0.045f;

    /// <summary>Seconds after which every loop has ended once, so that who rests does.</summary>
    private const float LongEnough = 60;

    /// <summary>Pictures a second of what it does by itself. Whoever asked for a move gets all that there are.</summary>
    private const int HabitFrames = 20;

    /// <summary>Pixels. Who only breathes moves less than that from one picture to the next, and needn't be painted for it.</summary>
    private const float LeastMotion = 0.35f;

    /// <summary>Pixels around its shapes.</summary>
    private const float SmoothEdge = 1.5f;

    private readonly FigurePicture _picture = new();
    private readonly Dictionary<string, string> _extra = [];
    private FigureRig? _rig;
    private FigureBody? _body;
    private PaintedPose? _painted;
    private MovePlayer? _player;
    private Liveliness? _life;
    private SKRect _view;
    private string _rigName = "";
    private string _skin = FigureRig.Original;
    private string _viewName = "";
    private string _face = "";
    private string _idle = "idle";
    private string _stance = "";
    private bool _mirrored;
    private bool _behind;
    private bool _framed;
    private bool _fitsHat;
    private bool _rests;
    private bool _isAsleep;
    private bool _hasHabit;
    private float _waited;

    /// <summary>Name of a file in assets/figures.</summary>
    [Names(NameKind.Figure)]
    public string Rig
    {
        get => _rigName;
        set
        {
            if (_rigName == value)
                return;
            _rigName = value;
            _isAsleep = true;
            Redraw();
        }
    }

    /// <summary>What it wears. A name that its rig doesn't know gives "Original"; "@anything" makes up a person, always the same for a name.</summary>
    public string Skin
    {
        get => _skin;
        set
        {
            _skin = value;
            Dress();
        }
    }

    /// <summary>The part of the figure that fills the box: "" is all of it, others are named by the rig ("portrait").</summary>
    public string View
    {
        get => _viewName;
        set
        {
            _viewName = value;
            FindView();
            Redraw();
        }
    }

    /// <summary>Who wears a high hat stands a little further away, so that all of it is in the view.</summary>
    public bool FitsHat
    {
        get => _fitsHat;
        set
        {
            _fitsHat = value;
            FindView();
            Redraw();
        }
    }

    /// <summary>An expression kept until the next one; "" is the skin's own. A move's own mouth and eyes go over it.</summary>
    public string Face
    {
        get => _face;
        set
        {
            _face = value;
            Dress();
        }
    }

    /// <summary>The looping move that it starts with.</summary>
    public string Idle
    {
        get => _idle;
        set
        {
            _idle = value;
            if (!_isAsleep)
                Play(value, loop: true);
        }
    }

    /// <summary>
    /// A move whose bones and parts go over those of every other one: who carries something keeps that arm up, whatever else happens. "" for none, and for
    /// rigs that don't know it.
    /// </summary>
    public string Stance
    {
        get => _stance;
        set
        {
            _stance = value;
            if (_isAsleep || _player is null)
                return;
            _player.Stance = value;
            Solve(0);
            Repaint();
        }
    }

    /// <summary>Moves that it makes now and then by itself in its <see cref="Idle"/> move; one named twice comes twice as often.</summary>
    public string[] Habits { get; set; } = [];

    /// <summary>Only blinks while nothing else is to be done, instead of moving all the time: for many figures at once.</summary>
    public bool Rests
    {
        get => _rests;
        set
        {
            _rests = value;
            if (_player is not null)
                _player.Rests = value;
        }
    }

    /// <summary>Looks the other way.</summary>
    public bool Mirrored
    {
        get => _mirrored;
        set
        {
            _mirrored = value;
            Redraw();
        }
    }

    /// <summary>Turns its back to us.</summary>
    public bool Behind
    {
        get => _behind;
        set
        {
            _behind = value;
            Dress();
        }
    }

    /// <summary>Cut all around its view, as a picture is by its frame. Else hats and raised hands may reach out of it, and only what lies below is cut.</summary>
    public bool Framed
    {
        get => _framed;
        set
        {
            _framed = value;
            Repaint();
        }
    }

    /// <summary>What moves it. Reading a rig takes longer than all else here, so that is done when somebody looks or asks: many are never seen.</summary>
    private MovePlayer? Awake
    {
        get
        {
            if (_isAsleep)
            {
                _isAsleep = false;
                Build();
            }
            return _player;
        }
    }

    /// <summary>As large as a unit of its drawings was last painted.</summary>
    private float PixelsInUnit => Math.Max(Drawn.Matrix.ScaleX + Math.Abs(Drawn.Matrix.SkewX), 0.1f) * ScaleIn(new Vector2(Object.Width, Object.Height));

    private SKRect ReachOfView => _framed || _rig is null ? _view : _rig.Reach(_view);

    /// <summary>Moves no more for now. For those of whom one sees next to nothing.</summary>
    public bool IsPaused { get; set; }

    /// <summary>The move that is playing.</summary>
    public string Playing => Awake?.Playing ?? "";

    /// <summary>Whether there is such a move for it.</summary>
    public bool Knows(string move) => Awake is not null && _rig!.Move(move) is not null;

    /// <summary>Starts a move at once. After one that doesn't loop it goes back to the last loop; done is called when it has run to its end.</summary>
    public void Play(string move, bool loop = false, Action? done = null)
    {
        if (Find(move) is not { } found)
            return;
        _hasHabit = false;
        _player!.Play(found, loop, done);
    }

    /// <summary>Puts one thing on over the skin, as Wear("hat", "crown"); "" takes it off again.</summary>
    public void Wear(string part, string variant)
    {
        if (variant == "")
            _extra.Remove(part);
        else
            _extra[part] = variant;
        Dress();
    }

    /// <summary>Where a bone is now, in own coordinates.</summary>
    public Vector2 PlaceOf(string bone)
    {
        var index = Awake is null ? -1 : Array.FindIndex(_rig!.Bones, b => b.Name == bone);
        return index < 0 ? new Vector2(Object.Width, Object.Height) / 2 : Point(index);
    }

    public override SKRect Reach(Vector2 size)
    {
        _ = Awake;
        return Around(size, _rig is null || Drawn.IsNew ? ReachOfView : FindPainted()); // Its drawings are read when it is first painted.
    }

    internal override SKRect WidestReach(Vector2 size)
    {
        _ = Awake;
        return Around(size, ReachOfView);
    }

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (Awake is null)
            return;
        canvas.Concat(ToBox(size));
        _picture.Draw(canvas, FindPainted, Color, Paint);
    }

    protected internal override void OnEnable() => Solve(0);

    protected internal override void Update()
    {
        if (_isAsleep || IsPaused || _player is null)
            return;
        _waited += GameTime.RealDelta;
        if (_player.IsIdle ? !IsSeen || !Cadence.IsDue(_player.Frames) : _hasHabit && !Cadence.IsDue(HabitFrames))
            return;
        if ((_player.IsResting && !HasBlinked()) || (_player.IsStill && _life!.IsStill))
            return;
        if (_player.IsIdle && Playing == _idle && Habits.Length > 0 && _life!.HasHabit(_waited))
        {
            Play(Habits[Random.Shared.Next(Habits.Length)]);
            _hasHabit = true;
        }
        Solve(_waited);
        _waited = 0;
        if (_painted!.Differs(_body!, _player.Pose, _life!.IsBlinking, LeastMotion / PixelsInUnit))
            Repaint();
    }

    protected internal override void OnDisable() => _picture.Dispose();

    /// <summary>Its eyes have closed or opened since the last time.</summary>
    private bool HasBlinked()
    {
        var before = _life!.IsBlinking;
        _life.Advance(_waited);
        _waited = 0;
        return _life.IsBlinking != before;
    }

    private void Build()
    {
        _rig = FigureRig.Get(_rigName);
        _player = _rig is null ? null : new MovePlayer(_rig) { Rests = _rests, Stance = _stance };
        _life = _rig is null ? null : new Liveliness(_rig);
        _body = _rig is null ? null : new FigureBody(_rig, Worn());
        _painted = _rig is null ? null : new PaintedPose(_rig);
        FindView();
        _picture.Changed();
        Play(_idle, loop: true);
        Solve(_rests ? LongEnough : 1);
    }

    private void Dress()
    {
        if (_isAsleep)
            return;
        if (_body is not null)
            _body.Look = Worn();
        FindView();
        Repaint();
    }

    private void FindView()
    {
        if (_isAsleep)
            return;
        _view = _rig?.View(_viewName) ?? default;
        if (_fitsHat && _body is not null)
            _view.Top = Math.Min(_view.Top, _body.Head(_player!.Pose).Top - (_view.Height * Headroom));
    }

    private Look Worn() => _rig!.Look(_skin, $"{_rig.Face(_face)} {string.Join(' ', _extra.Select(e => $"{e.Key}={e.Value}"))}", _behind);

    private void Paint(SKCanvas canvas)
    {
        _painted!.Remember(_body!, _player!.Pose, _life!.IsBlinking);
        _body!.Draw(canvas, _player!.Pose, _view, _life.IsBlinking);
    }

    /// <summary>All that it paints now.</summary>
    private SKRect FindPainted()
    {
        var painted = _body!.Bounds(_player!.Pose, _view, _life!.IsBlinking);
        var edge = SmoothEdge / PixelsInUnit;
        return SKRect.Intersect(ReachOfView, SKRect.Inflate(painted, edge, edge));
    }

    private SKRect Around(Vector2 size, SKRect reach) => SKRect.Inflate(Affine.Map(ToBox(size), reach), 1, 1);

    private void Repaint()
    {
        _picture.Changed();
        Redraw();
    }

    private Move? Find(string name)
    {
        if (Awake is null)
            return null;
        if (_rig!.Move(name) is { } move)
            return move;
        Log.Warning($"{Object.Name}: figure \"{_rigName}\" has no move \"{name}\".");
        return null;
    }

    /// <summary>Moves time on and finds where all bones are.</summary>
    private void Solve(float seconds)
    {
        if (_isAsleep || _player is null)
            return;
        _player.Advance(seconds);
        _life!.Advance(seconds);
        _life.Apply(_player.Pose);
        _body!.Solve(_player.Pose);
    }

    private SKMatrix ToBox(Vector2 size)
    {
        if (_view.Width <= 0)
            return SKMatrix.Identity;
        var scale = ScaleIn(size);
        var flip = _mirrored ? -1 : 1;
        return SKMatrix.CreateTranslation(size.X / 2, size.Y)
            .PreConcat(SKMatrix.CreateScale(scale * flip, scale))
            .PreConcat(SKMatrix.CreateTranslation(-_view.MidX, -_view.Bottom));
    }

    private float ScaleIn(Vector2 size) => Math.Min(size.X / _view.Width, size.Y / _view.Height);

    private Vector2 Point(int bone)
    {
        var place = _body!.Place(bone);
        var point = ToBox(new Vector2(Object.Width, Object.Height)).MapPoint(place.X, place.Y);
        return new Vector2(point.X, point.Y);
    }
}
