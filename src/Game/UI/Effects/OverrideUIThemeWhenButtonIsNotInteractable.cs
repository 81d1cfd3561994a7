namespace Quillfen;

/// <summary>Takes the side's colour from an image while its button can't be used.</summary>
public sealed class OverrideUIThemeWhenButtonIsNotInteractable : Component
{
    /// <summary>The button on the same object, if none is named.</summary>
    public Button? button;
    public SKColor disabledColor;

    UITheme? m_uiTheme;

    protected override void OnCreate()
    {
        if (button == null)
            button = GetComponent<Button>();
        m_uiTheme = GetComponent<UITheme>();
        if (GetComponent<Image>() == null)
            Log.Error(Object.Name + " does not have an Image.");
        if (m_uiTheme == null)
            Log.Error(Object.Name + " does not have a UITheme.");
        if (button == null)
            Log.Error("Button is null.");
    }

    protected override void Update()
    {
        if (button == null || m_uiTheme == null || m_uiTheme.Enabled == button.Interactable)
            return;
        m_uiTheme.Enabled = button.Interactable;
        if (!m_uiTheme.Enabled && m_uiTheme.image != null)
            m_uiTheme.image.Color = disabledColor;
    }
}
