/*
 * Shows the player's place on the event's board and opens that board. Refresh derives hidden,
 * locked or unlocked from the manager, while the place arrives separately through the manager's
 * events. A finished push makes the button request the board, and the answer comes back to
 * OnLeaderboardUpdate, which remembers the player's entry for the label.
 */
namespace Quillfen;

/// <summary>Leads to the board of the event and says which place the player has.</summary>
public sealed class EventLeaderboardButton : BehaviouralStatesButton
{
    public const string TUTORIAL = TutorialName.EVENT_LEADERBOARDS;

    PlayerLeaderboardEntry? player;

    static LeaderboardV2Manager manager => LeaderboardV2Manager.instance;

    public override void Refresh()
    {
        if (!manager.IsEventLeaderboardEnable())
            Hide();
        else if (manager.IsEventLeaderboardUnlocked())
        {
            // Checked before Unlock, while the state still tells that the label holds the text of
            // the lock.
            if (currentState == STATES.LOCKED)
                labelText = "";
            Unlock();
        }
        else
            Lock();
        ProcessCurrentState();
    }

    public override void OnClick()
    {
        if (!manager.IsEventLeaderboardEnable())
            return;
        // The state is the one of the last Refresh. Cheaters are told apart first, because the
        // level named in the other dialog wouldn't let them in.
        if (currentState == STATES.UNLOCKED)
            DialogHelper.Open<EventLeaderboardDialog>(dialog => dialog.Populate("FeatureButton"));
        else if (UserManager.instance.IsCheater())
            ProgressionLeaderboardManager.DisplayCheaterDialog();
        else
            manager.DisplayEventLeaderboardLockedDialog();
    }

    /// <summary>With null a new board is on its way, and the old place says nothing any more.</summary>
    public void OnLeaderboardUpdate(EventLeaderboardModel? board)
    {
        // A board without the player sets this to null, which reads as not ranked; a null board
        // leaves the old entry and only hides the label.
        if (board != null)
            player = board.CurrentUser;
        TryUpdateLabel(board != null);
    }

    public void TryUpdateLabel(bool show)
    {
        if (label == null)
            return;
        label.Object.SetActive(show);
        // A place is written only in IDLE, so a board has to be announced after the state has gone
        // back, or the waiting text stays.
        if (!show || manager.currentState != LeaderboardV2Manager.State.IDLE)
            return;
        if (player == null)
            labelText = LocalizationManager.instance.GetText("LeaderboardUserNotRanked");
        else if (player.Position >= 0)
            labelText = LeaderboardTexts.Get("LeaderboardPositionWithNewLine", "position", LeaderboardTexts.FormatPosition(player.Position));
    }

    public void RequestLeaderboardPosition() => manager.GetActiveEventLeaderboardModel();

    protected override void OnCreate()
    {
        base.OnCreate();
        LeaderboardV2Manager.Events.OnEventLeaderboardPulled.Add(OnLeaderboardUpdate);
        LeaderboardV2Manager.Events.OnEventLeaderboardPushed.Add(RequestLeaderboardPosition);
    }

    protected override void OnEnable()
    {
        // Without an eligible schedule there is no board name to ask for, and nothing is pulled.
        if (UserEventManager.instance.GetEligibleScheduleConfig(true) is { } schedule)
            manager.PullEventLeaderboard(schedule.GetProgressionLeaderboardName(), readOnly: true);
    }

    protected override void ProcessHiden()
    {
        labelText = "";
        base.ProcessHiden();
    }

    protected override void ProcessLocked()
    {
        base.ProcessLocked();
        // A null board may have hidden the label, which is needed again here.
        label?.Object.SetActive(true);
    }

    /// <summary>The dot stays until somebody has explained the board.</summary>
    protected override void ProcessUnlocked()
    {
        UIUtil.SetNotificationDotVisibility(Object, !TutorialManager.instance.IsTutorialFinished(TUTORIAL));
        Object.SetActive(true);
        if (manager.currentState == LeaderboardV2Manager.State.PULLING)
            labelText = LocalizationManager.instance.GetText("LeaderboardWaitingForUpdate");
    }
}
