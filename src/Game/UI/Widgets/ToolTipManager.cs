namespace Quillfen;

/// <summary>On which side of its source a tooltip stands.</summary>
public enum ToolTipAlignment
{
    Top = 0,
    Bottom = 1,
    Left = 2,
    Right = 3,
    Center = 4,
}

/// <summary>Shows the one tooltip of the game, before everything else, until the next tap.</summary>
public sealed partial class ToolTipManager : ManagerSingleton<ToolTipManager>
{
    /// <summary>Room between the tooltip and its source, and at the edges of the stage.</summary>
    const float PADDING = 25;

    /// <summary>Fills the stage, and is active while there is a tooltip.</summary>
    public SceneObject? toolTipPanel;
    public Template? toolTipWindowTemplate;

    ToolTipWindow? m_toolTipWindow;
    bool m_isHiding;

    public void ShowToolTip(SceneObject sourceGO, string tooltip, ToolTipAlignment alignment)
    {
        if (sourceGO == null)
            Log.Error("source object is null.");
        else if (string.IsNullOrEmpty(tooltip))
            Log.Error("tooltip is empty or null.");
        else if (toolTipPanel == null || m_toolTipWindow == null)
            Log.Error("tooltip window is null.");
        else
            Show(toolTipPanel, m_toolTipWindow, sourceGO, tooltip, alignment);
    }

    public void HideToolTip()
    {
        if (m_toolTipWindow == null)
            return;
        m_isHiding = true;
        m_toolTipWindow.Hide(HideToolTipComplete);
    }

    protected override void OnCreate()
    {
        BecomeInstance();
        if (toolTipPanel == null)
            Log.Error("tooltip panel is null.");
        else if (toolTipWindowTemplate == null)
            Log.Error("tooltip window template is null.");
        else if (toolTipWindowTemplate.Build(toolTipPanel).GetComponent<ToolTipWindow>() is { } window)
            m_toolTipWindow = window;
        else
            Log.Error("tooltip window game object does not have a ToolTipWindow component.");
        HideToolTipComplete();
    }

    protected override void Update()
    {
        var input = World.Current.Input;
        if (!m_isHiding && ((input.PointerDownThisFrame && !UIManager.isWeb) || input.WasReleased(Key.Escape)))
            HideToolTip();
    }

    void Show(SceneObject panel, ToolTipWindow window, SceneObject sourceGO, string tooltip, ToolTipAlignment alignment)
    {
        var source = sourceGO.StageRect;
        var pageShift = DialogGrid.instance == null ? 0 : DialogGrid.instance.GetShift(sourceGO);
        panel.SetActive(true);
        window.Reset();
        window.SetToolTipText(tooltip);
        World.Current.LayoutNow();
        var size = new Vector2(window.box.Width, window.box.Height);
        var away = new Vector2(source.Width + size.X, source.Height + size.Y) / 2 + new Vector2(PADDING);
        var stage = World.Current.StageSize;
        var middle = new Vector2(source.MidX, source.MidY) + alignment switch
        {
            ToolTipAlignment.Top => new Vector2(0, -away.Y),
            ToolTipAlignment.Bottom => new Vector2(0, away.Y),
            ToolTipAlignment.Left => new Vector2(-away.X, 0),
            ToolTipAlignment.Right => new Vector2(away.X, 0),
            _ => Vector2.Zero,
        };
        // A page has no room beside things.
        if (!UIManager.isWeb)
            middle.X = WideList.FindMiddle(sourceGO) ?? stage.X / 2 + pageShift;
        var margin = size / 2 + new Vector2(PADDING);
        window.Object.Position = Vector2.Max(margin, Vector2.Min(middle, stage - margin));
        window.Show();
        m_isHiding = false;
    }

    void HideToolTipComplete()
    {
        m_isHiding = true;
        if (toolTipPanel != null)
            toolTipPanel.SetActive(false);
    }
}
