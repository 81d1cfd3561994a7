using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>
/// Opens all windows over the main screen. A dialog is made hidden, filled by its caller, and shown after the frame's updates: the newest panel, and
/// in front of it the popup that has waited longest. The veil lies behind the dialog that takes the input, over everything else.
/// </summary>
public sealed partial class DialogManager : ManagerSingleton<DialogManager>
{
    /// <summary>Seconds after the last dialog has closed. By then the veil has faded out.</summary>
    const float TIDY_DELAY = 0.25f;

    public const string SCREEN_WEB = "Web";
    public const string SCREEN_MOBILE = "Mobile";

    /// <summary>Holds veil and dialogs, and is active exactly while there are dialogs.</summary>
    [Missing("Dialog panel is null. DIALOGS WILL NOT WORK!", LogKind.Error)]
    public SceneObject m_dialogPanel = null!;
    public SceneObject? dialogPanelsContainer;
    public SceneObject? dialogPopupsContainer;
    public SceneObject veil = null!;

    /// <summary>Takes the veil's place when the last dialog is gone, and fades away.</summary>
    public SceneObject afterglow = null!;

    readonly List<BaseDialog> m_popups = [];
    readonly List<BaseDialog> m_panels = [];
    bool canRefreshAfterUpdates;
    bool m_wasCovered;
    Step? m_tidyingUp;

    /// <summary>All that are open, shown or waiting.</summary>
    public int dialogCount => m_popups.Count + m_panels.Count;

    /// <summary>A panel lies over the main screen, with or without a popup in front of it.</summary>
    public bool hasPanel => Head(m_panels) != null;

    /// <summary>Something lies over the main screen: a dialog, the loading screen with its news, or what sponsors, store or publisher show.</summary>
    public static bool isMainScreenCovered => (exists && instance.HasActiveDialog()) || (UIManager.instance != null && UIManager.instance.mainScreen.Alpha == 0)
        || AdScreen.isOpen || StoreSheet.instance != null || AccountWindow.instance != null;

    /// <summary>Makes a dialog of this class and queues it; null, with the reason in the log, if that can't be.</summary>
    public T? StackDialog<T>() where T : BaseDialog
    {
        if (TryInstanceNewDialog(typeof(T)) is not T dialog)
        {
            Log.Warning($"Unable to create dialog instance for '{typeof(T).Name}' type");
            Log.Warning("Unable to add new dialog to queue");
            return null;
        }
        if (dialog.dialogType == DialogType.Popup)
            m_popups.Add(dialog);
        else
            m_panels.Insert(0, dialog);
        World.Current.Input.Pointer.SpendSurprise();
        Rearrange();
        dialog.SetTitleText(dialog.GetDefaultTitleText());
        PlaySound("menu_open");
        return dialog;
    }

    /// <summary>Lets a dialog go before all others of its kind, for questions that can't wait.</summary>
    public void ShowFirst(BaseDialog dialog)
    {
        var queue = QueueOf(dialog);
        if (queue == null)
            return;
        queue.Remove(dialog);
        queue.Insert(0, dialog);
        Rearrange();
    }

    /// <summary>An open dialog of exactly this class, shown or waiting.</summary>
    public bool TryGetQueuedDialog<T>([NotNullWhen(true)] out T? dialog) where T : BaseDialog => TryGetQueuedDialog(typeof(T), out dialog);

    public bool TryGetQueuedDialog<T>(Type type, [NotNullWhen(true)] out T? dialog) where T : BaseDialog
    {
        dialog = m_popups.Concat(m_panels).FirstOrDefault(queued => queued != null && queued.GetType() == type) as T;
        return dialog != null;
    }

    /// <summary>The one that takes the input.</summary>
    public bool TryGetActiveDialog([NotNullWhen(true)] out BaseDialog? activeDialog)
    {
        activeDialog = Head(m_popups) ?? Head(m_panels);
        return activeDialog is not null;
    }

    public bool HasActiveDialog() => TryGetActiveDialog(out _);

    public bool IsActiveDialog(BaseDialog? baseDialog) => baseDialog != null && TryGetActiveDialog(out var active) && active == baseDialog;

