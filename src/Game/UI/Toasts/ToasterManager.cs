namespace Quillfen;

/// <summary>What a toast tells of; each has its own badge and colours.</summary>
public enum ToasterType
{
    InvestmentBonus = 0,
    TrophyUnlocked = 1,
    BankDepositProcessed = 2,
}

/// <summary>
/// Good news for which nobody has to stop playing: one banner swings in over the main screen and away again. A newer one takes its place. While a window is open, or
/// somebody speaks, it waits: nobody reads two things at once, and it would lie on buttons there.
/// </summary>
public sealed partial class ToasterManager : ManagerSingleton<ToasterManager>
{
    /// <summary>The width of a window with room for a toast beside the money, and how much higher it hangs there: in the middle of the bar.</summary>
    const float ROOM_BESIDE_MONEY = 1020;
    const float RISE = 29.5f;

    /// <summary>Raised after each toast.</summary>
    public readonly Callbacks onShowToasterCallbacks = new();

    public SceneObject? toasterPanel;
    public Template? toasterWindowTemplate;

    ToasterWindow? m_toasterWindow;

    /// <summary>The latest news, and whether they have still to be shown.</summary>
    (ToasterType type, string title, string description) m_news;
    bool m_isWaiting;

    public void ShowToaster(ToasterType type, string title, string description)
    {
        if (m_toasterWindow == null)
        {
            Log.Warning("toaster window is null.");
            return;
        }
        m_news = (type, title, description);
        m_isWaiting = DialogManager.isMainScreenCovered;
        if (m_isWaiting)
            return;
        m_toasterWindow.ShowToaster(type, title, description);
        AudioManager.instance.Play("toaster");
        onShowToasterCallbacks.Raise();
    }

    protected override void Update()
    {
        if (m_toasterWindow == null)
            return;
        MakeRoom(toasterPanel!);
        if (DialogManager.isMainScreenCovered)
        {
            if (!m_toasterWindow.IsActive)
                return;
            m_isWaiting = true; // Somebody opened a window before there was time to read it.
            m_toasterWindow.InstantHide();
        }
        else if (m_isWaiting)
        {
            ShowToaster(m_news.type, m_news.title, m_news.description);
        }
    }

    /// <summary>
    /// Beside the money, where the window is wide enough for that, and not on it. The panel stays as narrow as a page, so that the hinge lies out of sight.
    /// </summary>
    static void MakeRoom(SceneObject panel)
    {
        var width = Math.Min(World.Current.StageSize.X, DialogGrid.widest);
        panel.Position = new((panel.Width - width) / 2, width < ROOM_BESIDE_MONEY ? 0 : -RISE);
    }

    protected override void OnCreate()
    {
        BecomeInstance();
        if (toasterPanel == null)
            Log.Warning("toaster panel is null.");
        else if (toasterWindowTemplate == null)
            Log.Warning("toaster window template is null.");
        else if (toasterWindowTemplate.Build(toasterPanel, active: false).GetComponent<ToasterWindow>() is { } window)
            m_toasterWindow = window;
        else
            Log.Warning("toaster window game object does not have a ToasterWindow component.");
    }
}
