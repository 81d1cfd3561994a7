using System.Globalization;

namespace Quillfen;

/// <summary>One election: its funds, the last tap, the pay, and the step up to the next one.</summary>
public sealed partial class CandidateManager
{
    public const string PLAYER_FIRST_EPIC = "playerFirstEpic";

    /// <summary>Set in the profile from the pay of a won election to the beginning of the next one, so that no election is paid twice.</summary>
    const string ELECTION_PAID_FLAG = "electionPaid";

    const string LEVEL_50_FLAG = "Level50SwrveEventSent";

    static readonly Dictionary<(GameMode, int), string> s_attributionMilestones = new()
    {
        [(GameMode.Default, 5)] = "ADJUST_PLAYER_LEVEL_5",
        [(GameMode.Default, 10)] = "ADJUST_PLAYER_LEVEL_10",
        [(GameMode.Default, 25)] = "ADJUST_PLAYER_LEVEL_25",
        [(GameMode.UserEvent, 30)] = "ADJUST_PLAYER_EVENT_LEVEL_30",
        [(GameMode.UserEvent, 50)] = "ADJUST_PLAYER_EVENT_LEVEL_50",
    };

    bool m_electionProgressIsDirty;

    /// <summary>The money that comes in is the pay of an election, and no funds for the next one.</summary>
    bool m_isPaying;

    /// <summary>The game was closed or rebuilt in the middle of a celebration, and nobody goes on with it.</summary>
    bool m_celebrationLost;

    /// <summary>With this money the next election begins.</summary>
    BigInteger m_nextFunds;

    /// <summary>The candidate can be elected from 100 on; it goes on growing.</summary>
    public float electionProgressPercent { get; private set; }

