namespace Quillfen;

/// <summary>Panels lie on each other, the newest on top. Popups wait in a row, the oldest first, in front of the panels.</summary>
public enum DialogType
{
    Panel = 0,
    Popup = 1,
}

/// <summary>
/// The base of every window that <see cref="DialogManager"/> opens and of every page of the main screen. The template is named like the class;
/// whoever opens a dialog fills it through the class's own Populate before the frame ends.
/// </summary>
public abstract class BaseDialog : Component
{
    public const float TWEEN_TIME = 0.3f;
    public const float WEB_SCROLL_SENSITIVITY = 1;

    /// <summary>Widest and highest it gets where the window has more room; 0 leaves that to the template.</summary>
    public float maxWidth;
    public float maxHeight;

    /// <summary>It appears at once instead of springing in.</summary>
    public bool tweenDisabled = true;

    /// <summary>A window with title, close button and spinner to put it into.</summary>
    public Template? frameTemplate;
    public Text? titleText;
    public Button? closeButton;

    /// <summary>Turns while a dialog without a frame waits for something; a frame has its own.</summary>
    public SceneObject? spinner;

    /// <summary>What the bar on top shows while this is the page of the main screen.</summary>
    public bool showMaxBuyButton;
    public bool showPremiumContainer;

    /// <summary>A tap beside it doesn't close it.</summary>
    public bool forceClose;
    public DialogType dialogType = DialogType.Panel;
    public bool disableClose;
    protected bool m_refreshDialogOnBack;

    BaseDialogFrame? m_frame;
    List<Selectable>? m_disabledSelectableComponents;
    List<ScrollView>? m_disabledScrollableComponents;
    Tween? m_spring;
    bool m_wasShown;

    public bool areSelectableComponentsDisabled => m_disabledSelectableComponents != null;
    public bool areScrollableComponentsDisabled => m_disabledScrollableComponents != null;

    public BaseDialogFrame? frame { get => m_frame; set => m_frame = value; }

    /// <summary>What is shown, moved and destroyed: the frame with the dialog in it, or the dialog alone.</summary>
    public SceneObject dialogRoot => m_frame != null ? m_frame.Object : Object;

    /// <summary>The title that the text table has for this class, or none.</summary>
    public string GetDefaultTitleText()
    {
        var (texts, name) = (LocalizationManager.instance, GetType().Name);
        return texts.HasPrefixedText(name, LocalizationPrefix.DIALOG_TITLE) ? texts.GetPrefixedText(name, LocalizationPrefix.DIALOG_TITLE) : "";
    }

    public void SetTitleText(string title)
    {
        if (m_frame != null)
        {
            m_frame.SetTitleText(title);
            return;
        }
        if (titleText == null)
            return;
        titleText.Value = title;
        titleText.Object.SetActive(title != ""); // No ribbon without a word on it.
    }

    public void SetCloseButtonActive(bool active)
    {
        if (m_frame != null)
            m_frame.SetCloseButtonActive(active);
        else if (closeButton != null)
            closeButton.Object.SetActive(active);
    }

    public void SetCloseButtonInteractable(bool interactable)
    {
        if (m_frame != null)
            m_frame.SetCloseButtonInteractable(interactable);
        else if (closeButton != null)
            closeButton.Interactable = interactable;
    }

    public void SetSpinnerActive(bool value)
    {
        if (m_frame != null)
            m_frame.SetSpinnerActive(value);
        else if (spinner != null)
            spinner.SetActive(value);
    }

    public void SetActive(bool value)
    {
        if (!value && m_spring is { IsRunning: true })
        {
            // Hidden before it was fully open, so OnOpened isn't called.
            m_spring.Cancel();
            dialogRoot.Scale = Vector2.One;
            dialogRoot.GetComponent<OnePicture>()!.Enabled = false;
        }
        if (m_frame != null)
            m_frame.Object.SetActive(value);
        if (this != null)
            Object.SetActive(value);
    }

    public void DisableClose(bool value) => disableClose = value;

    /// <summary>The close button, a tap beside the dialog and Escape all come here.</summary>
    public virtual void OnCloseButtonClick()
    {
        LogManager.instance.AddBreadcrumb(GetType().Name + ":OnCloseButtonClick");
        Close();
    }

    /// <summary>What lay over it is gone; with refreshDialog it changed something.</summary>
    public virtual void OnUnstack(bool refreshDialog)
    {
        m_refreshDialogOnBack |= refreshDialog;
        if (!refreshDialog)
            return;
        foreach (var dot in Object.GetComponentsInChildren<UINotificationDot>())
            dot.ForceProcess();
    }

