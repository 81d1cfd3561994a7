namespace Quillfen;

/// <summary>
/// A list of a board that ranks all players. It shows what was last heard of it and waits for news; meanwhile only its close button works. When none can be
/// had it says so, and everything works again.
/// </summary>
public abstract class StatisticBoardDialog : BaseDialog
{
    /// <summary>The rows.</summary>
    public CellList entries = null!;

    /// <summary>Somebody's word on it. He names other players, so it takes every letter literally.</summary>
    public Text speechText = null!;

    /// <summary>Stands in place of the rows when they can't be had.</summary>
    public SceneObject failureNote = null!;

    /// <summary>The board that it was opened for; "" while there is none.</summary>
    protected string leaderboardName { get; private set; } = "";

    protected abstract IStatisticBoard board { get; }

    protected LeaderboardModel? model => leaderboards.GetLeaderboardModel(leaderboardName, createIfEmpty: false);

    protected static LeaderboardManager leaderboards => LeaderboardManager.instance;

    public virtual void Populate(string trackingOrigin)
    {
        leaderboardName = board.GetLeaderboardName();
        failureNote.SetActive(false);
        if (leaderboardName == "")
            return;
        Open();
        AnalyticsHelper.TrackNavActionEvent(trackingOrigin, GetType().Name, null, AnalyticsHelper.NAV_ACTION_IMPRESSION, leaderboardName);
    }

    /// <summary>Fills it, or asks for what is missing.</summary>
    protected abstract void Open();

    /// <summary>Shows what has come.</summary>
    protected abstract void Fill();

    protected override void OnCreate() => leaderboards.getLeaderboardFailureCallbacks.Add(OnFailed);

    protected virtual void WaitForBoard()
    {
        failureNote.SetActive(false);
        FillRows([]);
        if (!areSelectableComponentsDisabled)
            DisableAllSelectableComponents(disableCloseButton: false, showSpinner: true);
    }

    protected void OnArrived(string name)
    {
        if (name != leaderboardName)
            return;
        StopWaiting();
        Fill();
    }

    protected void FillRows(List<PlayerLeaderboardEntry> players) =>
        entries.Fill(players, (LeaderboardEntryGridItem row, PlayerLeaderboardEntry player) => row.Populate(player), player => player.PlayFabId);

    protected virtual void OnFailed(string name)
    {
        if (name != leaderboardName || !areSelectableComponentsDisabled)
            return;
        StopWaiting();
        failureNote.SetActive(true);
    }

    void StopWaiting()
    {
        failureNote.SetActive(false);
        if (areSelectableComponentsDisabled)
            ReenableSelectableComponents();
    }
}
