namespace Bandwagon.Engine;

/// <summary>
/// People in rows, the first one on the lower edge of the box and smaller ones behind, up to its upper edge. They are painted once, a few in each
/// frame, and kept as a picture: from then on a hundred of them cost no more than one image. The same seed gives the same people.
/// </summary>
public sealed class Crowd : Graphic
{
    /// <summary>Nobody stands straight behind another, nor in line.</summary>
    private const float Disorder = 0.16f;

    private const double MillisecondsInFrame = 2;

    private readonly CrowdPicture _picture = new();
    private string[] _people = ["candidate", "candidate_woman"];
    private string[] _moves = ["idle"];
    private string[] _faces = [""];
    private int _seed = 1;
    private int _most;
    private float _near = 120;
    private float _far = 60;
    private float _room = 0.62f;
    private bool _behind;
    private bool _mirrored;

    /// <summary>Files of assets/figures whose people come, each made up by chance.</summary>
    public string[] People
    {
        get => _people;
        set => Change(ref _people, value);
    }

    /// <summary>What they are doing as they stand there; one named twice is seen twice as often.</summary>
    public string[] Moves
    {
        get => _moves;
        set => Change(ref _moves, value);
    }

    public string[] Faces
    {
        get => _faces;
        set => Change(ref _faces, value);
    }

    public int Seed
    {
        get => _seed;
        set => Change(ref _seed, value);
    }

    /// <summary>No more people than this, the nearest first and those in the middle; 0 fills the box.</summary>
    public int Most
    {
        get => _most;
        set => Change(ref _most, value);
    }

    /// <summary>Height of those in front.</summary>
    public float Near
    {
        get => _near;
        set => Change(ref _near, value);
    }

    /// <summary>Height of those furthest away.</summary>
    public float Far
    {
        get => _far;
        set => Change(ref _far, value);
    }

    /// <summary>From one to the next, as a share of their height.</summary>
    public float Room
    {
        get => _room;
        set => Change(ref _room, value);
    }

    /// <summary>They turn their backs to us.</summary>
    public bool Behind
    {
        get => _behind;
        set => Change(ref _behind, value);
    }

    /// <summary>Begins on the right instead of the left, so that a wider box adds people on its other side.</summary>
    public bool Mirrored
    {
        get => _mirrored;
        set => Change(ref _mirrored, value);
    }

    internal override bool WashesItself => true;

    public override SKRect Reach(Vector2 size) => size.X <= 0 ? SKRect.Empty : new SKRect(-_near / 2, -Math.Max(_far, _near / 2), size.X + (_near / 2), size.Y);

    public override bool Covers(Vector2 point, Vector2 size) => false;

    public override void Draw(SKCanvas canvas, Vector2 size) => _picture.Draw(canvas, Reach(size), (Color, Wash), () => Gather(size));

    /// <summary>Lets some more of them come.</summary>
    protected internal override void Update()
    {
        if (_picture.IsWaiting && IsSeen && _picture.Paint(MillisecondsInFrame))
            Redraw();
    }

    protected internal override void OnDisable() => _picture.Dispose();

    private void Change<T>(ref T field, T value)
    {
        field = value;
        _picture.Changed();
        Redraw();
    }

    /// <summary>Who stands where, the nearest first.</summary>
    private Stack<Action<SKCanvas>> Gather(Vector2 size)
    {
        var people = new Stack<Action<SKCanvas>>();
        var (feet, height) = (size.Y, _near);
        for (var row = 0; feet - (height * 0.6f) > 0; row++)
        {
            var step = height * _room;
            foreach (var x in PlacesInRow(size.X, step, isEven: row % 2 == 0))
            {
                if (_most > 0 && people.Count == _most)
                    return people;
                var (place, tall, number) = (new Vector2(_mirrored ? size.X - x : x, feet), height, (row * 1000) + (int)(x / step));
                people.Push(canvas => DrawPerson(canvas, place, tall, number));
            }
            feet -= height * 0.42f;
            height = Math.Max(_far, height * 0.87f);
        }
        return people;
    }

    private IEnumerable<float> PlacesInRow(float width, float step, bool isEven)
    {
        var places = new List<float>();
        for (var x = step * (isEven ? 0.45f : 0.95f); x < width + (step * 0.4f); x += step)
            places.Add(x);
        return _most > 0 ? places.OrderBy(x => MathF.Abs(x - (width / 2))) : places;
    }

    private void DrawPerson(SKCanvas canvas, Vector2 feet, float height, int number)
    {
        var chance = new Random((_seed * 7919) + number);
        T Any<T>(T[] from) => from[chance.Next(from.Length)];
        if (FigureRig.Get(Any(_people)) is not { } rig)
            return;
        feet += new Vector2(chance.NextSingle() - 0.5f, chance.NextSingle()) * Disorder * height;
        var view = rig.View("");
        var width = height * view.Width / view.Height;
        new FigureStill(rig, $"@{_seed}.{number}", Any(_faces), Any(_moves), _behind)
            .Draw(canvas, view, SKRect.Create(feet.X - (width / 2), feet.Y - height, width, height));
    }
}
