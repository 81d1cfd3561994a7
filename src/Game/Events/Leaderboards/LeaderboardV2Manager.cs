using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Quillfen;

/// <summary>
/// The board of the event being played: a few dozen players whom the backend puts together and ranks. The player's score goes there with each new level, and
/// whoever shows the board asks for it here and hears of it through <see cref="Events"/>. One request runs at a time; others are dropped, not kept.
/// </summary>
public sealed partial class LeaderboardV2Manager : ManagerSingleton<LeaderboardV2Manager>
{
    public enum State
    {
        IDLE = 0,
        PUSHING = 1,
        PULLING = 2,
    }

    /// <summary>Keeps the place that the player had before the latest score was sent.</summary>
    public const string LAST_POSITION_COUNTER_KEY = "EventLeaderboardLastPosition";

    LeaderboardSettings? m_settings;
    LeaderboardSystemV2Config? m_config;
    bool m_isActive;

    public static class Events
    {
        /// <summary>Raised with a board, or with null while a new one is on its way.</summary>
        public static readonly Callbacks<EventLeaderboardModel?> OnEventLeaderboardPulled = new();
        public static readonly Callbacks OnEventLeaderboardPushed = new();

        /// <summary>Raised when a board that was asked for can't be had.</summary>
        public static readonly Callbacks OnEventLeaderboardFailed = new();

        public static void EventLeaderboardPulled(EventLeaderboardModel? board) => OnEventLeaderboardPulled.Raise(board);

        public static void EventLeaderboardPushed() => OnEventLeaderboardPushed.Raise();
    }

    /// <summary>The tiers and the kind of score of the event being played; null in the campaign.</summary>
    public ProgressionLeaderboardConfig? eventLeaderboardConfig { get; private set; }

    public State currentState { get; private set; }

    /// <summary>When a board was last heard of, by the game's clock.</summary>
    public int lastSuccessPullTimer { get; private set; }

    public override Steps Initialize()
    {
        if (initialized || ReadSettings())
            yield return StartStep(base.Initialize());
    }

    public void ResetContent()
    {
        initialized = false;
        TearDown();
    }

    /// <summary>Such boards exist, and the player has what they ask for.</summary>
    public new bool IsActive() => m_isActive;

    /// <summary>The operator has switched them on.</summary>
    public bool IsEligible() => m_settings?.isActive == true;

    public bool IsEventLeaderboardEnable() => m_config != null && PrerequisiteHelper.CheckPrerequisites(m_config.eventLeaderboardPrereqs);

    public bool IsEventLeaderboardUnlocked() => m_config != null && !UserManager.instance.IsCheater()
        && CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.None) >= m_config.eventLeaderboardMinLevelRequired;

    public bool CanRequestLeaderboard()
    {
        if (m_config == null)
        {
            Log.Warning("Unable to get wait period for leaderboard pull. Null leaderboard system config");
            return false;
        }
        var elapsed = TimeHelper.GetTimeElapsedSinceEvent(lastSuccessPullTimer);
        return currentState == State.IDLE && (elapsed >= m_config.leaderboardPullWaitPeriod || elapsed < 0); // A clock that was set back holds nothing up.
    }

    public int GetMaxUsersPerLeaderboard()
    {
        if (m_settings != null)
            return m_settings.maxUsersPerleaderboard;
        Log.Warning("Unable to get max users per leaderboard. Null leaderboard setting");
        return 0;
    }

    /// <summary>The place before the latest score was sent, counted from 0; -1 before the first.</summary>
    public static int GetLastPositionForEventLeaderboard() => UserManager.instance.HasCounter(LAST_POSITION_COUNTER_KEY, GameMode.None)
        ? UserManager.instance.GetCounter(LAST_POSITION_COUNTER_KEY, GameMode.None) : -1;

    public static bool TryGetActiveEventLeaderboardName(out string name)
    {
        name = "";
        if (UserEventManager.instance.activatedSchedule is not { } schedule)
            Log.Warning("Unable to get leaderboard name. Null activated event schedule");
        else
            name = schedule.GetProgressionLeaderboardName();
        return name != "";
    }

    /// <summary>The positions, counted from 0, at which a lower tier begins.</summary>
    public bool TryGetEventLeaderboardTiers([NotNullWhen(true)] out List<int>? tiers) => (tiers = eventLeaderboardConfig?.tiersV2) != null;

    /// <summary>Both are counted from 0.</summary>
    public bool TryGetTierIndexFromPosition(int position, out int tier)
    {
        tier = eventLeaderboardConfig?.GetTierIndexFromPosition(position, fromV2: true) ?? -1;
        return tier >= 0;
    }

    public State GetCurrentState() => currentState;

    public void SetState(State state) => currentState = state;

    public void DisplayEventLeaderboardLockedDialog()
    {
        if (m_config == null)
            return;
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetPrefixedText(
            "EventProgressionLeaderboardLocked", LocalizationPrefix.ALERT_MESSAGE,
            new() { ["level"] = m_config.eventLeaderboardMinLevelRequired.ToString(CultureInfo.InvariantCulture) }), null);
    }

    /// <summary>A score for the board of a run, or, without one, of the event being played; null where there is no such board.</summary>
    public BaseLeaderboardScore? CreateLeaderboardScore(UserEventScheduleConfig? schedule) =>
        LeaderboardManager.CreateLeaderboardScore(schedule?.GetProgressionLeaderboardScoreType() ?? eventLeaderboardConfig?.scoreType, schedule);

    public BaseLeaderboardScore? EncryptScore(int level, UserEventScheduleConfig? schedule)
    {
        var score = CreateLeaderboardScore(schedule);
        score?.decryptedValues.Add(level);
        score?.Encrypt();
        return score;
    }

    public BaseLeaderboardScore? DecryptScore(int value, UserEventScheduleConfig? schedule)
    {
        var score = CreateLeaderboardScore(schedule);
        if (score == null)
            return null;
        score.encryptedValue = value;
        score.Decrypt();
        return score;
    }

    protected override void SetUp()
    {
        m_isActive = PrerequisiteHelper.CheckPrerequisites(m_config!.prereqs);
        if (m_isActive)
            CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Add(PushUserInfoToLeaderboard);
        eventLeaderboardConfig = LoadEventConfig(template => template.GetProgressionLeaderboardConfig());
    }

    protected override void TearDown()
    {
        m_isActive = false;
        ForgetRequest();
        CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Remove(PushUserInfoToLeaderboard);
    }

    /// <summary>False where there are no such boards.</summary>
    bool ReadSettings()
    {
        var isRead = SessionManager.TryGetLeaderboardSettings(out var settings);
        if (!isRead)
            Log.Warning("Unable to set settings. Fail trying to get leaderboard settings");
        m_settings = settings?.v2;
        if (m_settings == null)
            Log.Warning("Unable to initialize.");
        if (m_settings?.isActive != true)
            return false;
        m_config = ConfigManager.instance.GetConfig<LeaderboardSystemV2Config>("config", "leaderboardv2systemconfig");
        return m_config != null;
    }
}
