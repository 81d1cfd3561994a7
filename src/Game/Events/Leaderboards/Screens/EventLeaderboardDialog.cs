namespace Quillfen;

/// <summary>
/// The board of the event: the player's place in the hands of the host, everybody below it, and what the place would pay. It fills itself with every board
/// that is heard of while it is open.
/// </summary>
public sealed class EventLeaderboardDialog : BaseDialog
{
    const string HOST = "EventBoardHost";

    /// <summary>Who comes next is as interesting as who is ahead.</summary>
    const int ROWS_BELOW_OWN = 3;

    // Of the hand that shows new players the prizes.
    static readonly Vector2 s_pointerOffset = new(92, -16);

    /// <summary>The host of this event and his world, made from the template named <c>EventBoardHost_</c> and the event's template.</summary>
    public SceneObject host = null!;

    [Missing("Unable to populate dialog content. Null grid item prefab reference")]
    public CellList gridItemContent = null!;

    /// <summary>Ends a board that others can still join.</summary>
    [Missing("Unable to instantiate uncompleted leaderboard. Null prefab reference")]
    public Template prefabUncompleatdLeaderboard = null!;

    [Missing("Unable to enable/disable profile panel. Null inspector reference")]
    public SceneObject panelProfile = null!;
    public EventLeaderboardPlayerInfoPanel playerInfoPanel = null!;

    [Missing("Unable to populate level label. Null inspector reference")]
    public Text labelLevel = null!;

    [Missing("Unable to populate time label. Null inspector reference")]
    public Text labelTime = null!;

    /// <summary>What the player's place pays if it ended now.</summary>
    public EventLeaderboardPrize prize = null!;

    /// <summary>The next better prize, and how far it is.</summary>
    public EventLeaderboardPrize nextPrize = null!;

    [Missing("Unable to show pointer on reward button. Null reference")]
    public Button rewardsButton = null!;

    /// <summary>What the host says; he names other players, so it takes every letter literally.</summary>
    public Text speechText = null!;
    public SceneObject failureNote = null!;

    SceneObject? m_notFullNote;
    SceneObject? tutorialPointerForRewardButton;

    /// <summary>A row near the player's own, to be scrolled to as soon as there is something to see; only once, for then the player may look wherever he likes.</summary>
    string? m_rowToShow;
    bool m_hasShownOwnRow;

    public static class Events
    {
        public static readonly Callbacks OnDialogPopulated = new();
    }

    static LeaderboardV2Manager manager => LeaderboardV2Manager.instance;

    public void Populate(string origin)
    {
        AnalyticsHelper.TrackNavActionEvent(origin, nameof(EventLeaderboardDialog), null, "open", null);
        ShowHost();
        TryEnableTutorialPointer();
        SetTitleText(LocalizationManager.instance.GetText("UserEventLeaderboardDialogTitle"));
        WaitForLeaderboardModel(true);
        manager.GetActiveEventLeaderboardModel();
        Events.OnDialogPopulated.Raise();
    }

    public void UpdateDialogContent(EventLeaderboardModel? board)
    {
        if (board == null)
        {
            Log.Warning("Unable to populate dialog content. Null leaderboard model");
            return;
        }
        DestroyContent();
        gridItemContent.Fill(board.Entries, (EventLeaderboardEntryGridItem row, PlayerLeaderboardEntry player) => row.Populate(player), player => player.PlayFabId);
        TryInstantiateUncompleatedLeaderboardPrefab(board);
        UpdateProfilePanel(board);
        WaitForLeaderboardModel(false);
        speechText.Value = EventBoardSpeech.About(board);
        if (!m_hasShownOwnRow)
            m_rowToShow = board.CurrentUser == null ? null : board.Entries[Math.Min(board.Entries.IndexOf(board.CurrentUser) + ROWS_BELOW_OWN, board.Entries.Count - 1)].PlayFabId;
    }

    /// <summary>Answers whether the board has room for others.</summary>
    public bool TryInstantiateUncompleatedLeaderboardPrefab(EventLeaderboardModel? board)
    {
        if (board == null)
            Log.Warning("Unable to instantiate uncompleted leaderboard. Null leaderboard instance");
        if (board?.IsComplete() != false)
            return false;
        m_notFullNote = prefabUncompleatdLeaderboard.Build(gridItemContent.Content);
        return true;
    }

