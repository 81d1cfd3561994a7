namespace Quillfen;

/// <summary>What a toast tells of; each has its own badge and colours.</summary>
public enum ToasterType
{
    InvestmentBonus = 0,
    TrophyUnlocked = 1,
    BankDepositProcessed = 2,
}

/// <summary>Good news for which nobody has to stop playing: one banner swings in over everything and away again. A newer one takes its place.</summary>
public sealed partial class ToasterManager : ManagerSingleton<ToasterManager>
{
    /// <summary>Raised after each toast.</summary>
    public readonly Callbacks onShowToasterCallbacks = new();

    public SceneObject? toasterPanel;
    public Template? toasterWindowTemplate;

    ToasterWindow? m_toasterWindow;

    /// <summary>The latest news while something great is being revealed.</summary>
    Action? m_waiting;

    public void ShowToaster(ToasterType type, string title, string description)
    {
        if (isRevealing)
        {
            m_waiting = () => ShowToaster(type, title, description);
            return;
        }
        if (m_toasterWindow == null)
        {
            Log.Warning("toaster window is null.");
            return;
        }
        m_toasterWindow.ShowToaster(type, title, description);
        AudioManager.instance.Play("toaster");
        onShowToasterCallbacks.Raise();
    }

    static bool isRevealing => DialogManager.exists && DialogManager.instance.TryGetActiveDialog(out var dialog) && dialog is RevealDialog;

    protected override void Update()
    {
        if (m_waiting == null || isRevealing)
            return;
        var show = m_waiting;
        m_waiting = null;
        show();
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
