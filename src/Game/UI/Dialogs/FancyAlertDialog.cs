namespace Quillfen;

/// <summary>The narrator tells the player something.</summary>
public sealed class FancyAlertDialog : BaseDialog
{
    public ZararOdaPanel? zararOda;
    public SceneObject? messageContainer;
    public Text? alertMessage;
    public Text? acceptText;

    ZararOdaState state;
    Action? m_onClose;

    public void Populate(ZararOdaState newState, string message, Action? onClose)
    {
        state = newState;
        if (this.Has(alertMessage))
            alertMessage.Value = message;
        m_onClose = onClose;
        SetCloseButtonInteractable(true);
        if (this.Has(messageContainer))
            ZararOdaPanel.Speak(messageContainer);
    }

    public override void OnCloseButtonClick()
    {
        base.OnCloseButtonClick();
        m_onClose?.Invoke();
    }

    protected override void OnEnable()
    {
        if (this.Has(zararOda))
            zararOda.ShowZararOda(state);
    }
}
