namespace Bandwagon.Engine;

/// <summary>A button that stays on or off.</summary>
public class Toggle : Button
{
    private bool _isOn;

    /// <summary>Shown while it is on: the child named "mark".</summary>
    public SceneObject? Mark { get; set; }

    /// <summary>Sprites of the two states; "" leaves the picture as it is.</summary>
    [Names(NameKind.Sprite)]
    public string OnSprite { get; set; } = "";

    [Names(NameKind.Sprite)]
    public string OffSprite { get; set; } = "";

    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value)
                return;
            _isOn = value;
            Show();
            OnChanged.Raise(value);
        }
    }

    public Callbacks<bool> OnChanged { get; } = new();

    protected internal override void OnCreate()
    {
        if (Mark == null)
            Mark = Object.Find("mark");
        base.OnCreate();
        Show();
    }

    protected override void OnUse() => IsOn = !IsOn;

    private void Show()
    {
        if (Mark != null)
            Mark.SetActive(_isOn);
        var sprite = _isOn ? OnSprite : OffSprite;
        if (sprite != "" && Target != null)
            Target.Sprite = sprite;
    }
}
