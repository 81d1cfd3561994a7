namespace Bandwagon.Engine;

/// <summary>
/// What all controls share: they can be switched off, alone or by a <see cref="Group"/> above them, light up under the mouse, sink while
/// they are pressed, and can be reached with the keys.
/// </summary>
public abstract class Selectable : Component, IPointerPress, IPointerHover
{
    private Graphic[] _greyed = [];
    private Graphic[] _lit = [];
    private float _light;
    private bool _isGrey;
    private bool _interactable = true;
    private bool _isHeld;
    private bool _isUnder;
    private bool _isSinking;
    private double _hesitatesUntil;
    private int _stageVersion = -1;

    /// <summary>Raised whenever a player used a control; the place for click sounds.</summary>
    public static event Action<Selectable>? Used;

    /// <summary>Raised when a player tried one that is switched off.</summary>
    public static event Action<Selectable>? Refused;

    /// <summary>The picture that sinks when pressed; the first one on it or below it if none is named.</summary>
    public Image? Target { get; set; }

    /// <summary>Its own switch; see <see cref="IsInteractable"/>.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            World.Current.StageChanged();
            ShowState();
        }
    }

    /// <summary>It turns grey while it can't be used.</summary>
    public bool GreysOut { get; set; } = true;

    /// <summary>The keys can select it. Off for grounds and hidden extras: those don't answer the mouse either.</summary>
    public bool TakesFocus { get; set; } = true;

    /// <summary>
    /// What it does can't be undone, as it pays or begins something anew. It isn't pressed by taps that were meant for what lay there until just now: an
    /// explanation, a window, other words.
    /// </summary>
    public bool Deliberate
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            NoteChange();
        }
    }

    /// <summary>With <see cref="Deliberate"/>: so much hangs on it that even a practised player looks first.</summary>
    public bool Final { get; set; }

    /// <summary>Least width and height that can be hit, in stage units.</summary>
    public float TouchSize { get; set; } = 44;

    /// <summary>It can be used now: switched on itself, shown, and not switched off by a group above it.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!_interactable || !IsOpen || !IsActive)
                return false;
            for (var o = Object; o is not null; o = o.Parent)
            {
                foreach (var component in o.ComponentList)
                {
                    if (component is Group { IsActive: true, Interactable: false })
                        return false;
                }
            }
            return true;
        }
    }

    /// <summary>Pressed, with the pointer still on it.</summary>
    public bool IsPressed => _isHeld && _isUnder;

    /// <summary>When it came, or began to say something else.</summary>
    internal double ChangedAt { get; private set; } = double.NegativeInfinity;

    void IPointerPress.OnPointerDown(Pointer pointer)
    {
        if (!IsInteractable)
            return;
        _isHeld = _isUnder = true;
        Sink();
        OnPressed(pointer);
    }

    void IPointerPress.OnPointerUp(Pointer pointer) => LetGo();

    void IPointerHover.OnPointerEnter(Pointer pointer)
    {
        _isUnder = true;
        if (_isHeld)
            Sink();
    }

    void IPointerHover.OnPointerExit(Pointer pointer)
    {
        _isUnder = false;
        if (_isHeld)
            Rise();
    }

    /// <summary>The pointer came to it or left it. Controls that stand on it are lit for themselves.</summary>
    internal void Light(bool isOn)
    {
        if (isOn)
            _lit = [.. Object.GetComponentsInChildren<Graphic>().Where(g => ReferenceEquals(Pointer.Nearest<Selectable>(g.Object), Object)).Union(_lit)];
        Tween.Value(this, _light, isOn ? 1 : 0, isOn ? 0.07f : 0.2f, Shine, kind: "light");
    }

    /// <summary>Stays grey until a press counts, and says no for now.</summary>
    internal void Hesitate(float seconds)
    {
        _hesitatesUntil = GameTime.RealNow + seconds;
        Shake();
        ShowState();
    }

    protected internal override void OnCreate()
    {
        if (Target == null)
            Target = FindTarget();
    }

    protected internal override void OnEnable()
    {
        NoteChange();
        ShowState();
    }

    protected internal override void Update()
    {
        if (_stageVersion != World.Current.StageVersion || (_hesitatesUntil > 0 && GameTime.RealNow >= _hesitatesUntil))
            ShowState();
    }

    protected internal override void OnDisable()
    {
        _isHeld = _isUnder = _isSinking = false;
        _hesitatesUntil = 0;
        foreach (var motion in new[] { "press", "light", "shake" })
            Tween.Cancel(this, motion);
        Shine(0);
        if (Target != null)
            Target.Pressed = Target.Aside = 0;
    }

    /// <summary>
    /// What the control itself asks for besides being switched on, such as a price that can be paid. Who changes it calls <see cref="OpenChanged"/>.
    /// </summary>
    protected virtual bool IsOpen => true;

    protected void OpenChanged()
    {
        World.Current.StageChanged();
        ShowState();
    }

    /// <summary>To be called when a press begins to mean something else, such as another price.</summary>
    protected void NoteChange() => ChangedAt = GameTime.RealNow;

    protected virtual Image? FindTarget() => Object.GetComponentInChildren<Image>(true);

    /// <summary>What turns grey with all below it while the control can't be used.</summary>
    protected virtual SceneObject? FindGreyed() => Target == null ? null : Target.Object;

    protected virtual void OnPressed(Pointer pointer)
    {
    }

    protected static void ReportUse(Selectable control) => Used?.Invoke(control);

    /// <summary>Shakes its head: a player tried it, and it is switched off.</summary>
    protected void Refuse()
    {
        if ((_interactable && IsOpen) || !TakesFocus)
            return; // What waits for something else, as all do while a screen is locked, needn't say so.
        Shake();
    }

    /// <summary>Sinks and comes back, for presses by key.</summary>
    protected void Dip()
    {
        Sink();
        LetGo();
    }

    private void Shake()
    {
        Refused?.Invoke(this);
        if (Target != null)
            Tween.Value(this, 0, 1, 0.36f, t => Target.Aside = 5 * (1 - t) * MathF.Sin(t * 3 * MathF.Tau), kind: "shake").OnDone(() => Target.Aside = 0);
    }

    private void ShowState()
    {
        if (!IsActive)
            return;
        _stageVersion = World.Current.StageVersion;
        var usable = IsInteractable;
        if (!usable && _isHeld)
            LetGo();
        if (GameTime.RealNow >= _hesitatesUntil)
            _hesitatesUntil = 0;
        var isGrey = (GreysOut && !usable) || _hesitatesUntil > 0;
        if (isGrey == _isGrey)
            return;
        _isGrey = isGrey;
        if (isGrey)
            _greyed = FindGreyed() is { } top ? [.. top.GetComponentsInChildren<Graphic>(true).Where(g => !g.Greyed)] : [];
        foreach (var graphic in _greyed)
            graphic.Greyed = isGrey;
    }

    private void Shine(float light)
    {
        _light = light;
        foreach (var graphic in _lit)
            graphic.Lit = light;
        if (light == 0)
            _lit = [];
    }

    private void LetGo()
    {
        _isHeld = false;
        Rise();
    }

    /// <summary>A quick tap still shows: the picture comes back only when it is down.</summary>
    private void Sink()
    {
        if (Target == null)
            return;
        _isSinking = true;
        Tween.Value(this, Target.Pressed, 1, 0.05f, v => Target.Pressed = v, Ease.OutQuad, "press").OnDone(() =>
        {
            _isSinking = false;
            if (!IsPressed)
                Rise();
        });
    }

    private void Rise()
    {
        if (_isSinking || Target == null || Target.Pressed == 0)
            return;
        Tween.Value(this, Target.Pressed, 0, 0.22f, v => Target.Pressed = v, Ease.OutBack, "press");
    }
}
