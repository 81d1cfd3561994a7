namespace Quillfen;

/// <summary>
/// Asks the backend for its boards and tells it the player's scores, one request of each kind at a time and none too soon after the last. What several ask
/// for meanwhile is asked once. Whoever wants to know listens for the board's name and then reads its <see cref="LeaderboardModel"/>.
/// </summary>
public sealed partial class LeaderboardManager : ManagerSingleton<LeaderboardManager>
{
    /// <summary>Ends the names of the boards on which cheaters meet each other.</summary>
    public const string CHEATER_LEADERBOARDS_SUFFIX = "_cheaters";

    public LeaderboardConfig? config { get; private set; }

    public Dictionary<string, LeaderboardModel> leaderboardModelsByName { get; } = [];
    public List<LeaderboardQueueItem> globalGetQueue { get; } = [];
    public List<LeaderboardQueueItem> aroundPlayerQueue { get; } = [];

    /// <summary>Scores that wait to be sent, and those that were sent and not confirmed yet.</summary>
    public List<StatisticUpdate>? statisticUpdateQueue { get; private set; }
    public List<StatisticUpdate>? pendingStatisticUpdates { get; private set; }

    // When each kind of request last succeeded, by the game's clock.
    public int lastGlobalGetTime { get; private set; }
    public int lastAroundPlayerGetTime { get; private set; }
    public int lastStatisticUpdateTime { get; private set; }

    /// <summary>Raised with the name of a board whose part has come.</summary>
    public Callbacks<string> getGlobalLeaderboardSuccessCallbacks { get; } = new();
    public Callbacks<string> getAroundPlayerLeaderboardSuccessCallbacks { get; } = new();

    /// <summary>Raised with the name of a board that couldn't be had.</summary>
    public Callbacks<string> getLeaderboardFailureCallbacks { get; } = new();

    /// <summary>Raised with the names of all boards that have the player's newest score.</summary>
    public Callbacks<List<string>> updateLeaderboardsSuccessCallbacks { get; } = new();

    static PlayFabManager backend => PlayFabManager.instance;

    /// <summary>When the last scores were sent, successfully or not.</summary>
    int m_lastStatisticSendTime;

    public override Steps PreInitialize()
    {
        leaderboardModelsByName.Clear();
        globalGetQueue.Clear();
        aroundPlayerQueue.Clear();
        statisticUpdateQueue = pendingStatisticUpdates = null;
        lastGlobalGetTime = lastAroundPlayerGetTime = lastStatisticUpdateTime = m_lastStatisticSendTime = 0;
        config = ConfigManager.instance.GetConfig<LeaderboardConfig>("config", "leaderboard");
        yield return Wait.Frame;
    }

    /// <summary>The class is named by the board's config. Null, with a warning, for a name that none has.</summary>
    public static BaseLeaderboardScore? CreateLeaderboardScore(string scoreType)
    {
        switch (scoreType)
        {
            case nameof(BaseLeaderboardScore):
                return new();
            case nameof(AscensionLeaderboardScore):
                return new AscensionLeaderboardScore();
            case nameof(EventProgressionLeaderboardScore):
                return new EventProgressionLeaderboardScore();
            case nameof(EventLeaderboardScore):
                return new EventLeaderboardScore();
            default:
                Log.Warning("unknown score type: " + scoreType);
                return null;
        }
    }

    /// <summary>One that counts from an event's start gets the schedule given, else that of the event being played. Null for a board without a class.</summary>
    public static BaseLeaderboardScore? CreateLeaderboardScore(string? scoreType, UserEventScheduleConfig? schedule)
    {
        if (string.IsNullOrEmpty(scoreType) || CreateLeaderboardScore(scoreType) is not { } score)
            return null;
        if (score is EventScore eventScore)
        {
            eventScore.scheduleConfig = schedule ?? (GameManager.instance.gameMode == GameMode.UserEvent ? UserEventManager.instance.activatedSchedule : null);
            if (eventScore.scheduleConfig == null)
                Log.Warning($"Unable to populate event schedule for {scoreType}.");
        }
        return score;
    }

    public LeaderboardModel? GetLeaderboardModel(string? leaderboardName, bool createIfEmpty)
    {
        if (string.IsNullOrEmpty(leaderboardName))
            return null;
        if (!leaderboardModelsByName.TryGetValue(leaderboardName, out var model) && createIfEmpty)
            leaderboardModelsByName[leaderboardName] = model = new(leaderboardName);
        return model;
    }

    /// <summary>Asks for a part of the board, from a position on.</summary>
    public void QueueGetGlobalLeaderboard(string leaderboardName, int startPosition, int maxResults) =>
        Queue(globalGetQueue, leaderboardName, startPosition, maxResults);

    public void QueueGetAroundPlayerLeaderboard(string leaderboardName, int maxResults) => Queue(aroundPlayerQueue, leaderboardName, 0, maxResults);

    public void UpdateLeaderboard(string leaderboardName, int updateValue)
    {
        statisticUpdateQueue ??= [];
        if (statisticUpdateQueue.Find(update => update.StatisticName == leaderboardName) is { } waiting)
            waiting.Value = updateValue;
        else
            statisticUpdateQueue.Add(new() { StatisticName = leaderboardName, Value = updateValue });
    }

