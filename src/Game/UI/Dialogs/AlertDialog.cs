/*
 * Shows a titled message. Populate stores onClose, which OnCloseButtonClick runs after the base's
 * close handling; calling Close() directly does not run it.
 */
namespace Quillfen;

/// <summary>Tells the player something.</summary>
public sealed class AlertDialog : BaseDialog
{
    public Text alertMessage = null!;
    Action? m_onClose;

    public void Populate(string title, string message, Action? onClose)
    {
        LogManager.instance.AddBreadcrumb($"AlertPopulate:{title}:{message}");
        SetTitleText(title);
        alertMessage.Value = message;
        // Null is allowed; closing then calls nothing.
        m_onClose = onClose;
        SetCloseButtonInteractable(true);
    }

    public override void OnCloseButtonClick()
    {
        base.OnCloseButtonClick();
        m_onClose?.Invoke();
    }
}