    public void UpdateProfilePanel(EventLeaderboardModel? board)
    {
        if (board == null)
        {
            Log.Warning("Unable to populate profile panel. Null event leaderboard model");
            return;
        }
        playerInfoPanel.Populate(board.CurrentUser, LeaderboardV2Manager.GetLastPositionForEventLeaderboard());
        prize.Populate(board.CurrentUser);
        nextPrize.PopulateNext(board.CurrentUser);
        labelLevel.Value = labelTime.Value = "";
        if (board.CurrentUser == null)
            return;
        if (manager.DecryptScore(board.CurrentUser.StatValue, null) is { } score)
            LeaderboardTexts.ShowScore(score, labelLevel, labelTime);
        else
            Log.Warning("Unable to populate profile panel completely. Null score instance");
    }

    public void SetProfilePanelActive(bool active) => panelProfile.SetActive(active);

    public void WaitForLeaderboardModel(bool isWaiting)
    {
        failureNote.SetActive(false);
        SetProfilePanelActive(!isWaiting);
        SetSpinnerActive(isWaiting);
        if (!isWaiting)
            return;
        prize.Object.SetActive(false);
        DestroyContent();
        gridItemContent.Fill(Array.Empty<PlayerLeaderboardEntry>(), (EventLeaderboardEntryGridItem _, PlayerLeaderboardEntry _) => { });
        speechText.Value = EventBoardSpeech.Get("waiting");
    }

    public void OnClickShowRewards()
    {
        var dialog = DialogManager.instance.StackDialog<EventLeaderboardRewardsDialog>();
        if (dialog == null)
        {
            Log.Warning("Unable to show reward dialog. Null dialog reference");
            return;
        }
        TryDestroyTutorialPointer();
        dialog.Populate(nameof(EventLeaderboardDialog));
    }

    public void OnInfoClick() => SessionManager.instance.DisplayUpdateDisplayNameConfirmationDialog();

    public void TryEnableTutorialPointer()
    {
        if (TutorialManager.instance.IsTutorialFinished(EventLeaderboardButton.TUTORIAL))
            return;
        tutorialPointerForRewardButton = TutorialPointer.PointAt(rewardsButton.Object, s_pointerOffset, 0, TutorialPointer.TOP_LEFT);
        if (tutorialPointerForRewardButton == null)
            Log.Warning("Unable to show pointer on reward button. Prefab not found");
    }

    public void TryDestroyTutorialPointer()
    {
        if (tutorialPointerForRewardButton != null)
            tutorialPointerForRewardButton.Destroy();
    }

    protected override void OnCreate()
    {
        LeaderboardV2Manager.Events.OnEventLeaderboardPulled.Add(UpdateDialogContent);
        LeaderboardV2Manager.Events.OnEventLeaderboardFailed.Add(OnFailed);
    }

    protected override void Update()
    {
        if (m_rowToShow == null)
            return;
        if (gridItemContent.CellOf<EventLeaderboardEntryGridItem>(m_rowToShow) is { } row)
            gridItemContent.GetComponent<ScrollView>()?.Show(row.Object);
        (m_rowToShow, m_hasShownOwnRow) = (null, true);
    }

    /// <summary>What stands among the rows and isn't one.</summary>
    void DestroyContent()
    {
        if (m_notFullNote != null)
            m_notFullNote.Destroy();
        m_notFullNote = null;
    }

    void ShowHost()
    {
        host.DestroyChildren();
        var own = $"{HOST}_{UserEventManager.instance.GetActivatedTemplateName()}";
        Template.Build(Template.Exists(own) ? own : HOST, host);
    }

    /// <summary>The last board stays, if there was one.</summary>
    void OnFailed()
    {
        if (panelProfile.IsActive)
            return;
        SetSpinnerActive(false);
        failureNote.SetActive(true);
        speechText.Value = EventBoardSpeech.Get("failed");
    }
}
