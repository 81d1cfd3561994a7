namespace Bandwagon.Engine;

/// <summary>
/// Paints the world on a surface that keeps its picture, and only where something changed. The same code paints on the processor and with OpenGL.
/// </summary>
public sealed class StageRenderer
{
    private const int MaxAreas = 12;

    private static readonly SKColorFilter s_grey = SKColorFilter.CreateColorMatrix(
    [
        0.25f, 0.49f, 0.10f, 0, 0.19f,
        0.25f, 0.49f, 0.10f, 0, 0.21f,
        0.25f, 0.49f, 0.10f, 0, 0.26f,
        0, 0, 0, 1, 0,
    ]);

    private static StageRenderer? s_last;

    private readonly List<SKRectI> _areas = [];
    private List<Graphic> _drawn = [];
    private List<Graphic> _drawnBefore = [];
    private Graphic? _before;
    private World? _world;
    private SKRectI _whole;
    private float _scale;
    private int _stageVersion = -1;
    private int _pass;

    /// <summary>Behind everything.</summary>
    public SKColor BackColor { get; set; } = new(0x14, 0x22, 0x4F);

    /// <summary>Shares of the surface painted in the last call, 0 where nothing had changed.</summary>
    public float PaintedShare { get; private set; }

    /// <summary>What the last call that painted has painted, in pixels.</summary>
    public IReadOnlyList<SKRectI> PaintedAreas => _areas;

    /// <summary>Paints what changed since the last call; true if anything did. The surface must still hold the last picture, unless everything is asked for.</summary>
    public bool Draw(World world, SKCanvas canvas, int width, int height, bool everything = false)
    {
        var scale = width / world.StageSize.X;
        var whole = SKRectI.Create(width, height);
        // What was last drawn is noted on the graphics themselves, so another renderer's work there makes ours stale.
        everything |= !ReferenceEquals(s_last, this) || !ReferenceEquals(world, _world) || scale != _scale || whole != _whole;
        if (!everything && world.StageVersion == _stageVersion)
        {
            PaintedShare = 0;
            return false;
        }
        (s_last, _world, _scale, _whole, _stageVersion) = (this, world, scale, whole, world.StageVersion);
        FindChanges();
        if (everything)
        {
            _areas.Clear();
            _areas.Add(whole);
        }
        PaintedShare = _areas.Sum(a => (float)a.Width * a.Height) / ((float)width * height);
        if (_areas.Count == 0)
            return false;
        using var region = new SKRegion();
        foreach (var area in _areas)
            region.Op(area, SKRegionOperation.Union);
        canvas.Save();
        canvas.ClipRegion(region);
        canvas.Clear(BackColor);
        canvas.Scale(scale);
        foreach (var root in world.RootList)
            Paint(root, canvas);
        canvas.Restore();
        return true;
    }

    /// <summary>Whether a graphic was in view when its world was last painted; true where nobody paints it but for single pictures.</summary>
    internal static bool Sees(Graphic graphic) => s_last is not { _pass: > 1 } last || !ReferenceEquals(last._world, World.Current)
        || (graphic.Drawn.Pass == last._pass && !graphic.Drawn.Bounds.IsEmpty);

    private void FindChanges()
    {
        _pass++;
        _areas.Clear();
        (_drawn, _drawnBefore) = (_drawnBefore, _drawn);
        _drawn.Clear();
        _before = null;
        foreach (var root in _world!.RootList)
            Visit(root, SKMatrix.CreateScale(_scale, _scale), 1, _whole);
        foreach (var graphic in _drawnBefore)
        {
            if (graphic.Drawn.Pass == _pass)
                continue;
            Add(graphic.Drawn.Bounds);
            graphic.Drawn.Before = null; // It may be hidden for long, and the other one be gone.
        }
    }

    private void Visit(SceneObject o, SKMatrix parent, float alpha, SKRectI clip)
    {
        if (!o.ActiveSelf)
            return;
        var matrix = parent.PreConcat(o.Matrix);
        var size = new Vector2(o.Width, o.Height);
        foreach (var component in o.ComponentList)
        {
            if (component is Group group)
            {
                alpha *= group.Alpha;
            }
            else if (component is Clip { Enabled: true })
            {
                var box = SKRectI.Ceiling(matrix.MapRect(SKRect.Create(size.X, size.Y)), true);
                clip = SKRectI.Intersect(clip, box);
            }
        }
        if (alpha <= 0 || clip.Width <= 0 || clip.Height <= 0)
            return;
        var shift = Vector2.Zero;
        foreach (var component in o.ComponentList)
        {
            if (component is not Graphic { IsActive: true } graphic)
                continue;
            Compare(graphic, matrix, size, alpha, clip);
            shift += graphic.Shift;
        }
        if (shift != Vector2.Zero)
            matrix = matrix.PreConcat(SKMatrix.CreateTranslation(shift.X, shift.Y));
        foreach (var child in o.ChildList)
        {
            if (o.CullMargin is not { } margin || clip.IntersectsWith(SKRectI.Ceiling(matrix.MapRect(SKRect.Inflate(child.Box, margin, margin)), true)))
                Visit(child, matrix, alpha, clip);
        }
    }

