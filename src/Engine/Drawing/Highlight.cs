namespace Bandwagon.Engine;

/// <summary>
/// Shows another object, with all below it, once more: in its own place, but in front of whatever lies between. So one thing stays bright while a shade
/// covers the rest, wherever its list scrolls. It is used where it is; this only paints.
/// </summary>
public sealed class Highlight : Graphic
{
    private SceneObject? _of;

    /// <summary>What is shown again; null for nothing.</summary>
    public SceneObject? Of { get => _of; set => Set(ref _of, value); }

    /// <summary>Where that is painted now, in pixels. It can be scrolled out of view, or on a page that isn't shown.</summary>
    internal SKRectI Area
    {
        get
        {
            if (_of == null || !_of.IsActive || _of.Holds(Object))
                return SKRectI.Empty;
            for (var o = _of.Parent; o is not null && !o.Holds(Object); o = o.Parent)
            {
                if (o.PaintedArea.IsEmpty)
                    return SKRectI.Empty;
            }
            return _of.PaintedArea;
        }
    }

    public override bool Covers(Vector2 point, Vector2 size) => false;

    /// <summary>The renderer does it: only it knows how.</summary>
    public override void Draw(SKCanvas canvas, Vector2 size)
    {
    }
}
