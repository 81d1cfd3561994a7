namespace Quillfen;

/// <summary>
/// The narrator speaks page by page; a tap anywhere leads on, and so do Enter and Space. What he says first is given to Populate, the rest is queued.
/// </summary>
public sealed class AnnouncementDialog : BaseDialog
{
    /// <summary>Time to read before taps count, in seconds.</summary>
    public const float DISMISS_DELAY = 1;

    /// <summary>The tabs hide so much of him.</summary>
    const float BEHIND_TABS = 40;

    /// <summary>His size in front of what fills the screen, and the place of the box beside him.</summary>
    const float ASIDE = 0.68f;
    static readonly Vector2 s_boxAside = new(204, -96);
    const float BOX_WIDTH_ASIDE = 322;

    /// <summary>The box goes no higher than this above the ground, or it would leave him, and keeps so far from buttons.</summary>
    const float HIGHEST = 300;
    const float GAP = 10;

    public ZararOdaPanel zararOda = null!;
    public SceneObject stand = null!;

    /// <summary>What he talks about, and the tabs that he stands behind.</summary>
    public Highlight thing = null!;
    public Highlight tabs = null!;
    public SceneObject messageContainer = null!;
    public Text messageLabel = null!;
    public Text clickToContinueLabel = null!;

    readonly Queue<(ZararOdaState State, string Message)> m_pages = [];
    float m_dismissDelay;
    bool m_allowClick;
    bool m_pausesGame;
    bool m_isOverWindow;
    Action? m_onCloseCallback;

    /// <summary>His pose now.</summary>
    public ZararOdaState state { get; set; }

    /// <summary>Where he wants a tap; null for nowhere in particular.</summary>
    public Func<TutorialAim?>? aim { get; set; }

    static bool isKeyPressed => World.Current.Input.WasPressed(Key.Enter) || World.Current.Input.WasPressed(Key.Space);

    /// <summary>One thing can be tapped while he still explains it. Who is to choose among several hears him out, or a tap to go on would be a choice.</summary>
    bool isTimeToTap => m_pages.Count == 0 || aim?.Invoke() is { places.Count: 1 };

    public void Populate(ZararOdaState newState, string message, bool pauseGame, bool dismissDelay, Action? onCloseCallback)
    {
        m_pausesGame = pauseGame;
        KeepPause();
        state = newState;
        Say(message);
        m_onCloseCallback = onCloseCallback;
        AllowClick(false);
        m_dismissDelay = dismissDelay ? DISMISS_DELAY : 0;
        clickToContinueLabel.Value = "";
        ZararOdaPanel.Speak(messageContainer).OnDone(WaitForTapToContinue);
    }

    public void Queue(ZararOdaState nextState, string message) => m_pages.Enqueue((nextState, message));

    /// <summary>A tap anywhere. One on what he wants tapped counts there, too, and he has nothing to add.</summary>
    public void OnClick()
    {
        if (!m_allowClick)
            return;
        var wanted = FindWanted();
        if (wanted == null && m_pages.TryDequeue(out var page))
        {
            state = page.State;
            ShowNarrator();
            Say(page.Message);
            return;
        }
        // Closed first, so that what the callback opens is never taken for this dialog.
        Close();
        m_onCloseCallback?.Invoke();
        if (wanted != null)
            wanted.Click();
    }

    protected override void OnEnable()
    {
        TakePlace();
        ShowNarrator();
    }

    protected override void Update()
    {
        KeepPause();
        if (tabs.Of != null)
            thing.Of = isTimeToTap ? Spotlight.instance.target : null;
        if (isKeyPressed && DialogManager.instance.IsActiveDialog(this))
            GetComponent<Button>()?.Click();
    }

    protected override void OnDestroy()
    {
        if (m_pausesGame && TimeScaleManager.exists)
            TimeScaleManager.instance.RemoveGameTimeScale(TimeScaleID.ANNOUNCEMENT_PAUSE);
    }