    private void Compare(Graphic graphic, in SKMatrix matrix, Vector2 size, float alpha, SKRectI clip)
    {
        var drawn = graphic.Drawn;
        var bounds = SKRectI.Intersect(clip, SKRectI.Ceiling(matrix.MapRect(ReachOf(graphic, size)), true));
        if (bounds.Width <= 0 || bounds.Height <= 0)
            bounds = SKRectI.Empty;
        var known = drawn.Pass == _pass - 1;
        if (!known || drawn.Version != graphic.Version || drawn.Alpha != alpha || drawn.Size != size || drawn.Bounds != bounds
            || drawn.Matrix != matrix || !ReferenceEquals(drawn.Before, _before))
        {
            if (known)
                Add(drawn.Bounds);
            Add(bounds);
        }
        (drawn.Pass, drawn.Version, drawn.Alpha, drawn.Size, drawn.Bounds, drawn.Matrix, drawn.Before) =
            (_pass, graphic.Version, alpha, size, bounds, matrix, _before);
        _drawn.Add(graphic);
        _before = graphic;
    }

    private static SKRect ReachOf(Graphic graphic, Vector2 size)
    {
        try
        {
            return graphic.Reach(size);
        }
        catch (Exception e)
        {
            World.Current.ReportFailure(graphic, nameof(Graphic.Reach), e);
            return SKRect.Empty;
        }
    }

    /// <summary>Adds an area to paint; those that touch become one, and so do the closest when there are too many.</summary>
    private void Add(SKRectI area)
    {
        if (area.Width <= 0 || area.Height <= 0)
            return;
        for (var i = 0; i < _areas.Count; i++)
        {
            var other = _areas[i];
            if (!other.IntersectsWith(area))
                continue;
            if (other.Contains(area))
                return;
            _areas.RemoveAt(i);
            Add(SKRectI.Union(other, area));
            return;
        }
        if (_areas.Count < MaxAreas)
        {
            _areas.Add(area);
            return;
        }
        var closest = 0;
        var least = long.MaxValue;
        for (var i = 0; i < _areas.Count; i++)
        {
            var both = SKRectI.Union(_areas[i], area);
            var extra = ((long)both.Width * both.Height) - ((long)_areas[i].Width * _areas[i].Height);
            if (extra < least)
                (closest, least) = (i, extra);
        }
        var merged = SKRectI.Union(_areas[closest], area);
        _areas.RemoveAt(closest);
        Add(merged);
    }

    private void Paint(SceneObject o, SKCanvas canvas)
    {
        if (!o.ActiveSelf)
            return;
        var saved = canvas.Save();
        canvas.Concat(o.Matrix);
        var size = new Vector2(o.Width, o.Height);
        foreach (var component in o.ComponentList)
        {
            if (component is Group { Alpha: < 1 } group)
            {
                if (group.Alpha <= 0)
                {
                    canvas.RestoreToCount(saved);
                    return;
                }
                using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)(group.Alpha * 255)) };
                canvas.SaveLayer(fade);
            }
            else if (component is Clip { Enabled: true } clip)
            {
                clip.Apply(canvas, size);
            }
        }
        var shift = Vector2.Zero;
        foreach (var component in o.ComponentList)
        {
            if (component is not Graphic { IsActive: true } graphic)
                continue;
            if (IsTouched(graphic.Drawn.Bounds))
                Paint(graphic, canvas, size);
            shift += graphic.Shift;
        }
        if (shift != Vector2.Zero)
            canvas.Translate(shift.X, shift.Y);
        foreach (var child in o.ChildList)
        {
            if (o.CullMargin is not { } margin || !canvas.QuickReject(SKRect.Inflate(child.Box, margin, margin)))
                Paint(child, canvas);
        }
        canvas.RestoreToCount(saved);
    }

    private static void Paint(Graphic graphic, SKCanvas canvas, Vector2 size)
    {
        var saved = canvas.SaveCount;
        try
        {
            if (graphic.Greyed || graphic.Lit > 0)
            {
                using var light = graphic.Greyed ? null : Light(graphic.Lit);
                using var dyed = new SKPaint { ColorFilter = light ?? s_grey };
                canvas.SaveLayer(graphic.Reach(size), dyed);
            }
            else
            {
                canvas.Save();
            }
            graphic.Draw(canvas, size);
        }
        catch (Exception e)
        {
            World.Current.ReportFailure(graphic, nameof(Graphic.Draw), e);
        }
        canvas.RestoreToCount(saved);
    }

    private static SKColorFilter Light(float share)
    {
        var (gain, lift) = (1 + (0.06f * share), 0.04f * share);
        return SKColorFilter.CreateColorMatrix([gain, 0, 0, 0, lift, 0, gain, 0, 0, lift, 0, 0, gain, 0, lift, 0, 0, 0, 1, 0]);
    }

    private bool IsTouched(SKRectI bounds)
    {
        foreach (var area in _areas)
        {
            if (area.IntersectsWith(bounds))
                return true;
        }
        return false;
    }
}
