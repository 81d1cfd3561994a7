namespace Bandwagon.Engine;

/// <summary>
/// A component that paints. It is asked only when something near it changed, so whatever changes its picture calls <see cref="Redraw"/>.
/// </summary>
public abstract class Graphic : Component
{
    private SKColor _color = SKColors.White;
    private bool _greyed;
    private float _lit;
    private SKColor _wash = SKColors.Transparent;

    /// <summary>Tint: white leaves the picture as it is. Texts and plain shapes take it as their colour.</summary>
    public SKColor Color
    {
        get => _color;
        set => Set(ref _color, value);
    }

    /// <summary>Drawn without colour, as for what cannot be used.</summary>
    public bool Greyed
    {
        get => _greyed;
        set => Set(ref _greyed, value);
    }

    /// <summary>Lighter by a touch, 0 to 1, as what lies under the mouse.</summary>
    public float Lit
    {
        get => _lit;
        set => Set(ref _lit, value);
    }

    /// <summary>A colour laid over its picture, as thick as it is opaque: white lightens it, ink leaves a silhouette.</summary>
    public SKColor Wash
    {
        get => _wash;
        set => Set(ref _wash, value);
    }

    /// <summary>Catches the pointer, so that nothing behind it does.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>It loses its colours now. What has another picture for being <see cref="Greyed"/> keeps them.</summary>
    internal virtual bool TurnsGrey => _greyed;

    /// <summary>It lays its <see cref="Wash"/> over its picture itself.</summary>
    internal virtual bool WashesItself => false;

    /// <summary>What it hides ends with a whole pixel, however the box lies: it is filled without smooth edges.</summary>
    internal virtual bool HasHardEdges => false;

    /// <summary>How far it has moved all that stands on it: the text of a pressed button.</summary>
    internal virtual Vector2 Shift => default;

    /// <summary>Counts its changes.</summary>
    internal int Version { get; private set; }

    internal DrawnState Drawn { get; } = new();

    public void Redraw()
    {
        Version++;
        World.Current.StageChanged();
    }

    /// <summary>Paints in own coordinates: (0, 0) is the upper left corner of the object's box, size its extent in stage units.</summary>
    public abstract void Draw(SKCanvas canvas, Vector2 size);

    /// <summary>All that it may paint, in own coordinates: more than the box for shadows, outlines and particles.</summary>
    public virtual SKRect Reach(Vector2 size) => SKRect.Create(size.X, size.Y);

    /// <summary>The same for all that it will paint while it moves by itself.</summary>
    internal virtual SKRect WidestReach(Vector2 size) => Reach(size);

    /// <summary>A box, in own coordinates, through which nothing behind it can be seen; what lies there isn't painted at all.</summary>
    public virtual SKRect Hides(Vector2 size) => SKRect.Empty;

    /// <summary>Whether a point in own coordinates lies on it.</summary>
    public virtual bool Covers(Vector2 point, Vector2 size) => point.X >= 0 && point.Y >= 0 && point.X < size.X && point.Y < size.Y;

    /// <summary>Some of what it paints was in view when the stage was last painted: what moves all the time can rest while nobody sees it.</summary>
    public bool IsSeen => IsActive && StageRenderer.Sees(this);

    /// <summary>For properties that change the picture; false if the value was the same.</summary>
    protected bool Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        Redraw();
        return true;
    }

    /// <summary>What it looked like when it was last painted; kept by the renderer to find what must be painted anew.</summary>
    internal sealed class DrawnState
    {
        public int Pass = -1;
        public bool IsNew = true;
        public int Version;
        public SKMatrix Matrix;
        public Vector2 Size;
        public float Alpha;
        public SKRectI Clip;
        public SKRectI Bounds;
        public SKRectI Hidden;
        public int Cut;
        public Graphic? Before;
    }
}