    /// <summary>The button below the tap, unless he or his words stand in front of it.</summary>
    Button? FindWanted()
    {
        var point = World.Current.Input.Pointer.Point;
        bool IsAt(SceneObject o) => o.IsActive && o.StageRect.Contains(point.X, point.Y);
        var isBehindHim = IsAt(messageContainer) || (IsAt(zararOda.Object) && !(tabs.Of != null && IsAt(tabs.Of)));
        return isKeyPressed || !isTimeToTap || isBehindHim ? null
            : aim?.Invoke()?.places.Where(IsAt).Select(place => place.GetComponent<Button>()).FirstOrDefault(button => button is { IsInteractable: true });
    }

    /// <summary>Pauses the game again: all narrators share one pause, and the one who just left has ended it.</summary>
    void KeepPause()
    {
        if (m_pausesGame)
            TimeScaleManager.instance.AddGameTimeScale(TimeScaleID.ANNOUNCEMENT_PAUSE, 0);
    }

    /// <summary>A tap that comes too soon makes no sound either.</summary>
    void AllowClick(bool allow)
    {
        m_allowClick = allow;
        if (GetComponent<Button>() is { } button)
            button.Interactable = allow;
    }

    /// <summary>Over the main screen he is a part of it, over anything else he stands in front. Where there is much to see, he makes himself small.</summary>
    void TakePlace()
    {
        if (!GameManager.IsReady())
            return;
        m_isOverWindow = DialogManager.instance.hasPanel;
        if (m_isOverWindow || IsChoiceInView())
        {
            zararOda.Object.Scale = new(ASIDE);
            messageContainer.Position = s_boxAside;
            messageContainer.Size = messageContainer.Size with { X = BOX_WIDTH_ASIDE };
        }
        if (m_isOverWindow)
        {
            KeepClear();
            return;
        }
        stand.Position = new(0, -BEHIND_TABS);
        tabs.Of = NavigationPanel.instance.Object;
    }

    /// <summary>Of candidates or of friends.</summary>
    static bool IsChoiceInView() => CandidateDialog.instance is var campaign && campaign != null && DialogGrid.instance.IsInView(campaign)
        && (campaign.IsSelectPoliticianPanelOpen() || campaign.selectCandidateContainer.IsActive);

    void ShowNarrator() => zararOda.ShowZararOda(state);

    void Say(string message)
    {
        messageLabel.Value = message;
        if (m_isOverWindow)
            KeepClear();
    }

    /// <summary>Whoever taps on and on at his words shouldn't end up on a button that can't be taken back, so the box stands above those.</summary>
    void KeepClear()
    {
        messageContainer.Position = s_boxAside;
        Object.LayoutNow();
        var (ground, height) = (messageContainer.Parent!.StageRect, messageContainer.Height);
        var box = SKRect.Create(ground.Left + s_boxAside.X, ground.Bottom + s_boxAside.Y - height, BOX_WIDTH_ASIDE, height);
        var buttons = DialogManager.instance.m_dialogPanel.GetComponentsInChildren<Selectable>()
            .Where(button => button.Deliberate).Select(button => button.Object.StageRect).OrderByDescending(button => button.Top);
        foreach (var button in buttons.Where(button => button.Top - GAP > ground.Bottom - HIGHEST))
        {
            if (button.IntersectsWith(box))
                box.Offset(0, button.Top - GAP - box.Bottom);
        }
        messageContainer.Position = s_boxAside with { Y = box.Bottom - ground.Bottom };
    }

    void WaitForTapToContinue() => Tween.Value(this, 0, 1, m_dismissDelay, _ => { }).OnDone(ShowTapToContinue);

    void ShowTapToContinue()
    {
        AllowClick(true);
        clickToContinueLabel.Value = LocalizationManager.instance.GetText(UIManager.isWeb ? "click_to_continue" : "tap_to_continue");
    }
}
