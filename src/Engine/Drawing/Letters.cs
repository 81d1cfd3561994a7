namespace Bandwagon.Engine;

/// <summary>
/// A text whose letters move singly while their outlines stay behind all of them. Each letter has an object below this one that is at rest in its
/// place, so all that moves objects moves letters: <c>word.Each[0].RotateTo(20, 0.3f)</c>, or an <see cref="Animation"/> for one after the other.
/// </summary>
public sealed class Letters : Text
{
    private readonly List<SceneObject> _each = [];
    private SKMatrix[] _places = [];
    private string _shown = "";
    private float _time;

    /// <summary>Name of a file in assets/animations, which every letter plays when it appears; "" shows all at once.</summary>
    [Names(NameKind.Animation)]
    public string Animation { get; set; } = "";

    /// <summary>Seconds from one letter to the next.</summary>
    public float Gap { get; set; } = 0.07f;

    /// <summary>Pictures a second of their motion; a slow wave needs fewer than 60.</summary>
    public int Frames { get; set; } = 60;

    /// <summary>What moves the letters, from the first to the last.</summary>
    public IReadOnlyList<SceneObject> Each => _each;

    private protected override bool IsApart => true;

    /// <summary>Lets the letters come again.</summary>
    public void Play()
    {
        _each.ForEach(o => o.Destroy());
        _each.Clear();
        _shown = Value;
        _time = 0;
        var count = Fit(new Vector2(Object.Width, Object.Height)).Parts.Count;
        for (var i = 0; i < count; i++)
        {
            var letter = new SceneObject($"{i}", Object, active: Animation == "").Place(new Vector2(0.5f), Vector2.Zero);
            letter.IgnoresLayout = true;
            if (Animation != "")
                letter.AddComponent<Animator>(a => a.Animation = Animation);
            _each.Add(letter);
        }
        _places = new SKMatrix[count];
        Place();
    }

    public override SKRect Reach(Vector2 size)
    {
        var reach = base.Reach(size);
        var layout = Fit(size);
        if (layout.Parts.Count != _places.Length)
            return reach;
        var origin = Origin(layout, size);
        var edge = TextPainter.Edge(Look) + (layout.Height / 3); // Below its line a letter hangs, and some accents stand above its box.
        for (var i = 0; i < _places.Length; i++)
        {
            var letter = _places[i].MapRect(SKRect.Inflate(layout.Parts[i].Box, edge, edge));
            letter.Offset(origin.X, origin.Y);
            reach.Union(letter);
        }
        return reach;
    }

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var layout = Fit(size);
        var origin = Origin(layout, size);
        canvas.Translate(origin.X, origin.Y);
        TextPainter.Draw(canvas, layout, Look, Color, layout.Parts.Count == _places.Length ? _places : null);
    }

    protected internal override void OnEnable()
    {
        Object.LayoutNow();
        Play();
    }

    protected internal override void Update()
    {
        if (_shown != Value)
            Play();
        if (Animation == "" || _each.Count == 0 || _each[^1].ActiveSelf)
            return;
        for (var i = 0; i < _each.Count && i * Gap <= _time; i++)
            _each[i].SetActive(true);
        _time += GameTime.RealDelta;
    }

    protected internal override void LateUpdate()
    {
        if (Frames >= 60 || Cadence.IsDue(Frames))
            Place();
    }

    /// <summary>Sees where the letters' objects are now.</summary>
    private void Place()
    {
        var layout = Fit(new Vector2(Object.Width, Object.Height));
        if (layout.Parts.Count != _places.Length)
            return;
        var moved = false;
        for (var i = 0; i < _places.Length; i++)
        {
            var (letter, box) = (_each[i], layout.Parts[i].Box);
            var place = !letter.ActiveSelf ? SKMatrix.CreateScale(0, 0)
                : SKMatrix.CreateTranslation(box.MidX + letter.Position.X, box.MidY + letter.Position.Y)
                    .PreConcat(SKMatrix.CreateRotationDegrees(letter.Rotation))
                    .PreConcat(SKMatrix.CreateScale(letter.Scale.X, letter.Scale.Y))
                    .PreConcat(SKMatrix.CreateTranslation(-box.MidX, -box.MidY));
            moved |= place != _places[i];
            _places[i] = place;
        }
        if (moved)
            Redraw();
    }
}
