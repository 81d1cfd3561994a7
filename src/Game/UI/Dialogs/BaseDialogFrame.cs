namespace Quillfen;

/// <summary>A window around a dialog: title, close button, and a spinner for the time of a request.</summary>
public class BaseDialogFrame : Component
{
    [Missing("Title Text reference is null.")]
    public Text titleText = null!;
    public Button closeButton = null!;

    /// <summary>What the title takes of the window's height.</summary>
    public SceneObject? titleRoom;

    /// <summary>Where the dialog goes. Without it the dialog stays outside, where it can be seen.</summary>
    public SceneObject? contentPanel;
    public SceneObject spinner = null!;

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
            // What it lacks itself it has from its window.
            if (inContents.titleText == null)
                inContents.titleText = titleText;
            if (inContents.closeButton == null)
                inContents.closeButton = closeButton;
            inContents.Object.SetParent(contentPanel);
        }
    }

    public void SetTitleText(string title)
    {
        titleText.Value = title.ToUpperInvariant();
        titleText.Object.SetActive(title != ""); // No ribbon without a word on it.
        if (titleRoom != null)
            titleRoom.SetActive(title != "");
    }

    public void SetCloseButtonActive(bool active) => closeButton.Object.SetActive(active);

    public void SetCloseButtonInteractable(bool interactable) => closeButton.Interactable = interactable;

    public void SetSpinnerActive(bool active) => spinner.SetActive(active);

    public virtual void OnCloseButtonClick()
    {
        if (contents != null)
            contents.OnCloseButtonClick();
    }

    protected override void OnCreate() => SetSpinnerActive(false);
}
