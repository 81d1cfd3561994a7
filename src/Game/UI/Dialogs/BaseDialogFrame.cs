namespace Quillfen;

/// <summary>A window around a dialog: title, close button, and a spinner for the time of a request.</summary>
public class BaseDialogFrame : Component
{
    public Text? titleText;
    public Button? closeButton;
    public SceneObject? contentPanel;
    public SceneObject? spinner;

    public BaseDialog? contents { get; private set; }

    /// <summary>Takes the dialog in, in place of what the template shows there.</summary>
    public void Populate(BaseDialog? inContents)
    {
        contents = inContents;
        if (contentPanel == null)
        {
            Log.Warning("Contents Panel reference is null.");
            return;
        }
        contentPanel.DestroyChildren();
        if (inContents != null)
        {
            inContents.frame = this;
            inContents.Object.SetParent(contentPanel);
        }
    }

    public void SetTitleText(string title)
    {
        if (titleText == null)
        {
            Log.Warning("Title Text reference is null.");
            return;
        }
        titleText.Value = title.ToUpperInvariant();
        titleText.Object.SetActive(title != ""); // No ribbon without a word on it.
    }

    public void SetCloseButtonActive(bool active)
    {
        if (closeButton != null)
            closeButton.Object.SetActive(active);
    }

    public void SetCloseButtonInteractable(bool interactable)
    {
        if (closeButton != null)
            closeButton.Interactable = interactable;
    }

    public void SetSpinnerActive(bool active)
    {
        if (spinner != null)
            spinner.SetActive(active);
    }

    public virtual void OnCloseButtonClick()
    {
        if (contents != null)
            contents.OnCloseButtonClick();
    }

    protected override void OnCreate() => SetSpinnerActive(false);
}
