namespace Bandwagon.Engine;

/// <summary>Cuts all that its object and descendants paint to the object's box, with round corners or to the shape of a sprite.</summary>
public sealed class Clip : Component
{
    private float _radius;
    private string? _shape;
    private Vector2 _margin;

    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            RedrawAll();
        }
    }

    /// <summary>Name of a sprite, stretched to the box: what is below shows only where that would. It costs more than a box.</summary>
    [Names(NameKind.Sprite)]
    public string? Shape
    {
        get => _shape;
        set
        {
            _shape = value;
            RedrawAll();
        }
    }

    /// <summary>
    /// How far beyond the box it cuts, at the sides and above and below. A list that scrolls up and down needn't cut the shadows at its sides.
    /// </summary>
    public Vector2 Margin
    {
        get => _margin;
        set
        {
            _margin = value;
            RedrawAll();
        }
    }

    /// <summary>It cuts to the box itself.</summary>
    internal bool IsBox => _shape is null && _radius <= 0;

    /// <summary>Another number for another shape.</summary>
    internal int Outline => HashCode.Combine(_radius, _shape);

    /// <summary>All that can be seen through it, in own coordinates.</summary>
    internal SKRect Window(Vector2 size) => SKRect.Inflate(SKRect.Create(size.X, size.Y), _margin.X, _margin.Y);

    internal void Apply(SKCanvas canvas, Vector2 size)
    {
        if (_shape is not null)
        {
            canvas.ClipRect(SKRect.Create(size.X, size.Y));
            using var shape = Sprites.Get(_shape).Record(size);
            using var stencil = SKImageFilter.CreatePicture(shape);
            using var cut = SKImageFilter.CreateBlendMode(SKBlendMode.SrcIn, stencil);
            using var paint = new SKPaint { ImageFilter = cut };
            canvas.SaveLayer(paint);
        }
        else if (_radius > 0)
        {
            using var box = new SKRoundRect(SKRect.Create(size.X, size.Y), _radius);
            canvas.ClipRoundRect(box, antialias: true);
        }
        else
        {
            canvas.ClipRect(Window(size));
        }
    }

    private void RedrawAll()
    {
        foreach (var graphic in Object.GetComponentsInChildren<Graphic>())
            graphic.Redraw();
    }
}
