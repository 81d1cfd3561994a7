namespace Quillfen;

/// <summary>
/// The main screen: a row of pages. One of them is the chosen one, which tabs and tutorials know. Where the window has room for three, three are in view, and the
/// player may touch them all. In the first steps, and while a page is locked, there is only the chosen one.
/// </summary>
public sealed class DialogGrid : Component
{
    public const int CANDIDATE_INDEX = 2;

    const int MOST_PAGES = 3;

    /// <summary>Seconds that the row takes to open or close, like a curtain.</summary>
    const float CURTAIN_TIME = 0.35f;

    /// <summary>Seconds.</summary>
    const float QUIET_TIME = 3;

    /// <summary>Equal to null while no main screen stands in the scene.</summary>
    public static DialogGrid instance { get; private set; } = null!;

    /// <summary>The pages in their order.</summary>
    public Template?[] dialogs = [];
    [Missing("scrollRectSnap is null, unable to force default index.", LogKind.Error)]
    public UIScrollRectSnap scrollRectSnap = null!;
    public int defaultIndex;

    /// <summary>Pages that have still to be filled.</summary>
    readonly List<BaseDialog> m_waitingPages = [];
    int m_pagesInView = 1;

    /// <summary>Width of the stage in the last frame.</summary>
    float m_room;

    public Callbacks<int> onIndexChangedEvent { get; } = new();
    public bool allowSwipe => scrollRectSnap.AllowSwipe;

    /// <summary>As wide as the row becomes.</summary>
    public static float widest => MOST_PAGES * pageWidth;

    static float pageWidth => StageFit.Page.X;

    /// <summary>Several pages are in view.</summary>
    public bool isWide => m_pagesInView > 1;

    /// <summary>A new page may be taken for a moment of leisure. Where several are in view the player turns to one by working on it, and has to pause before.</summary>
    public bool isQuiet => !isWide || World.Current.Input.IdleTime > QUIET_TIME;

    /// <summary>The row isn't where the candidate's page has its place.</summary>
    public bool isAwayFromHome => scrollRectSnap.MovesFor(scrollRectSnap.IndexOf<CandidateDialog>());

    /// <summary>Half of what is seen of the row, from the middle of the stage on.</summary>
    public float reach => Object.Width / 2;

    public IEnumerable<BaseDialog> dialogsInView =>
        scrollRectSnap.Content.Children.Where((_, index) => scrollRectSnap.IsInView(index)).Select(page => page.GetComponent<BaseDialog>()).OfType<BaseDialog>();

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

    /// <summary>The player sees it, chosen or not.</summary>
    public bool IsInView(BaseDialog? dialog) => dialog != null && dialog.Object.Parent == scrollRectSnap.Content && scrollRectSnap.IsInView(dialog.Object.SiblingIndex);

    /// <summary>How far the page that something belongs to, or is, stands from the middle of the stage; 0 for what is on no page.</summary>
    public float GetShift(SceneObject? thing)
    {
        var page = isWide && thing != null ? scrollRectSnap.Content.Children.FirstOrDefault(page => page.Holds(thing)) : null;
        return page == null ? 0 : page.StageRect.MidX - World.Current.StageSize.X / 2;
    }

    public bool IsSelectedDialog(string dialogName) => GetSelectedDialog()?.GetType().Name == dialogName;

    /// <summary>Locks a page: no tab, swipe or code shows it.</summary>
    public void BlacklistIndex(int index) => scrollRectSnap.BlacklistIndex(index);

    public void UnblacklistIndex(int index) => scrollRectSnap.UnblacklistIndex(index);

    /// <summary>The theme of the candidate's side while that page is in view, else a quiet one.</summary>
    public void RefreshMusic()
    {
        if (isWide || GetSelectedDialog() is CandidateDialog)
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
        scrollRectSnap.PageWidth = pageWidth;
        scrollRectSnap.OnTurned.Add(OnTurned);
        scrollRectSnap.onIndexChangedCallbacks.Add(OnIndexChanged);
    }

    protected override void Update()
    {
        var room = World.Current.StageSize.X;
        // As long as the game loads, nobody knows yet who is guided.
        var isLoading = TutorialManager.instance.config == null && !GameManager.instance.initialized;
        var isGuided = isLoading || scrollRectSnap.isAnyPageLocked || !TutorialManager.instance.IsFTUEFinished();
        var pages = isGuided || room < widest - 1 ? 1 : MOST_PAGES;
        // Nobody sees it behind the loading screen, and a window that changes its size is motion enough.
        if (pages != m_pagesInView)
            OpenCurtain(pages, UIManager.instance.initialized && room == m_room ? CURTAIN_TIME : 0);
        m_room = room;
    }

    void OpenCurtain(int pages, float seconds)
    {
        m_pagesInView = pages;
        Tween.Value(this, Object.Size.X, pages * pageWidth, seconds, width => Object.Size = Object.Size with { X = width }, Ease.InOutSine, "curtain");
        RefreshMusic();
    }

    Steps FillOtherPages()
    {
        while (m_waitingPages.Count > 0)
        {
            yield return Wait.Frame;
            FillPage(m_waitingPages.OrderByDescending(IsInView).FirstOrDefault());
        }
    }

    void FillPage(BaseDialog? dialog)
    {
        if (dialog != null && m_waitingPages.Remove(dialog) && dialog is IEnumeratorPopulate page)
            StartStep(page.Populate());
    }

    void OnTurned()
    {
        if (GameManager.IsReady()) // Nobody turned the first page.
            AudioManager.instance.Play("screen_slide");
    }

    void OnIndexChanged(int index)
    {
        FillPage(GetSelectedDialog());
        RefreshMusic();
        onIndexChangedEvent.Raise(index);
    }
}
