namespace Bandwagon.Engine;

/// <summary>
/// What all layouts share. They place the active children that don't ignore layouts. Switched off, a layout leaves everything where it is;
/// switched on again, it puts everything back in order.
/// </summary>
public abstract class Layout : Component, ILayout
{
    private readonly List<SceneObject> _placed = [];
    private Vector4 _padding;
    private Align _align = Align.Centre;

    /// <summary>Free margins: left, top, right, bottom.</summary>
    public Vector4 Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Where children stand across the direction of the layout.</summary>
    public Align Align { get => _align; set => Set(ref _align, value); }

    public abstract Vector2 Measure(Vector2 room);

    public abstract void Arrange(Vector2 size);

    protected internal override void OnEnable() => Object.LayoutChanged();

    protected Vector2 Corner => new(_padding.X, _padding.Y);

    protected Vector2 Margins => new(_padding.X + _padding.Z, _padding.Y + _padding.W);

    /// <summary>The children to place. The list is used again by the next call.</summary>
    protected List<SceneObject> Placed()
    {
        _placed.Clear();
        foreach (var child in Object.ChildList)
        {
            if (child.ActiveSelf && !child.IgnoresLayout)
                _placed.Add(child);
        }
        return _placed;
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Object.LayoutChanged();
    }

    /// <summary>How much of the free room lies before something.</summary>
    protected static float Before(Align align, float free) => align switch
    {
        Align.Centre => free / 2,
        Align.End => free,
        _ => 0,
    };
}
