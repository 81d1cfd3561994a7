namespace Quillfen;

/// <summary>What the screens of a board ask of it, whichever it is.</summary>
public interface IStatisticBoard
{
    /// <summary>"" while there is none.</summary>
    string GetLeaderboardName();

    int GetGlobalResultsCount();

    int GetAroundPlayerResultsCount();

    /// <summary>The place before the latest score was sent, counted from 0; -1 before the first.</summary>
    int GetLastPosition();

    /// <summary>Null until it has been heard of, and for who isn't on the board.</summary>
    PlayerLeaderboardEntry? GetLoggedInUserLeaderboardEntry();

    /// <summary>Asks for the player's place, some seconds from now.</summary>
    void GetLeaderboardPosition(float delay);
}

/// <summary>
/// What the boards that rank all players of the game by one number have in common: they hear of each new office, remember the place that the player had
/// until then, and ask for the new one when the backend has counted the score.
/// </summary>
public abstract class StatisticBoardManager<T> : ManagerSingleton<T>, IStatisticBoard where T : StatisticBoardManager<T>, new()
{
    Step? m_positionFetch;

    /// <summary>The backend knew no score of the player, and was told it.</summary>
    bool m_isAnnounced;

    /// <summary>The place has been asked for, and the answer isn't here yet.</summary>
    public bool isWaitingForLatestPosition { get; private set; }

    protected static LeaderboardManager leaderboards => LeaderboardManager.instance;

    /// <summary>Without it there is nobody to compare oneself with.</summary>
    protected static bool hasBackend => PlayFabManager.instance.IsEnabled();

    protected override string alreadyInitialized => "already initialized";

    /// <summary>The player's counter that keeps <see cref="GetLastPosition"/>.</summary>
    protected abstract string lastPositionCounter { get; }

    public abstract string GetLeaderboardName();

    public abstract bool IsEnabledAndUnlocked();

    public abstract int GetGlobalResultsCount();

    public abstract int GetAroundPlayerResultsCount();

    public int GetLastPosition() =>
        UserManager.instance.HasCounter(lastPositionCounter, GameMode.None) ? UserManager.instance.GetCounter(lastPositionCounter, GameMode.None) : -1;

    public PlayerLeaderboardEntry? GetLoggedInUserLeaderboardEntry() =>
        leaderboards.GetLeaderboardModel(GetLeaderboardName(), createIfEmpty: false)?.loggedInUserEntry;

    /// <summary>Counted from 0; -1 while it isn't known.</summary>
    public int GetLoggedInUserPosition() => GetLoggedInUserLeaderboardEntry()?.Position ?? -1;

    public void GetLeaderboardPosition(float delay)
    {
        if (isWaitingForLatestPosition || !IsEnabledAndUnlocked())
            return;
        isWaitingForLatestPosition = true;
        m_positionFetch = StartStep(FetchPosition(delay));
    }

    /// <summary>A level that nobody has reached since the last ascension.</summary>
    protected abstract void OnNewLevel(int level);

    /// <summary>Sends the score of somebody who came this far before the board knew of it.</summary>
    protected abstract void SendPresentScore();

    /// <summary>The backend has the latest score.</summary>
    protected virtual void OnScoreConfirmed() => GetLeaderboardPosition(leaderboards.GetAfterUpdateWaitPeriod());

    protected void ForgetPosition()
    {
        m_positionFetch?.StopAll();
        m_positionFetch = null;
        isWaitingForLatestPosition = false;
    }

    /// <summary>Answers whether there was anything to send.</summary>
    protected bool Send(BaseLeaderboardScore? score)
    {
        if (GetLoggedInUserLeaderboardEntry() is { } entry)
            UserManager.instance.SetCounter(lastPositionCounter, entry.Position, GameMode.None);
        var name = GetLeaderboardName();
        if (name == "" || score == null)
            return false;
        leaderboards.UpdateLeaderboard(name, score.encryptedValue);
        return true;
    }

    protected override void SetUp()
    {
        m_isAnnounced = false;
        CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Add(OnNewLevel);
        leaderboards.updateLeaderboardsSuccessCallbacks.Add(OnScoresConfirmed);
        leaderboards.getAroundPlayerLeaderboardSuccessCallbacks.Add(OnPositionKnown);
        leaderboards.getLeaderboardFailureCallbacks.Add(OnFetchFailed);
        GetLeaderboardPosition(0);
    }

    protected override void TearDown()
    {
        ForgetPosition();
        CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Remove(OnNewLevel);
        leaderboards.updateLeaderboardsSuccessCallbacks.Remove(OnScoresConfirmed);
        leaderboards.getAroundPlayerLeaderboardSuccessCallbacks.Remove(OnPositionKnown);
        leaderboards.getLeaderboardFailureCallbacks.Remove(OnFetchFailed);
    }

    Steps FetchPosition(float delay)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        leaderboards.QueueGetAroundPlayerLeaderboard(GetLeaderboardName(), GetAroundPlayerResultsCount());
    }

    void OnScoresConfirmed(List<string> names)
    {
        if (names.Contains(GetLeaderboardName()))
            OnScoreConfirmed();
    }

    void OnPositionKnown(string name)
    {
        if (name != GetLeaderboardName())
            return;
        isWaitingForLatestPosition = false;
        if (m_isAnnounced || GetLoggedInUserLeaderboardEntry() != null || !IsEnabledAndUnlocked())
            return;
        m_isAnnounced = true;
        SendPresentScore();
    }

    /// <summary>The next score, or the next look at the board, asks again.</summary>
    void OnFetchFailed(string name)
    {
        if (name == GetLeaderboardName())
            isWaitingForLatestPosition = false;
    }
}