    public void CloseActiveDialog()
    {
        if (TryGetActiveDialog(out var dialog))
            PressClose(dialog);
    }

    /// <summary>Closes what is open now, one after the other. It ends at a dialog that refuses, and at what the closing itself has opened.</summary>
    public void CloseAllActiveDialogs()
    {
        var open = m_popups.Concat(m_panels).ToHashSet();
        while (TryGetActiveDialog(out var dialog) && open.Remove(dialog))
            PressClose(dialog);
    }

    /// <summary>The veil was tapped.</summary>
    public void OnTapAnywhereToClose()
    {
        if (TryGetActiveDialog(out var dialog) && !dialog.forceClose)
            PressClose(dialog);
    }

    /// <summary>
    /// All that is open shows and asks for something of the mode that is left, so it goes without an answer. What was still being revealed is the player's by then.
    /// </summary>
    public override void LeaveMode()
    {
        foreach (var dialog in m_popups.Concat(m_panels).ToArray())
        {
            if (dialog != null)
                dialog.dialogRoot.DestroyNow();
        }
        RemoveDestroyed(m_popups);
        RemoveDestroyed(m_panels);
        SetDialogPanelActive(HasActiveDialog());
    }

    /// <summary>For <see cref="BaseDialog.Close"/>: takes the dialog out and shows what waits behind it.</summary>
    public void OnDialogClose(BaseDialog dialog)
    {
        // A page of the main screen, or a dialog that is closed a second time, waits in no queue.
        if (QueueOf(dialog) is not { } queue)
            return;
        var head = Head(queue)!;
        queue.Remove(head);
        if (head != dialog)
        {
            Log.Error("THE CLOSED DIALOG DO NOT MATCH THE DEQUEUED DIALOG");
            queue.Remove(dialog);
            head.OnClosed();
        }
        PlaySound("dialog_close");
        ShowPriorityDialogs();
        if (!HasActiveDialog() && Desktop.HasWindow)
        {
            m_tidyingUp?.Stop();
            m_tidyingUp = StartStep(TidyUp());
        }
    }

    /// <summary>Collects the garbage of closed dialogs while nothing moves; otherwise that would happen while the next one springs in, and make it stutter.</summary>
    Steps TidyUp()
    {
        yield return Wait.RealSeconds(TIDY_DELAY);
        if (!HasActiveDialog())
            GC.Collect(1, GCCollectionMode.Forced, blocking: true);
    }

    public string GetScreenType() => UIManager.isWeb ? SCREEN_WEB : SCREEN_MOBILE;

    /// <summary>The template of a dialog class, one for this kind of screen before the common one.</summary>
    public Template? GetDialogTemplate(string dialogType)
    {
        var special = $"{dialogType}@{GetScreenType()}";
        return Template.Exists(special) ? Template.Get(special) : Template.Exists(dialogType) ? Template.Get(dialogType) : null;
    }

    protected override void OnCreate()
    {
        BecomeInstance();
        if (dialogPanelsContainer == null || dialogPopupsContainer == null)
            Log.Error("Dialog container is null. DIALOGS WILL NOT WORK!");
        m_dialogPanel.SetActive(false);
    }

    protected override void LateUpdate()
    {
        if (m_wasCovered != isMainScreenCovered)
        {
            m_wasCovered = isMainScreenCovered;
            World.Current.Input.Pointer.SpendDoubleClick(); // Films and the store come and go by themselves.
        }
        var died = RemoveDestroyed(m_popups) | RemoveDestroyed(m_panels);
        if (!died && !canRefreshAfterUpdates)
            return;
        canRefreshAfterUpdates = false;
        ShowPriorityDialogs();
    }

    /// <summary>Silent for dialogs that come before there is sound.</summary>
    static void PlaySound(string name)
    {
        if (AudioManager.instance.initialized)
            AudioManager.instance.Play(name);
    }

    /// <summary>Dialogs may also die with what they belong to, without closing. Their windows go after them.</summary>
    static bool RemoveDestroyed(List<BaseDialog> queue)
    {
        if (queue.Count == 0)
            return false;
        queue.FindAll(dialog => dialog == null).ForEach(dialog => dialog.dialogRoot.Destroy());
        return queue.RemoveAll(dialog => dialog == null) > 0;
    }

