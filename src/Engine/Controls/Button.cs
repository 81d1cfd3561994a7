namespace Bandwagon.Engine;

/// <summary>Something to press.</summary>
public class Button : Selectable, IPointerClick, IKeyInput
{
    /// <summary>Called in the order added when it is pressed and released, or chosen with Enter or Space.</summary>
    public Callbacks OnClick { get; } = new();

    /// <summary>Presses it as a player would: nothing happens while it can't be used.</summary>
    public void Click()
    {
        if (!IsInteractable)
            return;
        ReportUse(this);
        OnUse();
        OnClick.Raise();
    }

    /// <summary>What the press changes in the control itself, before anybody hears of it.</summary>
    protected virtual void OnUse()
    {
    }

    /// <summary>A ground is tapped. A swipe over it was meant for something else.</summary>
    void IPointerClick.OnPointerClick(Pointer pointer)
    {
        if (TakesFocus || !pointer.HasMovedFar)
            Try();
    }

    public virtual bool OnKey(Key key)
    {
        if (key is not (Key.Enter or Key.Space))
            return false;
        if (IsInteractable)
            Dip();
        Try();
        return true;
    }

    private void Try()
    {
        if (IsInteractable)
            Click();
        else
            Refuse();
    }
}
