/*
 * Shows a message and runs a callback when its close button is clicked; Populate only stores the
 * state, and OnEnable hands it to the panel, so Populate has to come before the dialog is enabled.
 */
namespace Quillfen;

/// <summary>The narrator tells the player something.</summary>
public sealed class FancyAlertDialog : BaseDialog
{
    public ZararOdaPanel zararOda = null!;
    public SceneObject messageContainer = null!;
    public Text alertMessage = null!;
    public Text acceptText = null!;

    ZararOdaState state;
    Action? m_onClose;

    public void Populate(ZararOdaState newState, string message, Action? onClose)
    {
        state = newState;
        alertMessage.Value = message;
        m_onClose = onClose;
        SetCloseButtonInteractable(true);
        ZararOdaPanel.Speak(messageContainer);
    }

    public override void OnCloseButtonClick()
    {
        base.OnCloseButtonClick();
        // Runs after the base class has handled the click; null means that nothing follows.
        m_onClose?.Invoke();
    }

    protected override void OnEnable() => zararOda.ShowZararOda(state);
}
