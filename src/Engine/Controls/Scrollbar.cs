namespace Bandwagon.Engine;

/// <summary>Shows which part of something long is in view, and moves it when its handle is dragged.</summary>
public class Scrollbar : Selectable, IPointerDrag
{
    private const float RestSeconds = 0.75f;
    private const float FadeSeconds = 0.5f;

    private float _value = 1;
    private float _share = 1;
    private double _movedAt;
    private bool _isFaded;

    /// <summary>The part that moves: the child named "handle".</summary>
    public SceneObject? Handle { get; set; }

    public bool Horizontal { get; set; }

    /// <summary>Disappears after a moment without a movement.</summary>
    public bool FadesAtRest { get; set; }

    /// <summary>From 0 to 1: the top is 1, the left end 0.</summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == _value)
                return;
            Show(value, _share);
            OnChanged.Raise(value);
        }
    }

    /// <summary>How much is in view, as a share of the whole: the length of the handle.</summary>
    public float Share { get => _share; set => Show(_value, value); }

    public Callbacks<float> OnChanged { get; } = new();

    /// <summary>Makes a thin one at the right or lower edge of an object: within it, or just beyond.</summary>
    public static Scrollbar MakeThin(SceneObject parent, bool horizontal, bool beyond = false)
    {
        const float Width = 6;
        const float Gap = 3;
        var edge = beyond ? Gap + Width : -Gap;
        var bar = new SceneObject("scrollbar", parent) { IgnoresLayout = true };
        if (horizontal)
            bar.Place(new Vector2(0.5f, 1), new Vector2(-4 * Gap, Width), new Vector2(0, edge)).AnchorMin = new Vector2(0, 1);
        else
            bar.Place(new Vector2(1, 0.5f), new Vector2(Width, -4 * Gap), new Vector2(edge, 0)).AnchorMin = new Vector2(1, 0);
        bar.AnchorMax = Vector2.One;
        var handle = new SceneObject("handle", bar);
        handle.AddComponent<Pill>().Color = new SKColor(0x7F, 0x8F, 0xC4, 0xB0);
        return bar.AddComponent<Scrollbar>(s =>
        {
            s.Horizontal = horizontal;
            s.FadesAtRest = true;
            s.TouchSize = 2 * Width;
        });
    }

    /// <summary>Shows a state without telling listeners of it.</summary>
    public void Show(float value, float share)
    {
        if (MathF.Abs(value - _value) < 0.0001f && MathF.Abs(share - _share) < 0.0001f)
            return;
        _value = value;
        _share = Math.Clamp(share, 0, 1);
        Place();
        Wake();
    }

    bool IPointerDrag.OnDragBegin(Pointer pointer) => IsInteractable && !_isFaded;

    void IPointerDrag.OnDrag(Pointer pointer)
    {
        var way = pointer.DeltaIn(Object) / new Vector2(Object.Width, Object.Height) / MathF.Max(1 - Length, 0.01f);
        Value += Horizontal ? way.X : -way.Y;
    }

    void IPointerDrag.OnDragEnd(Pointer pointer) => Wake();

    protected internal override void OnCreate()
    {
        if (Handle == null)
            Handle = Object.Find("handle");
        TakesFocus = false;
        base.OnCreate();
        Place();
        if (!FadesAtRest)
            return;
        _isFaded = true;
        Object.AddComponent<Group>(g => (g.Alpha, g.TakesPointer) = (0, false));
    }

    protected override Image? FindTarget() => null;

    protected internal override void Update()
    {
        base.Update();
        if (!FadesAtRest || _isFaded || IsPressed || GameTime.RealNow - _movedAt < RestSeconds)
            return;
        _isFaded = true;
        Object.FadeTo(0, FadeSeconds).OnDone(() => Object.GetComponent<Group>()!.TakesPointer = false);
    }

    /// <summary>Long enough to be seen and caught, however long the content is.</summary>
    private float Length => MathF.Max(_share, 0.08f);

    private void Place()
    {
        if (Handle == null)
            return;
        var start = (Horizontal ? _value : 1 - _value) * (1 - Length);
        Handle.AnchorMin = Horizontal ? new Vector2(start, 0) : new Vector2(0, start);
        Handle.AnchorMax = Horizontal ? new Vector2(start + Length, 1) : new Vector2(1, start + Length);
    }

    private void Wake()
    {
        _movedAt = GameTime.RealNow;
        if (!FadesAtRest || Object.GetComponent<Group>() is not { } group)
            return;
        _isFaded = _share >= 1; // There is nothing to scroll any more.
        Tween.Cancel(Object, "fade");
        (group.Alpha, group.TakesPointer) = _isFaded ? (0, false) : (1, true);
    }
}
