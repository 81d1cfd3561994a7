namespace Bandwagon.Engine;

/// <summary>From where a partly filled image grows.</summary>
public enum FillFrom
{
    Left,
    Bottom,

    /// <summary>Clockwise around its centre, from the top: for what is cooling down.</summary>
    Clock,
}

/// <summary>A picture by name, stretched to the object's box.</summary>
public class Image : Graphic, IMeasured
{
    private string _sprite = "";
    private float _pressed;
    private float _aside;
    private float _fill = 1;
    private FillFrom _fillFrom;
    private bool _keepAspect;
    private bool _mirrored;

    /// <summary>Name of the sprite; "" draws nothing.</summary>
    [Names(NameKind.Sprite)]
    public string Sprite
    {
        get => _sprite;
        set
        {
            if (Set(ref _sprite, value))
                Object.ContentChanged();
        }
    }

    /// <summary>How far a button's face has sunk onto its lip, 0 to 1.</summary>
    public float Pressed
    {
        get => _pressed;
        set => Set(ref _pressed, value);
    }

    /// <summary>How far it is pushed to the side with all that stands on it, in stage units: for what shakes.</summary>
    public float Aside
    {
        get => _aside;
        set => Set(ref _aside, value);
    }

    /// <summary>How much of it is there, 0 to 1. What keeps its corners gets shorter with round ends, other pictures are cut.</summary>
    public float Fill
    {
        get => _fill;
        set => Set(ref _fill, Math.Clamp(value, 0, 1));
    }

    public FillFrom FillFrom
    {
        get => _fillFrom;
        set => Set(ref _fillFrom, value);
    }

    /// <summary>Keeps the proportions of the picture, in the middle of the box.</summary>
    public bool KeepAspect
    {
        get => _keepAspect;
        set => Set(ref _keepAspect, value);
    }

    public bool Mirrored
    {
        get => _mirrored;
        set => Set(ref _mirrored, value);
    }

    /// <summary>Size of the picture itself, in stage units.</summary>
    public Vector2 NaturalSize => _sprite == "" ? Vector2.Zero : Sprites.Get(_sprite).Size;

    internal override Vector2 Shift => new(_aside, _pressed == 0 || _sprite == "" ? 0 : _pressed * Shown.Sink);

    internal override bool TurnsGrey => Greyed && (_sprite == "" || Sprites.Get(_sprite).Off == "");

    /// <summary>What is switched off may have a picture of its own.</summary>
    private Sprite Shown => Sprites.Get(Greyed && !TurnsGrey ? Sprites.Get(_sprite).Off : _sprite);

    public Vector2 Measure(Vector2 room) => NaturalSize;

    public override SKRect Reach(Vector2 size)
    {
        var margin = _sprite == "" ? 0 : Shown.Margin + 1;
        return new SKRect(_aside - margin, -margin, _aside + size.X + margin, size.Y + margin);
    }

    public override SKRect Hides(Vector2 size)
    {
        if (_sprite == "" || _fill < 1 || _pressed > 0 || Color.Alpha < 255)
            return SKRect.Empty;
        var edge = Shown.Edge;
        return edge * 2 < Math.Min(size.X, size.Y) ? new SKRect(edge, edge, size.X - edge, size.Y - edge) : SKRect.Empty;
    }

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (_sprite == "" || _fill <= 0 || Color.Alpha == 0)
            return;
        var sprite = Shown;
        var box = BoxFor(sprite, size);
        canvas.Translate(_aside, 0);
        if (_mirrored)
            canvas.Scale(-1, 1, size.X / 2, 0);
        if (_fill < 1)
            box = Part(canvas, sprite, box);
        sprite.Draw(canvas, box, _pressed, Color, Zoom());
    }

    private SKRect BoxFor(Sprite sprite, Vector2 size)
    {
        if (!_keepAspect || sprite.Stretches)
            return SKRect.Create(size.X, size.Y);
        var own = sprite.Size * Math.Min(size.X / sprite.Size.X, size.Y / sprite.Size.Y);
        return SKRect.Create((size.X - own.X) / 2, (size.Y - own.Y) / 2, own.X, own.Y);
    }

    private SKRect Part(SKCanvas canvas, Sprite sprite, SKRect box)
    {
        var wide = box.Width * _fill;
        var high = box.Height * _fill;
        switch (_fillFrom)
        {
            case FillFrom.Left when sprite.Stretches:
                return SKRect.Create(box.Left, box.Top, Math.Max(wide, Math.Min(box.Height, box.Width)), box.Height);
            case FillFrom.Left:
                canvas.ClipRect(SKRect.Create(box.Left, box.Top, wide, box.Height));
                return box;
            case FillFrom.Bottom:
                canvas.ClipRect(new SKRect(box.Left, box.Bottom - high, box.Right, box.Bottom));
                return box;
            default:
                using (var path = new SKPathBuilder())
                {
                    var around = SKRect.Inflate(box, box.Width, box.Height);
                    path.MoveTo(box.MidX, box.MidY);
                    path.ArcTo(around, -90, 360 * _fill, false);
                    path.Close();
                    using var wedge = path.Detach();
                    canvas.ClipPath(wedge, antialias: true);
                }
                return box;
        }
    }

    /// <summary>How much the objects above enlarge it at this moment. What is shown as one picture is painted there in its own size.</summary>
    private float Zoom()
    {
        var zoom = 1f;
        for (var o = Object; o is { OnePicture: null }; o = o.Parent!)
            zoom *= MathF.Abs(o.Scale.X);
        return zoom;
    }
}