    /// <summary>The first that lives, or null: never a destroyed one.</summary>
    static BaseDialog? Head(List<BaseDialog> queue) => queue.Find(dialog => dialog != null);

    List<BaseDialog>? QueueOf(BaseDialog dialog) => m_popups.Contains(dialog) ? m_popups : m_panels.Contains(dialog) ? m_panels : null;

    BaseDialog? TryInstanceNewDialog(Type type)
    {
        if (GetDialogTemplate(type.Name) is not { } template)
        {
            Log.Warning("Unable to create a new dialog instance.Null dialog type. Null dialog template");
            return null;
        }
        if (template.RootComponent<BaseDialog>() is not { } written || !type.IsInstanceOfType(written))
        {
            Log.Warning("Unable to create a new dialog instance.Null dialog type. Unable to get BaseDialog component");
            return null;
        }
        var layer = written.dialogType == DialogType.Popup ? dialogPopupsContainer : dialogPanelsContainer;
        if (layer == null)
            return null;
        var dialog = template.Build(layer, active: false).GetComponent<BaseDialog>()!;
        if (dialog.frameTemplate != null)
            PutIntoFrame(dialog, layer);
        dialog.dialogRoot.MaxSize = new(dialog.maxWidth, dialog.maxHeight);
        return dialog;
    }

    static void PutIntoFrame(BaseDialog dialog, SceneObject layer)
    {
        var frame = dialog.frameTemplate!.Build(layer, active: false);
        if (frame.GetComponent<BaseDialogFrame>() is { } component)
        {
            component.Populate(dialog);
            return;
        }
        Log.Warning("Dialog frame resource was loaded but does not have a component of sub-class BaseDialogFrame.");
        frame.Destroy();
    }

    /// <summary>A dialog whose closing fails is removed all the same; otherwise it would take all input for ever.</summary>
    void PressClose(BaseDialog dialog)
    {
        if (dialog.Guard(nameof(dialog.OnCloseButtonClick), dialog.OnCloseButtonClick) || dialog.disableClose || QueueOf(dialog) == null)
            return;
        OnDialogClose(dialog);
        dialog.OnClosed();
    }

    /// <summary>Hides all but the first of each kind at once; those show after the frame's updates, however many are stacked in it.</summary>
    void Rearrange()
    {
        canRefreshAfterUpdates = true;
        World.Current.Input.Pointer.SpendDoubleClick();
        SetDialogPanelActive(HasActiveDialog());
        foreach (var queue in new[] { m_popups, m_panels })
        {
            var head = Head(queue);
            foreach (var dialog in queue.Where(dialog => dialog != null && dialog != head).ToArray())
                dialog.Guard(nameof(dialog.Hide), dialog.Hide);
        }
    }

    /// <summary>Shows the first panel and the first popup. If one of them fails, the other still shows.</summary>
    void ShowPriorityDialogs()
    {
        World.Current.Input.Pointer.SpendDoubleClick();
        SetDialogPanelActive(HasActiveDialog());
        foreach (var queue in new[] { m_panels, m_popups })
        {
            if (Head(queue) is { } dialog)
                dialog.Guard(nameof(dialog.Show), () => dialog.Show(false));
        }
        SetDialogPanelActive(HasActiveDialog());
    }

    void SetDialogPanelActive(bool active)
    {
        veil.SiblingIndex = Head(m_popups) == null ? 0 : 1;
        if (m_dialogPanel.ActiveSelf == active)
            return;
        m_dialogPanel.SetActive(active);
        if (active)
            return;
        afterglow.SetActive(false);
        afterglow.SetActive(true);
        ReturnToPage();
    }

    /// <summary>Whatever was done in the dialogs, the pages that were below them may tell of it now.</summary>
    static void ReturnToPage()
    {
        if (!GameManager.IsReady() || DialogGrid.instance == null)
            return;
        foreach (var page in DialogGrid.instance.dialogsInView.ToArray())
            page.Guard(nameof(page.OnUnstack), () => page.OnUnstack(true));
    }
}