    public bool CanGetGlobalLeaderboard() => backend.getLeaderboardPendingRequest == null && HasPassed(config?.getGlobalLeaderboardWaitPeriod, lastGlobalGetTime);

    public bool CanGetAroundPlayerLeaderboard() =>
        backend.getLeaderboardAroundPlayerPendingRequest == null && HasPassed(config?.getAroundPlayerLeaderboardWaitPeriod, lastAroundPlayerGetTime);

    public bool CanUpdateLeaderboards() =>
        backend.updatePlayerStatisticsPendingRequest == null && HasPassed(config?.updateLeaderboardsWaitPeriod, lastStatisticUpdateTime);

    public float GetAfterUpdateWaitPeriod() => config?.getAfterUpdateWaitPeriod ?? 0;

    public void OnGetGlobalLeaderBoardSuccess(string leaderboardName, GetLeaderboardResult? result)
    {
        if (result == null || GetLeaderboardModel(leaderboardName, createIfEmpty: true) is not { } model)
            return;
        model.globalEntries = result.Leaderboard;
        lastGlobalGetTime = TimeManager.instance.serverTime;
        getGlobalLeaderboardSuccessCallbacks.Raise(leaderboardName);
    }

    public void OnGetAroundPlayerLeaderboardSuccess(string leaderboardName, GetLeaderboardResult? result)
    {
        if (result == null || GetLeaderboardModel(leaderboardName, createIfEmpty: true) is not { } model)
            return;
        model.aroundPlayerEntries = result.Leaderboard;
        lastAroundPlayerGetTime = TimeManager.instance.serverTime;
        getAroundPlayerLeaderboardSuccessCallbacks.Raise(leaderboardName);
    }

    public void OnUpdateLeaderboardsSuccess()
    {
        var names = pendingStatisticUpdates?.ConvertAll(update => update.StatisticName) ?? [];
        pendingStatisticUpdates = null;
        lastStatisticUpdateTime = TimeManager.instance.serverTime;
        updateLeaderboardsSuccessCallbacks.Raise(names);
    }

    protected override void Update()
    {
        if (!initialized || !backend.IsEnabled() || BotController.instance?.IsRunning() == true)
            return;
        if (globalGetQueue.Count > 0 && CanGetGlobalLeaderboard())
        {
            var next = TakeFirst(globalGetQueue);
            StartStep(Get(next, OnGetGlobalLeaderBoardSuccess, success => backend.GetLeaderboard(next.leaderboardName, next.startPosition, next.maxResults, success)));
        }
        if (aroundPlayerQueue.Count > 0 && CanGetAroundPlayerLeaderboard())
        {
            var next = TakeFirst(aroundPlayerQueue);
            StartStep(Get(next, OnGetAroundPlayerLeaderboardSuccess, success => backend.GetLeaderboardAroundPlayer(next.leaderboardName, next.maxResults, success)));
        }
        if ((statisticUpdateQueue != null || HasFailedToSend()) && CanUpdateLeaderboards())
            SendScores();
    }

    static void Queue(List<LeaderboardQueueItem> queue, string leaderboardName, int startPosition, int maxResults)
    {
        var item = queue.Find(item => item.leaderboardName == leaderboardName);
        if (item == null)
            queue.Add(item = new() { leaderboardName = leaderboardName });
        (item.startPosition, item.maxResults) = (startPosition, maxResults);
    }

    static LeaderboardQueueItem TakeFirst(List<LeaderboardQueueItem> queue)
    {
        var first = queue[0];
        queue.RemoveAt(0);
        return first;
    }

    /// <summary>A clock that was set back holds nothing up.</summary>
    static bool HasPassed(int? seconds, int since) => TimeHelper.GetTimeElapsedSinceEvent(since) is var elapsed && (elapsed < 0 || elapsed >= (seconds ?? 0));

    /// <summary>The backend answers with success or ends its step without a word.</summary>
    Steps Get(LeaderboardQueueItem item, Action<string, GetLeaderboardResult?> onSuccess, Func<Action<string, GetLeaderboardResult>, Steps> request)
    {
        var hasAnswered = false;
        yield return backend.StartStep(request((name, result) =>
        {
            hasAnswered = true;
            onSuccess(name, result);
        }));
        if (!hasAnswered)
            getLeaderboardFailureCallbacks.Raise(item.leaderboardName);
    }

    /// <summary>The last send wasn't confirmed, and it was long enough ago to try again.</summary>
    bool HasFailedToSend() => pendingStatisticUpdates != null && HasPassed(Math.Max(config?.updateLeaderboardsWaitPeriod ?? 0, 1), m_lastStatisticSendTime);

    void SendScores()
    {
        pendingStatisticUpdates = [.. pendingStatisticUpdates ?? [], .. statisticUpdateQueue ?? []];
        statisticUpdateQueue = null;
        m_lastStatisticSendTime = TimeManager.instance.serverTime;
        backend.StartStep(backend.UpdatePlayerStatistics(pendingStatisticUpdates, OnUpdateLeaderboardsSuccess));
    }
}
