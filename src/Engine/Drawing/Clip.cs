namespace Bandwagon.Engine;

/// <summary>Cuts all that its object and descendants paint to the object's box, with round corners or to the shape of a sprite.</summary>
public sealed class Clip : Component
{
    private float _radius;
    private string? _shape;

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

    /// <summary>It cuts to the box itself.</summary>
    internal bool IsBox => _shape is null && _radius <= 0;

    /// <summary>Another number for another shape.</summary>
    internal int Outline => HashCode.Combine(_radius, _shape);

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
            canvas.ClipRect(SKRect.Create(size.X, size.Y));
        }
    }

    private void RedrawAll()
    {
        foreach (var graphic in Object.GetComponentsInChildren<Graphic>())
            graphic.Redraw();
    }
}
