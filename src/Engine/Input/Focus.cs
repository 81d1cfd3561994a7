namespace Bandwagon.Engine;

/// <summary>Which control the keys act on. It is marked only for players who use the keys.</summary>
internal sealed class Focus
{
    private SceneObject? _selected;
    private FocusMark? _mark;
    private SceneObject? _told;

    public bool IsVisible { get; private set; }

    public SceneObject? Selected
    {
        get => _selected == null || !_selected.IsActive ? null : _selected;
        set
        {
            if (ReferenceEquals(_selected, value))
                return;
            _selected = value;
            Mark();
        }
    }

    /// <summary>The keys act on the selected control: it is marked, and nothing such as a dialog has come before it since.</summary>
    public bool HasKeys => IsVisible && Selected is { } selected && IsReachable(selected);

    /// <summary>The pointer pressed this control, or nothing of the kind.</summary>
    public void Touch(SceneObject? control)
    {
        IsVisible = false;
        _selected = control;
        Mark();
    }

    /// <summary>On to the next control in the order of the stage; 0 only shows where it is.</summary>
    public void Step(int by)
    {
        var controls = Controls();
        var at = controls.FindIndex(c => ReferenceEquals(c.Object, _selected));
        if (at >= 0 && !CanChoose(controls[at]))
            at = -1;
        var way = by < 0 ? -1 : 1;
        var next = at < 0 ? Math.Min(way, 0) : IsVisible ? at + by : at;
        for (var left = controls.Count; left > 0; left--, next += way)
        {
            var control = controls[(next + controls.Count) % controls.Count];
            if (!CanChoose(control))
                continue;
            Choose(control.Object);
            return;
        }
    }

    /// <summary>To the nearest control in the direction of an arrow key; false if there is none.</summary>
    public bool Move(Key key)
    {
        var way = key switch
        {
            Key.Left => new Vector2(-1, 0),
            Key.Right => new Vector2(1, 0),
            Key.Up => new Vector2(0, -1),
            Key.Down => new Vector2(0, 1),
            _ => default,
        };
        if (way == default || Selected is not { } selected)
            return false;
        var from = selected.StageRect;
        var best = Controls()
            .Where(control => !ReferenceEquals(control.Object, selected))
            .Select(control => (Control: control, Distance: Distance(from, control.Object.StageRect, way)))
            .Where(candidate => candidate.Distance < float.PositiveInfinity)
            .OrderBy(candidate => candidate.Distance)
            .FirstOrDefault(candidate => CanChoose(candidate.Control)).Control;
        if (best is null)
            return false;
        Choose(best.Object);
        return true;
    }

    /// <summary>How far the arrow has to go, with what lies aside counting twice; endless for what doesn't lie that way.</summary>
    private static float Distance(SKRect from, SKRect to, Vector2 way)
    {
        var delta = new Vector2(to.MidX - from.MidX, to.MidY - from.MidY);
        var ahead = Vector2.Dot(delta, way);
        var aside = (delta - (ahead * way)).Length();
        return ahead < 4 || aside > ahead * 2 ? float.PositiveInfinity : ahead + (2 * aside);
    }

    /// <summary>All there are, in the order of the stage. Whether one can be chosen takes longer to find out, so only those are asked that come next.</summary>
    private static List<Selectable> Controls()
    {
        var found = new List<Selectable>();
        foreach (var root in World.Current.Roots)
            Collect(root, found);
        return found;
    }

    private static void Collect(SceneObject o, List<Selectable> found)
    {
        if (!o.ActiveSelf || o.GetComponent<Group>() is { IsActive: true, TakesPointer: false })
            return;
        foreach (var component in o.ComponentList)
        {
            if (component is Selectable { TakesFocus: true, IsDestroyed: false } control)
                found.Add(control);
        }
        foreach (var child in o.ChildList)
            Collect(child, found);
    }

    private static bool CanChoose(Selectable control) => control.IsInteractable && IsReachable(control.Object);

    /// <summary>A click could reach it, at once or after scrolling: what lies behind a dialog or on another page can't be selected.</summary>
    private static bool IsReachable(SceneObject control)
    {
        var box = control.StageRect;
        if (IsHit(control, box))
            return true;
        for (var o = control.Parent; o is not null; o = o.Parent)
        {
            if (o.GetComponent<ScrollView>() is null or PageView)
                continue;
            var view = o.StageRect;
            return !view.Contains(box.MidX, box.MidY) && IsHit(o, view);
        }
        return false;
    }

    private static bool IsHit(SceneObject o, SKRect box) => o.Holds(HitTest.At(new Vector2(box.MidX, box.MidY)));

    private void Choose(SceneObject control)
    {
        IsVisible = true;
        _selected = control;
        Mark();
        for (var o = control.Parent; o is not null; o = o.Parent)
        {
            if (o.GetComponent<ScrollView>() is { } view)
                view.Show(control);
        }
    }

    private void Mark()
    {
        if (_mark != null)
        {
            _mark.Enabled = false;
            World.Current.Destroy(_mark);
        }
        _mark = IsVisible && _selected != null ? _selected.AddComponent<FocusMark>() : null;
        Tell(_mark == null ? null : Pointer.Nearest<IKeyMark>(_selected));
    }

    private void Tell(SceneObject? marked)
    {
        if (ReferenceEquals(marked, _told))
            return;
        var left = _told;
        _told = marked;
        Pointer.Send<IKeyMark>(left, h => h.OnMark(false));
        Pointer.Send<IKeyMark>(marked, h => h.OnMark(true));
    }
}
