/*
 * Plays an effect by keeping a list of particles in the object's own coordinates. Each Update
 * saves up real time and, when a step is due, emits, moves, measures the reach and asks for a
 * redraw. Draw changes no particle: it turns their state into device pixels and stamps them on the
 * shared canvas. Play and Stop hand on to the next systems below, which do the same for theirs.
 */
namespace Bandwagon.Engine;

/// <summary>Coins, stars and confetti from an effect file. Systems below it in the scene play and stop with it.</summary>
public sealed class ParticleSystem : Graphic
{
    /// <summary>One for all, as they are drawn one after the other.</summary>
    private static readonly ParticleCanvas s_canvas = new();

    /// <summary>
    /// In no lasting order: a dead particle's slot is filled with the last one.
    /// </summary>
    private readonly List<Particle> _particles = [];
    private EffectFile _file = new();
    private Random _chance = Random.Shared;
    private string _effect = "";
    /// <summary>
    /// Particles due for each emitter, with the fraction carried over: a rate of 20 owes a third in
    /// a step of 1/60 s, so one is born about every third step.
    /// </summary>
    private float[] _owed = [];
    private float _time;
    /// <summary>
    /// Real time since the last step, so that frames skipped for a slower effect still count.
    /// </summary>
    private float _waited;
    private Vector2 _origin;
    private SKRect _reach;

    /// <summary>Names of all effects that there are.</summary>
    public static IEnumerable<string> EffectNames => EffectFile.Names;

    /// <summary>Name of a file in assets/particles.</summary>
    [Names(NameKind.Effect)]
    public string Effect
    {
        get => _effect;
        set
        {
            (_effect, _file) = (value, EffectFile.Get(value));
            // Indexed like the file's emitters, so both must change together. Particles in flight
            // hold their own emitter and finish by the old rules.
            _owed = new float[_file.Emitters.Length];
        }
    }

    /// <summary>Plays whenever it becomes active.</summary>
    public bool AutoPlay { get; set; } = true;

    /// <summary>The same number gives the same particles; 0 chooses anew each time.</summary>
    public int Seed { get; set; }

    /// <summary>Where particles fly whose emitter says so, wherever that is on the stage: a counter that they fill.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>One of them has reached the target.</summary>
    public Callbacks OnArrive { get; } = new();

    /// <summary>Seconds for which it gives out particles.</summary>
    public float Duration => _file.Seconds;

    /// <summary>Seconds until the last particle of one round is gone.</summary>
    public float WholeDuration => _file.Seconds + _file.Emitters.Select(e => e.Life[1]).DefaultIfEmpty().Max();

    /// <summary>It gives out particles, or some are still flying.</summary>
    public bool IsPlaying => IsEmitting || _particles.Count > 0;

    public bool IsEmitting { get; private set; }

    public int Count => _particles.Count;

    /// <summary>Starts from the beginning; what still flies goes on.</summary>
    public void Play()
    {
        // A new generator on every Play, so a seeded effect begins the same row of numbers again.
        _chance = Seed == 0 ? Random.Shared : new Random(Seed);
        _time = 0;
        Array.Clear(_owed);
        IsEmitting = _file.Emitters.Length > 0;
        foreach (var child in Below())
            child.Play();
    }

    /// <summary>Gives out no more; with clear what flies is gone too.</summary>
    public void Stop(bool clear = false)
    {
        IsEmitting = false;
        if (clear)
        {
            _particles.Clear();
            Redraw();
        }
        foreach (var child in Below())
            child.Stop(clear);
    }

    public override SKRect Reach(Vector2 size) => _reach;