    /// <summary>The funds that win the running election, and what winning it pays.</summary>
    public BigInteger electionGoal => GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_ELECTION_GOAL);

    bool isElectionPaid
    {
        get => UserManager.instance.GetFlag(ELECTION_PAID_FLAG, GameMode.None);
        set => UserManager.instance.SetFlag(ELECTION_PAID_FLAG, value, GameMode.None);
    }

    // ---- Funds ----

    public BigInteger GetElectionProgress() => GetCandidate()?.progress ?? 0;

    public void SetElectionProgress(BigInteger progress)
    {
        if (GetCandidate() is { } candidate)
            candidate.progress = progress;
    }

    /// <summary>Adds to the funds of the running election, if there is one. They are counted once a frame, however often money comes in.</summary>
    public bool ModifyElectionProgress(BigInteger delta)
    {
        if (!initialized || m_isPaying || candidateState != CandidateState.Active || delta.IsZero
            || Find<ElectionFundsStat>(StatConstants.STAT_ELECTION_FUNDS) is not { } funds)
            return false;
        funds.ModifyBase(delta);
        return m_electionProgressIsDirty = true;
    }

    /// <summary>An absence has brought so much. A celebration that the player left would have been over soon, so it counts for the next election.</summary>
    public void CountAbsence(BigInteger points)
    {
        if (candidateState == CandidateState.Elected)
            m_nextFunds += points;
    }

    public void UpdateElectionProgress(bool forceUpdate)
    {
        if (!forceUpdate && !m_electionProgressIsDirty)
            return;
        if (GetCandidate() is not { } candidate)
        {
            Log.Error(NO_CANDIDATE);
            return;
        }
        if (Find<ElectionFundsStat>(StatConstants.STAT_ELECTION_FUNDS) is { } funds)
        {
            candidate.progress += funds.statValue;
            funds.ResetBase();
        }
        if (Find<ElectionGoalStat>(StatConstants.STAT_ELECTION_GOAL) is not { } goal)
            return;
        m_electionProgressIsDirty = false;
        // An effect may take the goal away for a moment. Then there is nothing to win.
        electionProgressPercent = goal.statValue.IsZero ? 0 : BigIntegerUtil.CalculatePercent(candidate.progress, goal.statValue, 5);
    }

    // ---- The election ----

    /// <summary>Money sprays from under the pointer. False when no election runs.</summary>
    public bool TapCandidate()
    {
        if (candidateState != CandidateState.Active || UIManager.instance == null)
            return false;
        var panel = UIManager.instance.candidateTapPanel;
        var spray = PFXManager.instance.Play("cash_fountain", panel);
        if (spray != null)
            spray.Position = World.Current.Input.Pointer.In(panel) - new Vector2(panel.Width, panel.Height) / 2;
        return true;
    }

    public bool ElectCandidate()
    {
        if (!IsIn(CandidateState.Active))
            return false;
        candidateState = CandidateState.Elected;
        onCandidateElectedCallbacks.Raise();
        return true;
    }

    /// <summary>Elects the candidate and pays for it as much as the election took.</summary>
    public bool DoElectCandidate()
    {
        // The next election may begin within the call, with a goal of its own.
        var pay = electionGoal;
        if (!ElectCandidate())
            return false;
        Pay(pay);
        isElectionPaid = candidateState == CandidateState.Elected;
        EventBus.instance.DispatchEvent("PostElectionComplete");
        return true;
    }

    /// <summary>The elected candidate rises to the next level and gets what it brings.</summary>
    public void ReadyNextElection()
    {
        if (!IsIn(CandidateState.Elected))
            return;
        if (GetCandidate() is not { } candidate)
        {
            Log.Error(NO_CANDIDATE);
            return;
        }
        var level = candidate.level + 1;
        SetCandidateLevel(level);
        candidate.progress = 0;
        isElectionPaid = false;
        candidateState = CandidateState.GettingReady;
        UpdateElectionProgress(true);

        // Asked before this level counts.
        var isRecord = level > GetAlltimeMaxCandidateLevel(GameMode.None);
        var isFirst = level > GetLifetimeMaxCandidateLevel(GameMode.None);
        if (isFirst) // A helper wins the others again, on every device.
            SessionManager.instance.Touch();
        if (s_attributionMilestones.TryGetValue((GameManager.instance.gameMode, level), out var milestone))
            AnalyticsHelper.TrackCPEEvent(milestone);
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 1, GameMode.None);
        if (isRecord)
            NoteRecord(level);
        var gains = isFirst ? GrantFirstTimeResources(level) : null;
        var hasNewItems = GrantMilestoneItem(GetCurrentMilestone(level));

        onCandidateGettingReadyCallbacks.Raise();
        if (isFirst)
            onFirstTimeProgressLevelCallbacks.Raise(level);
        var tutorial = GetCurrentMilestone(level)?.ftue;
        TutorialManager.instance.TryTriggerTutorial(tutorial is TutorialName.PRESIDENT or TutorialName.USER_EVENT_COMPLETE ? tutorial : TutorialName.ELECTIONS);
        Save(hasNewItems);
        if (gains != null)
            AnalyticsHelper.TrackEvent(gains);
    }

    public void StartNextElection()
    {
        if (!IsIn(CandidateState.GettingReady))
            return;
        candidateState = CandidateState.Active;
        ModifyElectionProgress(m_nextFunds);
        m_nextFunds = 0;
        RatingsManager.instance.RequestRatingFlow(nameof(StartNextElection));
        NextelectionStarted.Raise();
    }

    /// <summary>Leaves out what is left of the celebration.</summary>
    public void FinishElection()
    {
        m_celebrationLost = false;
        ReadyNextElection();
        if (candidateState == CandidateState.GettingReady) // The candidate's page begins the next one by itself.
            StartNextElection();
        if (CandidateDialog.instance != null)
            CandidateDialog.instance.ShowOffice();
    }

    // ---- Levels ----

    public int GetCandidateLevel() => GetCandidate()?.level ?? 0;

    public void SetCandidateLevel(int level)
    {
        if (GetCandidate() is { } candidate)
            candidate.level = level;
        Find<ElectionGoalStat>(StatConstants.STAT_ELECTION_GOAL)?.OnLevelChanged();
        AchievementManager.instance.NotifyCandidateLevelChanged(level);
        if (level < 50 || UserManager.instance.GetFlag(LEVEL_50_FLAG, GameMode.Default))
            return;
        MarravistaManager.instance.AddAnalyticsEvent("swrve.level_50_achieved", []);
        UserManager.instance.SetFlag(LEVEL_50_FLAG, true, GameMode.Default);
    }

    /// <summary>The highest level since the last ascension.</summary>
    public int GetLifetimeMaxCandidateLevel(GameMode gameMode) =>
        BigInteger.ToInt32(UserManager.instance.GetSavedStatLifeMaxValue(StatConstants.STAT_CANDIDATE_ELECTED, gameMode));

    public int GetAlltimeMaxCandidateLevel(GameMode gameMode) =>
        BigInteger.ToInt32(UserManager.instance.GetSavedStatAllMaxValue(StatConstants.STAT_CANDIDATE_ELECTED, gameMode));

    public int GetAlltimeMaxCandidateLevel(UserModel? user) =>
        BigInteger.ToInt32(UserManager.instance.GetSavedStatAllMaxValue(StatConstants.STAT_CANDIDATE_ELECTED, user));

    /// <summary>Gives levels without elections, each with its pay. The running election keeps its funds.</summary>
    public void GrantLevels(int levels)
    {
        var before = candidateState;
        candidateState = CandidateState.GettingReady;
        var pay = electionGoal;
        var hasNewItems = false;
        var record = int.MaxValue;
        for (; levels > 0; levels--)
        {
            var level = GetCandidateLevel() + 1;
            Pay(pay);
            pay *= ElectionGoalStat.GetGrowth(config);
            SetCandidateLevel(level);
            hasNewItems |= GrantMilestoneItem(GetCurrentMilestone(level));
            GrantMilestonePulls(level);
            record = GetLifetimeMaxCandidateLevel(GameMode.None);
            UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 1, GameMode.None);
        }
        if (GetCandidateLevel() > record)
            onFirstTimeProgressLevelCallbacks.Raise(GetCandidateLevel());
        if (CandidateDialog.instance != null)
            CandidateDialog.instance.ShowOffice();
        candidateState = before;
        Save(hasNewItems);
    }

    static T? Find<T>(string statName) where T : GameplayStat =>
        GameplayStatManager.instance.HasGameplayStat(statName) ? GameplayStatManager.instance.GetGameplayStat(statName) as T : null;

    static void Save(bool atOnce)
    {
        if (atOnce)
            SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        else
            SessionManager.instance.SaveUser();
    }

    static void TrackPrestige(string type) => AnalyticsHelper.TrackEvent(new PlayPrestigeAnalyticsEvent { type = type });

    bool IsIn(CandidateState state)
    {
        if (candidateState == state)
            return true;
        Log.Error(INVALID_STATE);
        return false;
    }

    void Pay(BigInteger points)
    {
        m_isPaying = true;
        ResourceManager.instance.ModifyResource(ResourceType.POINTS, points);
        m_isPaying = false;
    }

    void NoteRecord(int level)
    {
        if (level == 2)
        {
            if (GameManager.instance.gameMode == GameMode.Default)
            {
                TimeManager.instance.SetSecondLevelReachedTimer(TimeManager.instance.serverTime);
                UserManager.instance.SetFlag("reachedSecondLevel", true, GameMode.Default);
            }
            OnLevelUp.Raise();
        }
        TrackPrestige("highest election");
    }

    /// <summary>What a level brings when it is reached for the first time since the last ascension. The event tells of it, and is to be sent; null for nothing.</summary>
    EconomyAnalyticsEvent? GrantFirstTimeResources(int level)
    {
        if (AscensionManager.instance.GetAscensionLevel(GameMode.None) >= 1)
            TrackPrestige("highest election for current ascension");
        var isEvent = GameManager.instance.gameMode == GameMode.UserEvent && UserEventManager.instance.HasActivatedEvent();
        var tickets = isEvent ? GetElectionEventResource(level - 1) : 0;
        var medals = GetElectionEpicResource(level);
        if (tickets <= 0 && medals <= 0)
            return null;
        // Made first, as it compares the amounts before and after.
        var gains = new EconomyAnalyticsEvent
        {
            type = "EventElection",
            summary = "elected_" + level.ToString(CultureInfo.InvariantCulture),
            context = GameManager.instance.GetGameModeCommonProps(),
        };
        if (tickets > 0)
            ResourceManager.instance.ModifyResource(ResourceType.EVENT, tickets);
        if (medals <= 0)
            return gains;
        ResourceManager.instance.ModifyResource(ResourceType.EPIC, medals);
        if (LocalStorage.Get(PLAYER_FIRST_EPIC, true))
        {
            AnalyticsHelper.TrackCPEEvent("ADJUST_PLAYER_EPIC");
            LocalStorage.Set(PLAYER_FIRST_EPIC, false);
        }
        return gains;
    }
}
