namespace Bandwagon.Engine;

/// <summary>Cuts all that its object and descendants paint to the object's box, with round corners or to a shape of one's own.</summary>
public sealed class Clip : Component
{
    private float _radius;
    private Func<Vector2, SKPath>? _shape;

    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            World.Current.StageChanged();
        }
    }

    /// <summary>Makes the shape for a size; it replaces the box.</summary>
    public Func<Vector2, SKPath>? Shape
    {
        get => _shape;
        set
        {
            _shape = value;
            World.Current.StageChanged();
        }
    }

    internal void Apply(SKCanvas canvas, Vector2 size)
    {
        if (_shape is not null)
        {
            using var path = _shape(size);
            canvas.ClipPath(path, antialias: true);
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
}
