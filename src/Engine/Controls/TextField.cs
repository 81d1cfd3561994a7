using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>A line that the player writes. What is typed comes here while it is selected, and always goes to its end.</summary>
public sealed class TextField : Selectable, IKeyInput
{
    private const double BlinkSeconds = 0.55;

    private string _value = "";
    private double _blinksSince;

    /// <summary>Shows what was written: the child named "label".</summary>
    public Text Label { get; set; } = null!;

    /// <summary>Blinks behind it: the child named "caret".</summary>
    public SceneObject? Caret { get; set; }

    /// <summary>Shown while nothing is written: the child named "hint".</summary>
    public SceneObject? Hint { get; set; }

    /// <summary>In letters as people count them.</summary>
    public int MaxLength { get; set; } = 20;

    public string Value
    {
        get => _value;
        set
        {
            value = Cut(value);
            if (_value == value)
                return;
            _value = value;
            Show();
            OnChanged.Raise(_value);
        }
    }

    public Callbacks<string> OnChanged { get; } = new();

    /// <summary>Enter was pressed.</summary>
    public Callbacks OnSubmit { get; } = new();

    private bool IsTyping => World.Current.Input.TypesInto == this;

    bool IKeyInput.OnKey(Key key)
    {
        if (!IsTyping)
            return false;
        if (key == Key.Enter)
            OnSubmit.Raise();
        else if (key is Key.Backspace or Key.Delete && _value != "")
            Value = _value[..StringInfo.ParseCombiningCharacters(_value)[^1]];
        return key is not (Key.Escape or Key.Tab); // Others would move the selection, or press something.
    }

    internal void Type(string text)
    {
        _blinksSince = GameTime.RealNow;
        Value += text;
    }

    protected internal override void OnCreate()
    {
        base.OnCreate();
        Label.Literal = true;
        Show();
    }

    protected internal override void Update()
    {
        base.Update();
        if (Caret != null)
            Caret.SetActive(IsTyping && (GameTime.RealNow - _blinksSince) % (2 * BlinkSeconds) < BlinkSeconds);
    }

    private void Show()
    {
        Label.Value = _value;
        if (Hint != null)
            Hint.SetActive(_value == "");
    }

    /// <summary>One line without signs that nobody sees.</summary>
    private string Cut(string text)
    {
        text = string.Concat(text.Where(letter => !char.IsControl(letter)));
        var letters = StringInfo.ParseCombiningCharacters(text);
        return letters.Length > MaxLength ? text[..letters[MaxLength]] : text;
    }
}
