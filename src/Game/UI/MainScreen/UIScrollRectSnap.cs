namespace Quillfen;

/// <summary>The pager of the main screen. Pages can be locked, and players can switch swiping off.</summary>
public sealed class UIScrollRectSnap : PageView
{
    readonly HashSet<int> m_indexBlacklist = [];

    public Callbacks<int> onIndexChangedCallbacks { get; } = new();

    public bool isAnyPageLocked => m_indexBlacklist.Count > 0;

    /// <summary>The chosen page: it is in view, or on its way there.</summary>
    public BaseDialog? selectedDialog => Index < Content.Children.Count ? Content.Children[Index].GetComponent<BaseDialog>() : null;

    protected override bool MaySwipe => AllowSwipe && !UserGameSettingsManager.instance.disableSwipe;

    /// <summary>Place of the page of this class, or -1.</summary>
    public int IndexOf<T>() where T : BaseDialog => Content.Children.ToList().FindIndex(page => page.GetComponent<BaseDialog>() is T);

    /// <summary>Shows the nearest page there is. A locked one changes nothing and calls nobody.</summary>
    public void ShowIndex(int indexToShow, bool animate, Action? onAnimationFinished) =>
        ShowPage(indexToShow, animate && !QualitySettingsHelper.IsLowEndDevice(), onAnimationFinished);

    public void BlacklistIndex(int index) => m_indexBlacklist.Add(index);

    public void UnblacklistIndex(int index) => m_indexBlacklist.Remove(index);

    protected override bool MayShow(int index) => !m_indexBlacklist.Contains(index);

    protected override void OnCreate()
    {
        base.OnCreate();
        AllowSwipe = !QualitySettingsHelper.IsLowEndDevice();
        OnIndexChanged.Add(OnPageChanged);
    }

    void OnPageChanged(int index)
    {
        onIndexChangedCallbacks.Raise(index);
        if (selectedDialog is not { } page)
            return;
        LogManager.instance.AddBreadcrumb("GridDisplayed:" + page.GetType().Name);
        page.OnImpression();
    }
}
