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

    /// <summary>Styles of the text on it in the two states; the child named "icon" takes the text's colour.</summary>
    public string OnStyle { get; set; } = "";

    public string OffStyle { get; set; } = "";

    public Text? Label { get; set; }

    public Image? Icon { get; set; }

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
        if (Label == null)
            Label = Object.GetComponentInChildren<Text>(true);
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
        var style = _isOn ? OnStyle : OffStyle;
        if (style == "")
            return;
        if (Label != null)
            Label.Style = style;
        if (Icon != null)
            Icon.Color = Theme.TextColor(style);
    }
}