    public override bool Covers(Vector2 point, Vector2 size) => false;

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var matrix = canvas.TotalMatrix;
        // Root of the determinant: the mean stretch, which turning leaves alone. A scale of 2 by 2
        // gives 2, one of 4 by 1 gives 2 as well.
        var scale = MathF.Sqrt(MathF.Abs((matrix.ScaleX * matrix.ScaleY) - (matrix.SkewX * matrix.SkewY)));
        var area = SKRectI.Intersect(SKRectI.Ceiling(matrix.MapRect(_reach), true), canvas.DeviceClipBounds);
        if (area.Width <= 0 || area.Height <= 0)
            return;
        // Area and places are already device pixels; with the matrix left on, the picture would be
        // transformed twice.
        canvas.ResetMatrix();
        s_canvas.Begin(area);
        foreach (ref readonly var p in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_particles))
        {
            var age = p.Age / p.Life;
            var pixels = p.Size * p.Emitter.SizeAt(age) * scale;
            // Too small to see, and Stamp divides by this size.
            if (pixels < 1)
                continue;
            var place = matrix.MapPoint(p.Shown.X, p.Shown.Y);
            var side = p.Sprite.Picture(p.Color, pixels, out var picture);
            // Flip counts half turns: 0 is the full face, 0.5 the edge. The floor of 0.14 keeps
            // the edge visible and Stamp from dividing by zero.
            var width = p.Sprite.Flips ? Math.Max(0.14f, MathF.Abs(MathF.Cos(p.Flip * MathF.PI))) : 1;
            s_canvas.Stamp(picture, side, place.X, place.Y, pixels, width, p.Sprite.Upright ? 0 : p.Angle, p.Emitter.FadeAt(age));
        }
        s_canvas.DrawOn(canvas);
    }

    protected internal override void OnEnable()
    {
        // Taken afresh, or the way moved while disabled would count as movement in the first step.
        _origin = Origin();
        if (AutoPlay && _effect != "")
            Play();
    }

    protected internal override void OnDisable()
    {
        IsEmitting = false;
        _particles.Clear();
    }

    protected internal override void Update()
    {
        if (!IsPlaying)
            return;
        // Born places particles by shares of the box, and with no width they would all start at
        // the left edge.
        if (Object.Width == 0)
            Object.LayoutNow();
        _waited += GameTime.RealDelta;
        if (_file.Frames < 60 && !Cadence.IsDue(_file.Frames))
            return;
        // After a stall of two seconds the effect goes on by only 0.1 s; the rest is dropped, so
        // no flood of particles follows.
        var seconds = Math.Min(_waited, 0.1f);
        _waited = 0;
        // Emit comes before Move because a newborn has no Shown until Move sets it. Move also
        // removes one with no life before Draw could divide by it.
        if (IsEmitting)
            Emit(seconds);
        Move(seconds);
        FindReach();
        Redraw();
    }

    /// <summary>
    /// Only systems whose nearest system above is this one. Deeper ones are reached through their
    /// own parent system, so none is started twice.
    /// </summary>
    private IEnumerable<ParticleSystem> Below() =>
        Object.Children.SelectMany(c => c.GetComponentsInChildren<ParticleSystem>(includeInactive: true))
            .Where(s => s.Object.Parent!.GetComponentInParent<ParticleSystem>() == this);

    private Vector2 Origin() => new(Object.Box.Left, Object.Box.Top);

    private void Emit(float seconds)
    {
        var before = _time;
        _time += seconds;
        for (var i = 0; i < _file.Emitters.Length; i++)
        {
            var emitter = _file.Emitters[i];
            // Only the part of the step inside the duration counts: with 0.05 s left, a step of
            // 0.1 s owes half its particles.
            _owed[i] += emitter.Rate * Math.Min(seconds, Math.Max(0, Duration - before));
            foreach (var (time, count) in emitter.BurstList)
            {
                // Start included, end not, so a burst on the border of two steps fires once, and
                // one at time 0 fires in the first step.
                if (time >= before && time < _time)
                    _owed[i] += count;
            }
            for (; _owed[i] >= 1; _owed[i]--)
                _particles.Add(Born(emitter));
        }
        if (_time < Duration)
            return;
        IsEmitting = _file.Loop;
        _time = 0;
    }

    /// <summary>
    /// The order of the random draws is part of what a seed gives: adding, dropping or moving one
    /// changes the look of seeded effects.
    /// </summary>
    private Particle Born(EmitterFile emitter)
    {
        var (sin, cos) = MathF.SinCos(Any(emitter.Angle) * MathF.PI / 180);
        var place = emitter.Place;
        var color = Theme.Color(emitter.Colors[_chance.Next(emitter.Colors.Length)]);
        return new Particle
        {
            Emitter = emitter,
            Sprite = ParticleSprite.Get(emitter.Sprites[_chance.Next(emitter.Sprites.Length)]),
            Color = Color == SKColors.White ? color : Tinted(color),
            Place = new Vector2(
                Object.Width * (place[0] + (place[2] * (_chance.NextSingle() - 0.5f))),
                Object.Height * (place[1] + (place[3] * (_chance.NextSingle() - 0.5f)))),
            Speed = new Vector2(cos, sin) * Any(emitter.Speed),
            Life = Any(emitter.Life),
            Size = Any(emitter.Size),
            Angle = _chance.NextSingle() * 360,
            Spin = Any(emitter.Spin),
            Flip = _chance.NextSingle() * 2,
        };
    }

    /// <summary>
    /// A single number serves as both ends and is a fixed value. For [100, 300] a draw of 0.25
    /// gives 150.
    /// </summary>
    private float Any(float[] range) => range[0] + ((range[^1] - range[0]) * _chance.NextSingle());

    /// <summary>
    /// Multiplies channel by channel, so white changes nothing: 200 under 128 becomes 100. The
    /// result is opaque.
    /// </summary>
    private SKColor Tinted(SKColor color) =>
        new((byte)(color.Red * Color.Red / 255), (byte)(color.Green * Color.Green / 255), (byte)(color.Blue * Color.Blue / 255));

    private void Move(float seconds)
    {
        var origin = Origin();
        var moved = origin - _origin;
        _origin = origin;
        var target = Aim();
        var arrived = 0;
        // Backwards, so that the particle swapped into a freed slot has already had its step.
        for (var i = _particles.Count - 1; i >= 0; i--)
        {
            var p = _particles[i];
            var emitter = p.Emitter;
            p.Age += seconds;
            if (p.Age >= p.Life)
            {
                _particles[i] = _particles[^1];
                _particles.RemoveAt(_particles.Count - 1);
                arrived += emitter.Homing > 0 && target is not null ? 1 : 0;
                continue;
            }
            p.Speed.Y += emitter.Gravity * seconds;
            // Exponential, so the loss hardly depends on step length: a drag of 1 leaves about 37%
            // after a second, in few steps or many.
            p.Speed *= MathF.Exp(-emitter.Drag * seconds);
            p.Angle += p.Spin * seconds;
            p.Flip += MathF.Abs(p.Spin) * seconds / 180;
            p.Place += p.Speed * seconds;
            if (emitter.Flutter > 0)
                p.Place.X += MathF.Sin((p.Age * 5) + p.Life + p.Size) * emitter.Flutter * seconds;
            // Places are relative to the object, so taking off its movement lets the particle
            // stand still on the outside.
            if (emitter.Trails)
                p.Place -= moved;
            // Place flies on freely and only Shown is drawn towards the goal. With a homing of 2
            // it is a quarter of the way there at half its life, and the share nears 1 at the end.
            p.Shown = emitter.Homing > 0 && target is { } goal ? Vector2.Lerp(p.Place, goal, MathF.Pow(p.Age / p.Life, emitter.Homing)) : p.Place;
            // The struct was changed as a copy and must be written back.
            _particles[i] = p;
        }
        // Raised after the loop, so a handler that calls Stop(true) doesn't empty the list in the
        // middle of it.
        for (; arrived > 0; arrived--)
            OnArrive.Raise();
    }

    /// <summary>The middle of the target in own coordinates; null without one.</summary>
    private Vector2? Aim()
    {
        // A matrix that can't be inverted, as at scale 0, counts as no target: particles fly
        // freely and report no arrival.
        if (Target == null || !Object.StageMatrix.TryInvert(out var fromStage))
            return null;
        var target = fromStage.MapPoint(Target.StageRect.MidX, Target.StageRect.MidY);
        return new Vector2(target.X, target.Y);
    }

    private void FindReach()
    {
        _reach = SKRect.Empty;
        foreach (ref readonly var p in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_particles))
        {
            var half = (p.Size / 2) + 2;
            var box = new SKRect(p.Shown.X - half, p.Shown.Y - half, p.Shown.X + half, p.Shown.Y + half);
            // The first box replaces the empty one, as a union with it would stretch to the
            // origin. With no particles the reach stays empty and Draw returns early.
            _reach = _reach.IsEmpty ? box : SKRect.Union(_reach, box);
        }
    }

    private struct Particle
    {
        public EmitterFile Emitter;
        public ParticleSprite Sprite;
        public SKColor Color;
        public Vector2 Place;
        public Vector2 Shown;
        public Vector2 Speed;
        public float Age;
        public float Life;
        public float Size;
        public float Angle;
        public float Spin;
        public float Flip;
    }
}
