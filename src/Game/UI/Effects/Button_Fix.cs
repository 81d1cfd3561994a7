namespace Quillfen;

/// <summary>For a button whose face is more than one picture: all of it sinks while the button is pressed.</summary>
public sealed class Button_Fix : Component
{
    /// <summary>What sinks.</summary>
    public SceneObject? Target;

    /// <summary>Gone meanwhile, as a shadow is.</summary>
    public SceneObject? ThingToDisable;

    /// <summary>The button on the same object, if none is named.</summary>
    public Button? ButtonScript;

    /// <summary>How far it sinks.</summary>
    public float Offset;

    bool _isHoldingDown;

    public void Fix_Position_Click() => Move(true);

    public void Fix_Position_Release() => Move(false);

    protected override void OnCreate()
    {
        if (ButtonScript == null)
            ButtonScript = GetComponent<Button>();
    }

    /// <summary>The button itself knows of fingers that slide off, and of being switched off while it is held.</summary>
    protected override void Update() => Move(ButtonScript != null && ButtonScript.IsPressed);

    protected override void OnDisable() => Move(false);

    void Move(bool down)
    {
        if (_isHoldingDown == down)
            return;
        _isHoldingDown = down;
        if (Target != null)
            Target.Position += new Vector2(0, down ? Offset : -Offset);
        if (ThingToDisable != null)
            ThingToDisable.SetActive(!down);
    }
}
