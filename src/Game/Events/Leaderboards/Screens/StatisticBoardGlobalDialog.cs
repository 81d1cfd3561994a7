/*
 * Shows the top rows of a board and lets the player ask for them again. Opening fills the list
 * from the model if it holds global entries, and otherwise takes the same path as a click on
 * refresh: wait, queue a request, and let the success callback lead through OnArrived to Fill.
 */
namespace Quillfen;

/// <summary>The top of a board. It can be asked for anew, though not all the time.</summary>
public abstract class StatisticBoardGlobalDialog : StatisticBoardDialog
{
    const float UPDATE_INTERVAL = 1;

    public Button refreshButton = null!;

    readonly Interval m_update = new(UPDATE_INTERVAL);

    /// <summary>How many places the list has.</summary>
    protected int maxResults { get; private set; }

    public void OnRefreshClick()
    {
        WaitForBoard();
        leaderboards.QueueGetGlobalLeaderboard(leaderboardName, 0, maxResults);
    }

    protected override void Open()
    {
        // Must be set before OnRefreshClick, which passes it on as the size of the request.
        maxResults = board.GetGlobalResultsCount();
        speechText.Value = GetHeader();
        if (model?.globalEntries == null)
            OnRefreshClick();
        else
            Fill();
    }

    protected abstract string GetHeader();

    protected override void Fill()
    {
        FillRows(model?.globalEntries ?? []);
        RefreshButton();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        leaderboards.getGlobalLeaderboardSuccessCallbacks.Add(OnArrived);
    }

    protected override void Update()
    {
        if (GameManager.IsReady() && m_update.IsOver())
            RefreshButton();
    }

    void RefreshButton()
    {
        // While the dialog waits, the button stays as the wait left it; otherwise Update could
        // switch it on again before the answer is here.
        if (!areSelectableComponentsDisabled)
            refreshButton.Interactable = leaderboards.CanGetGlobalLeaderboard();
    }
}