    public virtual void Show(bool isUnstacking)
    {
        LogManager.instance.AddBreadcrumb($"{GetType().Name}:Show:{isUnstacking}");
        var isNew = !m_wasShown;
        m_wasShown = true;
        var springs = !tweenDisabled && !IsActive && !QualitySettingsHelper.IsLowEndDevice() && DialogManager.instance.IsActiveDialog(this);
        SetActive(true);
        Action shown = isUnstacking ? OnUnstacked : OnOpened;
        if (springs)
        {
            m_spring = dialogRoot.SpringIn(TWEEN_TIME).OnDone(shown);
            return;
        }
        if (isNew && Desktop.HasWindow && DialogManager.instance.dialogCount == 1)
            StartStep(AppearNextFrame());
        shown();
    }

    public virtual void OnUnstacked()
    {
    }

    /// <summary>It shows, and comes again whenever it is shown anew.</summary>
    public virtual void OnOpened()
    {
    }

    public virtual void Hide() => OnHidden();

    public virtual void OnHidden() => SetActive(false);

    /// <summary>It came into view as a page of the main screen.</summary>
    public virtual void OnImpression()
    {
    }

    /// <summary>The tab of this page was pressed, also while it was in view: here it shows what the tab's dot tells of.</summary>
    public virtual void OnTabClick()
    {
    }

    /// <summary>Closes it for good, and shows what waits behind it. Nothing happens while closing is disabled.</summary>
    public virtual void Close()
    {
        if (disableClose)
            return;
        DialogManager.instance.OnDialogClose(this);
        OnClosed();
    }

    public virtual void OnClosed() => dialogRoot.Destroy();

    /// <summary>Locks what can be used now, for the time of a request.</summary>
    public void DisableAllSelectableComponents(bool disableCloseButton, bool showSpinner)
    {
        if (areSelectableComponentsDisabled)
        {
            Log.Warning("Selectable components are already disabled.");
            return;
        }
        var frameButton = m_frame == null ? null : m_frame.closeButton;
        bool IsKept(Selectable control) => !control.Interactable || (!disableCloseButton && (control == closeButton || control == frameButton));
        m_disabledSelectableComponents = [.. dialogRoot.GetComponentsInChildren<Selectable>().Where(control => !IsKept(control))];
        foreach (var control in m_disabledSelectableComponents)
            control.Interactable = false;
        if (showSpinner)
            SetSpinnerActive(true);
    }

    public void ReenableSelectableComponents()
    {
        if (m_disabledSelectableComponents == null)
        {
            Log.Warning("Selectable components were not disabled.");
            return;
        }
        foreach (var control in m_disabledSelectableComponents.Where(control => control != null))
            control.Interactable = true;
        m_disabledSelectableComponents = null;
        SetSpinnerActive(false);
    }

    /// <summary>Holds all lists that scroll up and down.</summary>
    public void DisableScrollableComponents()
    {
        if (areScrollableComponentsDisabled)
        {
            Log.Warning("Scrollable components are already disabled.");
            return;
        }
        m_disabledScrollableComponents = [.. dialogRoot.GetComponentsInChildren<ScrollView>().Where(view => view.Vertical)];
        foreach (var view in m_disabledScrollableComponents)
            view.Vertical = false;
    }

    public void ReenableScrollableComponents()
    {
        if (m_disabledScrollableComponents == null)
        {
            Log.Warning("Scrollable components were not disabled.");
            return;
        }
        foreach (var view in m_disabledScrollableComponents.Where(view => view != null))
            view.Vertical = true;
        m_disabledScrollableComponents = null;
    }

    public void SetScrollSensitivity(float sensitivityValue)
    {
        foreach (var view in dialogRoot.GetComponentsInChildren<ScrollView>())
            view.Sensitivity = sensitivityValue;
    }

    protected override void OnStart()
    {
        if (UIManager.isWeb)
            SetScrollSensitivity(WEB_SCROLL_SENSITIVITY);
    }

    /// <summary>To be built and painted for the first time takes a large dialog longer than one frame may last, so it gets two.</summary>
    Steps AppearNextFrame()
    {
        var group = dialogRoot.GetOrCreateComponent<Group>();
        group.Alpha = 0;
        try
        {
            yield return Wait.Frame;
        }
        finally
        {
            group.Alpha = 1;
        }
    }
}
