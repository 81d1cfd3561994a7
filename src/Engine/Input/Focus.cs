namespace Bandwagon.Engine;

/// <summary>Which control the keys act on. It is marked only for players who use the keys.</summary>
internal sealed class Focus
{
    private SceneObject? _selected;
    private FocusMark? _mark;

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
        var controls = Reachable();
        if (controls.Count == 0)
            return;
        var at = controls.FindIndex(c => ReferenceEquals(c, _selected));
        if (!IsVisible && at >= 0)
            by = 0;
        Choose(controls[at < 0 ? (by < 0 ? controls.Count - 1 : 0) : (at + by + controls.Count) % controls.Count]);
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
        SceneObject? best = null;
        var least = float.MaxValue;
        foreach (var control in Reachable())
        {
            var to = control.StageRect;
            var delta = new Vector2(to.MidX - from.MidX, to.MidY - from.MidY);
            var ahead = Vector2.Dot(delta, way);
            var aside = (delta - (ahead * way)).Length();
            if (ReferenceEquals(control, selected) || ahead < 4 || aside > ahead * 2 || ahead + (2 * aside) >= least)
                continue;
            (best, least) = (control, ahead + (2 * aside));
        }
        if (best is null)
            return false;
        Choose(best);
        return true;
    }

    private static List<SceneObject> Reachable()
    {
        var found = new List<SceneObject>();
        foreach (var root in World.Current.Roots)
        {
            foreach (var control in root.GetComponentsInChildren<Selectable>())
            {
                if (control.TakesFocus && control.IsInteractable && IsReachable(control.Object))
                    found.Add(control.Object);
            }
        }
        return found;
    }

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
    }
}
