namespace Bandwagon.Engine;

/// <summary>What people do with pointer and keys, given out to the objects of the stage at the start of each frame.</summary>
public sealed class InputSystem
{
    private const float FirstRepeat = 0.35f;
    private const float NextRepeat = 0.07f;

    private readonly Queue<InputEvent> _events = new();
    private readonly HashSet<Key> _down = [];
    private readonly HashSet<Key> _pressed = [];
    private readonly HashSet<Key> _released = [];
    private readonly Focus _focus = new();
    private Key _repeating;
    private double _repeatAt;
    private double _touchedAt;

    public Pointer Pointer { get; } = new();

    /// <summary>The pointer was pressed in this frame, wherever it was.</summary>
    public bool PointerDownThisFrame { get; private set; }

    /// <summary>Somebody presses a key or the pointer, or has done so in this frame.</summary>
    public bool IsPressed => PointerDownThisFrame || Pointer.IsDown || _pressed.Count > 0;

    /// <summary>Seconds since anybody pressed or moved anything.</summary>
    public double IdleTime => GameTime.RealNow - _touchedAt;

    /// <summary>The object that the keys act on, or null. A pressed control is selected too.</summary>
    public SceneObject? Selected { get => _focus.Selected; set => _focus.Selected = value; }

    /// <summary>The keys have marked a control and act on it.</summary>
    public bool HasMark => _focus.HasKeys;

    /// <summary>The field that hears what is typed, or null.</summary>
    public TextField? TypesInto => Selected?.GetComponent<TextField>() is { IsInteractable: true } target ? target : null;

    /// <summary>Asked first whether a key means something of its own just now; then it presses nothing else.</summary>
    public Func<Key, bool>? Shortcut { get; set; }

    /// <summary>Raised in every frame in which the pressed pointer moves, unless a control such as a slider follows it.</summary>
    public Callbacks<Swipe> Swiping { get; } = new();

    /// <summary>Raised when such a movement ends.</summary>
    public Callbacks<Swipe> SwipeEnded { get; } = new();

    /// <summary>Raised at every release of the pointer, after <see cref="SwipeEnded"/>.</summary>
    public Callbacks TouchEnded { get; } = new();

    /// <summary>Adds an event for the next frame.</summary>
    public void Post(InputEvent e) => _events.Enqueue(e);

    public bool IsDown(Key key) => _down.Contains(key);

    /// <summary>Pressed in this frame.</summary>
    public bool WasPressed(Key key) => _pressed.Contains(key);

    /// <summary>Released in this frame.</summary>
    public bool WasReleased(Key key) => _released.Contains(key);

    internal void Dispatch()
    {
        PointerDownThisFrame = false;
        _pressed.Clear();
        _released.Clear();
        for (var left = _events.Count; left > 0; left--)
        {
            var e = _events.Dequeue();
            var decides = Pointer.IsDown && !Pointer.IsDragging;
            if (e.Kind == InputKind.PointerMove && !decides && left > 1 && _events.Peek().Kind == InputKind.PointerMove)
                continue; // Of many places only the last one counts, but for those that tell a drag's direction.
            World.Current.LayoutNow();
            Handle(e);
        }
        if (_repeating != Key.None && GameTime.RealNow >= _repeatAt)
        {
            _repeatAt = GameTime.RealNow + NextRepeat;
            Give(_repeating);
        }
        Pointer.Rest();
        Desktop.Pointer = !Pointer.IsOnUsable ? PointerShape.Arrow : Pointer.Over<TextField>() is null ? PointerShape.Hand : PointerShape.Text;
    }

