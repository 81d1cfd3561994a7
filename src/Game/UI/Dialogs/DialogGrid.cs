namespace Quillfen;

/// <summary>The main screen: a row of pages, one in view.</summary>
public sealed class DialogGrid : Component
{
    public const int CANDIDATE_INDEX = 2;

    /// <summary>Equal to null while no main screen stands in the scene.</summary>
    public static DialogGrid instance { get; private set; } = null!;

    /// <summary>The pages in their order.</summary>
    public Template?[] dialogs = [];
    [Missing("scrollRectSnap is null, unable to force default index.", LogKind.Error)]
    public UIScrollRectSnap scrollRectSnap = null!;
    public int defaultIndex;

    /// <summary>Pages that have still to be filled.</summary>
    readonly List<BaseDialog> m_waitingPages = [];

    public Callbacks<int> onIndexChangedEvent { get; } = new();
    public bool allowSwipe => scrollRectSnap.AllowSwipe;

    /// <summary>Makes all pages anew and shows the first one to see. The others are filled in the frames after that, or when somebody turns to them.</summary>
    public Steps Populate()
    {
        UnPopulate();
        yield return Wait.Frame;
        foreach (var dialog in dialogs)
        {
            if (dialog == null)
                Log.Warning("Empty slot in dialogs list.");
            else if (dialog.Build(scrollRectSnap.Content).GetComponent<BaseDialog>() is { } page)
                m_waitingPages.Add(page);
        }
        var choosesCandidate = !UIManager.isWeb && GameManager.instance.gameMode == GameMode.UserEvent
            && CandidateManager.instance.candidateState == CandidateState.ElectionNotStarted;
        ShowIndex(choosesCandidate ? CANDIDATE_INDEX : defaultIndex, false, null);
        FillPage(GetSelectedDialog());
        StartStep(FillOtherPages());
    }

    public void UnPopulate()
    {
        m_waitingPages.Clear();
        scrollRectSnap.Content.DestroyChildren();
    }

    /// <summary>Brings the page of this class into view. Without one, or while it is locked, nothing happens and nobody is called.</summary>
    public void ShowDialog<T>(bool animate, Action? onAnimationFinished) where T : BaseDialog
    {
        if (scrollRectSnap.IndexOf<T>() is >= 0 and var index)
            ShowIndex(index, animate, onAnimationFinished);
    }

    public void ShowIndex(int index, bool animate, Action? onAnimationFinished) => scrollRectSnap.ShowIndex(index, animate, onAnimationFinished);

    public int GetSelectedIndex() => scrollRectSnap.Index;

    public BaseDialog? GetSelectedDialog() => scrollRectSnap.selectedDialog;

    public bool IsSelectedDialog(BaseDialog? dialog) => dialog != null && GetSelectedDialog() == dialog;

    public bool IsSelectedDialog(string dialogName) => GetSelectedDialog()?.GetType().Name == dialogName;

    /// <summary>Locks a page: no tab, swipe or code shows it.</summary>
    public void BlacklistIndex(int index) => scrollRectSnap.BlacklistIndex(index);

    public void UnblacklistIndex(int index) => scrollRectSnap.UnblacklistIndex(index);

    /// <summary>The candidate's page has the theme of the candidate's side, the others the quiet ones.</summary>
    public void RefreshMusic()
    {
        if (GetSelectedDialog() is CandidateDialog)
            AudioManager.instance.PlayTapMusic();
        else
            AudioManager.instance.PlayIdleMusic();
    }

    protected override void OnCreate()
    {
        if (instance != null)
            Log.Warning("Multiple DialogGrid instances detected.");
        else
            instance = this;
        scrollRectSnap.onIndexChangedCallbacks.Add(OnIndexChanged);
    }

    Steps FillOtherPages()
    {
        while (m_waitingPages.Count > 0)
        {
            yield return Wait.Frame;
            FillPage(m_waitingPages.FirstOrDefault());
        }
    }

    void FillPage(BaseDialog? dialog)
    {
        if (dialog != null && m_waitingPages.Remove(dialog) && dialog is IEnumeratorPopulate page)
            StartStep(page.Populate());
    }

    void OnIndexChanged(int index)
    {
        FillPage(GetSelectedDialog());
        if (GameManager.IsReady()) // Nobody turned the first page.
            AudioManager.instance.Play("screen_slide");
        RefreshMusic();
        onIndexChangedEvent.Raise(index);
    }
}
