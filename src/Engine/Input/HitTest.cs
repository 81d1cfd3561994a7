namespace Bandwagon.Engine;

/// <summary>Finds what lies under a point of the stage, as it was last laid out.</summary>
internal static class HitTest
{
    /// <summary>The topmost object there that takes the pointer. Small controls reach beyond their picture, where nothing else wants the click.</summary>
    public static SceneObject? At(Vector2 point)
    {
        var near = new Near { Distance = float.MaxValue };
        var roots = World.Current.Roots;
        SceneObject? hit = null;
        for (var i = roots.Count - 1; i >= 0 && hit is null; i--)
            hit = Search(roots[i], point, 1, ref near);
        if (near.Control is null)
            return hit;
        var owner = Pointer.Nearest<IPointerClick>(hit);
        return owner is null || owner.Holds(near.Control) ? near.Control : hit;
    }

    private static SceneObject? Search(SceneObject o, Vector2 outer, float scale, ref Near near)
    {
        if (!o.ActiveSelf || !TryMapIn(o, ref outer, ref scale))
            return null;
        var size = new Vector2(o.Width, o.Height);
        var isInside = outer.X >= 0 && outer.Y >= 0 && outer.X < size.X && outer.Y < size.Y;
        foreach (var component in o.ComponentList)
        {
            if (component is Group { IsActive: true, TakesPointer: false } || (component is Clip { IsActive: true } clip && !clip.Window(size).Contains(outer.X, outer.Y)))
                return null;
        }
        for (var i = o.ChildList.Count - 1; i >= 0; i--)
        {
            if (Search(o.ChildList[i], outer, scale, ref near) is { } hit)
                return hit;
        }
        foreach (var component in o.ComponentList)
        {
            if (component.IsActive && Takes(component, outer, size, isInside))
                return o;
            if (component is Selectable { IsActive: true } control)
                near.Try(control, outer, size, scale);
        }
        return null;
    }

    private static bool Takes(Component component, Vector2 point, Vector2 size, bool isInside) => component switch
    {
        Graphic graphic => graphic.TakesPointer && graphic.Covers(point, size),
        IPointerPress or IPointerClick or IPointerDrag or IPointerHold or IWheel => isInside,
        _ => false,
    };

    /// <summary>Turns a point of the parent into one of the object. What is scaled to nothing can't be hit.</summary>
    private static bool TryMapIn(SceneObject o, ref Vector2 point, ref float scale)
    {
        if (o.Scale == Vector2.One && o.Rotation == 0)
        {
            point -= new Vector2(o.Box.Left, o.Box.Top);
            return true;
        }
        if (o.Scale.X == 0 || o.Scale.Y == 0 || !o.Matrix.TryInvert(out var inverse))
            return false;
        var mapped = inverse.MapPoint(point.X, point.Y);
        point = new Vector2(mapped.X, mapped.Y);
        scale *= MathF.Min(MathF.Abs(o.Scale.X), MathF.Abs(o.Scale.Y));
        return true;
    }

    /// <summary>The small control that was missed by the least.</summary>
    private struct Near
    {
        public SceneObject? Control;
        public float Distance;

        public void Try(Selectable control, Vector2 point, Vector2 size, float scale)
        {
            var reach = Vector2.Max(((new Vector2(control.TouchSize) / scale) - size) / 2, Vector2.Zero);
            var beyond = Vector2.Max(Vector2.Max(-point, point - size), Vector2.Zero);
            var distance = beyond.Length() * scale;
            if (beyond.X > reach.X || beyond.Y > reach.Y || distance >= Distance || !control.IsInteractable)
                return;
            Control = control.Object;
            Distance = distance;
        }
    }
}