    private void Handle(InputEvent e)
    {
        _touchedAt = GameTime.RealNow;
        switch (e.Kind)
        {
            case InputKind.PointerDown:
                PointerDownThisFrame = true;
                Pointer.Press(e.Point);
                _focus.Touch(Pointer.Nearest<Selectable>(Pointer.Target));
                break;
            case InputKind.PointerMove:
                Pointer.Move(e.Point);
                if (IsSwiping)
                    Swiping.Raise(Swipe.Of(Pointer));
                break;
            case InputKind.PointerUp:
                Release(e.Point);
                break;
            case InputKind.PointerLeave:
                Pointer.Leave();
                break;
            case InputKind.Wheel:
                Turn(e);
                break;
            case InputKind.Text:
                TypesInto?.Type(e.Text);
                break;
            case InputKind.KeyDown when IsLetter(e.Key) && TypesInto is not null:
                break; // It comes as text.
            case InputKind.KeyDown when _down.Add(e.Key):
                _pressed.Add(e.Key);
                (_repeating, _repeatAt) = (Repeats(e.Key) ? e.Key : Key.None, GameTime.RealNow + FirstRepeat);
                Give(e.Key);
                break;
            case InputKind.KeyUp when _down.Remove(e.Key):
                _released.Add(e.Key);
                if (_repeating == e.Key)
                    _repeating = Key.None;
                break;
        }
    }

    private bool IsSwiping => Pointer.IsDown && Pointer.HasMovedFar && !Pointer.IsOnControl;

    private static bool Repeats(Key key) => key is Key.Tab or Key.Left or Key.Right or Key.Up or Key.Down or Key.PageUp or Key.PageDown or Key.Backspace or Key.Delete;

    private static bool IsLetter(Key key) => key is Key.F or Key.M or Key.V;

    private void Release(Vector2 point)
    {
        if (!Pointer.IsDown)
            return;
        if (point != Pointer.Point)
            Pointer.Move(point);
        Swipe? swipe = IsSwiping ? Swipe.Of(Pointer) : null;
        Pointer.Release(point);
        if (swipe is { } ended)
            SwipeEnded.Raise(ended);
        TouchEnded.Raise();
    }

    private void Turn(InputEvent e)
    {
        if (!Pointer.IsDown)
            Pointer.Move(e.Point);
        Offer<IWheel>(HitTest.At(e.Point), w => w.OnWheel(e.Scroll));
    }

    /// <summary>To the selected control, then as a step to the next one, then to what scrolls around it, under the pointer or in the middle of what is in view.</summary>
    private void Give(Key key)
    {
        if (key == Key.Tab)
        {
            _focus.Step(IsDown(Key.Shift) ? -1 : 1);
            return;
        }
        if (TypesInto is { } target && Offer<IKeyInput>(target.Object, k => k.OnKey(key), false))
            return;
        if (key is Key.Enter or Key.Space && !Pointer.TapByKey())
            return;
        if (Shortcut?.Invoke(key) == true)
            return;
        if (_focus.HasKeys && Selected is { } selected)
        {
            if (key is Key.Enter or Key.Space && !Pointer.TapByKey(selected))
                return;
            if (Offer<IKeyInput>(selected, k => k.OnKey(key), false)
                || _focus.Move(key)
                || Offer<IKeyInput>(selected.Parent, k => k.OnKey(key)))
            {
                return;
            }
        }
        else if (key is Key.Enter or Key.Space)
        {
            _focus.Step(0);
            return;
        }
        if (!Offer<IKeyInput>(Pointer.Over<IKeyInput>(), k => k is not Selectable && k.OnKey(key)))
            Offer<IKeyInput>(FindMiddle(), k => k is not Selectable && k.OnKey(key));
    }

    /// <summary>What lies in the middle of the stage, or of the chosen one of several pages there.</summary>
    private static SceneObject? FindMiddle()
    {
        var middle = HitTest.At(World.Current.StageSize / 2);
        if (Pointer.Nearest<PageView>(middle)?.GetComponent<PageView>() is not { ChosenPage: { } page })
            return middle;
        var box = page.StageRect;
        return HitTest.At(new Vector2(box.MidX, box.MidY)) ?? middle;
    }

    /// <summary>Asks an object's components, then its ancestors', until one of them takes it.</summary>
    private static bool Offer<T>(SceneObject? o, Func<T, bool> ask, bool climbs = true) where T : class
    {
        for (; o is not null; o = climbs ? o.Parent : null)
        {
            foreach (var component in o.Components.ToArray())
            {
                var taken = false;
                if (component is T handler && component.IsActive)
                    component.Guard(typeof(T).Name, () => taken = ask(handler));
                if (taken)
                    return true;
            }
        }
        return false;
    }
}
