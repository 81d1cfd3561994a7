namespace Bandwagon.Engine;

/// <summary>A value between two ends, shown by a fill and set by dragging. A slider that only shows is switched off and doesn't turn grey.</summary>
public class Slider : Selectable, IPointerDrag, IKeyInput
{
    private Image? _fillImage;
    private float _min;
    private float _max = 1;
    private float _value;
    private bool _wholeNumbers;

    /// <summary>Grows with the value: the child named "fill".</summary>
    public SceneObject? Fill { get; set; }

    /// <summary>Sits at the value: the child named "handle".</summary>
    public SceneObject? Handle { get; set; }

    public float Min { get => _min; set => Limit(out _min, value); }

    public float Max { get => _max; set => Limit(out _max, value); }

    public bool WholeNumbers { get => _wholeNumbers; set => Limit(out _wholeNumbers, value); }

    public float Value
    {
        get => _value;
        set
        {
            if (Store(value))
                OnChanged.Raise(_value);
        }
    }

    public Callbacks<float> OnChanged { get; } = new();

    /// <summary>Where the value lies between the ends, 0 to 1.</summary>
    public float Share => _max <= _min ? 0 : (_value - _min) / (_max - _min);

    bool IPointerDrag.OnDragBegin(Pointer pointer) => pointer.IsSideways && IsInteractable;

    void IPointerDrag.OnDrag(Pointer pointer) => Follow(pointer);

    void IPointerDrag.OnDragEnd(Pointer pointer) => ReportUse(this);

    bool IKeyInput.OnKey(Key key)
    {
        if (key is not (Key.Left or Key.Right) || !IsInteractable)
            return false;
        var step = _wholeNumbers ? 1 : (_max - _min) / 20;
        Value += key == Key.Left ? -step : step;
        ReportUse(this);
        return true;
    }

    protected internal override void OnCreate()
    {
        if (Fill == null)
            Fill = Object.Find("fill");
        if (Handle == null)
            Handle = Object.Find("handle");
        if (Fill != null)
            _fillImage = Fill.GetComponent<Image>();
        base.OnCreate();
        Place();
    }

    protected override Image? FindTarget() => Handle == null ? null : Handle.GetComponent<Image>();

    protected override SceneObject? FindGreyed() => Object;

    protected override void OnPressed(Pointer pointer) => Follow(pointer);

    private void Follow(Pointer pointer)
    {
        if (IsInteractable && Object.Width > 0)
            Value = _min + (pointer.In(Object).X / Object.Width * (_max - _min));
    }

    private void Limit<T>(out T field, T value)
    {
        field = value;
        Store(_value);
        Place();
    }

    private bool Store(float value)
    {
        value = Math.Clamp(_wholeNumbers ? MathF.Round(value) : value, _min, MathF.Max(_min, _max));
        if (value == _value)
            return false;
        _value = value;
        Place();
        return true;
    }

    private void Place()
    {
        if (_fillImage != null)
            _fillImage.Fill = Share;
        else if (Fill != null)
            Fill.AnchorMax = Fill.AnchorMax with { X = Share };
        if (Handle == null)
            return;
        Handle.AnchorMin = Handle.AnchorMin with { X = Share };
        Handle.AnchorMax = Handle.AnchorMax with { X = Share };
    }
}
