/*
 * Shows a player's place in an event, read from one of two leaderboards. Populate picks the board
 * by eventBoard.IsEligible() and either shows what is known or asks for it; the callbacks set up
 * in OnCreate bring the answer back. Both ways end in ShowPlace once there is an entry to show, or
 * in Show with a status line. The state field ties this together: it decides which containers are
 * visible, whether an event board's answer is accepted and whether Update runs the timer.
 */
namespace Quillfen;

/// <summary>How the player stands on the board of an event, and what that place pays or has paid. Until that is known, a line says so.</summary>
public sealed class UserEventRewardsGridItem : Component
{
    /// <summary>
    /// Valid alone shows the place and its rewards; the other states show the grand prize.
    /// </summary>
    public enum DisplayState
    {
        NoLeaderboardForEvent = 0,
        LoadingLeaderboard = 1,
        NotRanked = 2,
        Valid = 3,
    }

    const float UPDATE_INTERVAL = 1;

    public Image background = null!;
    public SceneObject leaderboardInfoContainer = null!;
    public Image tierIcon = null!;
    public Text positionLabel = null!;
    public Text levelLabel = null!;
    public Text completionTimeLabel = null!;
    public SceneObject rewardsInfoContainer = null!;

    /// <summary>What the place pays, thing by thing; in words where that is too much, or nothing.</summary>
    public List<EventLeaderboardRewardComponent> rewardComponents = null!;
    public Text rewardsDescriptionLabel = null!;
    public Text rewardsTimerLabel = null!;
    public Text statusLabel = null!;

    /// <summary>What there is to win, for who has no place yet.</summary>
    public SceneObject grandPrizeContainer = null!;
    public EventLeaderboardPrize grandPrize = null!;

    readonly Interval m_update = new(UPDATE_INTERVAL);
    UserEventScheduleConfig? m_scheduleConfig;
    bool m_isEligibleEvent;
    string m_leaderboardName = "";
    /// <summary>
    /// Null when the entry has no score or the event has no reward groups.
    /// </summary>
    List<RewardConfig>? m_eventRewards;
    bool m_haveAppliedRewards;
    /// <summary>
    /// Server time at which the rewarded spell ends, or 0 without an active one, which
    /// RefreshRewardsTimer then words as expired.
    /// </summary>
    int m_eventRewardsExpireTime;

    public DisplayState state { get; private set; }

    static LeaderboardV2Manager eventBoard => LeaderboardV2Manager.instance;

    public void Populate(UserEventScheduleConfig? scheduleConfig)
    {
        m_scheduleConfig = scheduleConfig;
        if (scheduleConfig == null)
            return;
        var events = UserEventManager.instance;
        m_leaderboardName = scheduleConfig.GetProgressionLeaderboardName();
        m_isEligibleEvent = events.IsEventEligible(scheduleConfig);
        if (events.GetTemplateConfig(scheduleConfig.templateName) is { } template)
            background.Sprite = SpriteManager.instance.GetEventGridBackground(template.name);
        // Filled before the board is chosen, because each state but Valid shows it.
        grandPrize.Show(0, scheduleConfig.templateName);
        if (!eventBoard.IsEligible())
        {
            PopulateFromClassicBoard();
            return;
        }
        if (m_leaderboardName == "")
        {
            Log.Warning("Unable to populate rewards panel for new leaderboard. Null or empty leaderboard name");
            Show(DisplayState.NoLeaderboardForEvent, "EventProgressionLeaderboardNoLeaderboard");
            return;
        }
        // The state has to be set before the pull, since OnEventBoard drops what arrives in any
        // other state, even an answer raised during the call.
        Show(DisplayState.LoadingLeaderboard, "EventProgressionLeaderboardLoadingInfo");
        eventBoard.PullEventLeaderboard(m_leaderboardName, readOnly: true);
    }

    protected override void OnCreate()
    {
        LeaderboardManager.instance.getAroundPlayerLeaderboardSuccessCallbacks.Add(OnClassicBoard);
        LeaderboardV2Manager.Events.OnEventLeaderboardPulled.Add(OnEventBoard);
        LeaderboardV2Manager.Events.OnEventLeaderboardFailed.Add(OnEventBoardFailed);
    }

    protected override void Update()
    {
        if (state == DisplayState.Valid && m_update.IsOver())
            RefreshRewardsTimer();
    }

    void OnClassicBoard(string name)
    {
        // The callback is shared by all boards, so other names are passed over, as are classic
        // answers while the event board is in use.
        if (name == m_leaderboardName && !eventBoard.IsEligible())
            PopulateFromClassicBoard();
    }

    void PopulateFromClassicBoard()
    {
        var entry = LeaderboardManager.instance.GetLeaderboardModel(m_leaderboardName, createIfEmpty: false)?.loggedInUserEntry;
        if (m_leaderboardName == "")
            Show(DisplayState.NoLeaderboardForEvent, "EventProgressionLeaderboardNoLeaderboard");
        else if (entry == null)
        {
            Show(DisplayState.LoadingLeaderboard, "EventProgressionLeaderboardLoadingInfo");
            // The answer comes back through OnClassicBoard, which runs this method again with the
            // entry filled in.
            LeaderboardManager.instance.QueueGetAroundPlayerLeaderboard(m_leaderboardName, 1);
        }
        else if (entry.StatValue < 1)
            Show(DisplayState.NotRanked, m_isEligibleEvent ? "EventProgressionLeaderboardNoInfo" : "EventProgressionLeaderboardMissed");
        else
            ShowPlace(entry, isEventBoard: false);
    }

    /// <summary>Boards that others asked for come here too.</summary>
    void OnEventBoard(EventLeaderboardModel? board)
    {
        // Once a result is shown, later boards no longer change it; only a new Populate starts
        // another round.
        if (state != DisplayState.LoadingLeaderboard || !eventBoard.IsEligible())
            return;
        if (board?.LeaderboardName != m_leaderboardName)
            eventBoard.PullEventLeaderboard(m_leaderboardName, readOnly: true); // Refused while another is under way, whose answer brings us here again.
        else if (board.CurrentUser == null)
            Show(DisplayState.NotRanked, m_isEligibleEvent ? "EventProgressionLeaderboardNoInfo" : "EventProgressionLeaderboardMissed");
        else
            ShowPlace(board.CurrentUser, isEventBoard: true);
    }

    void OnEventBoardFailed()
    {
        // The state stays LoadingLeaderboard, so a board that arrives later is still accepted and
        // replaces this text.
        if (state == DisplayState.LoadingLeaderboard)
            statusLabel.Value = LocalizationManager.instance.GetText("leaderboard_failed");
    }

    void ShowPlace(PlayerLeaderboardEntry entry, bool isEventBoard)
    {
        Show(DisplayState.Valid, null);
        var (texts, schedule) = (LocalizationManager.instance, m_scheduleConfig!);
        var tier = schedule.GetProgressionLeaderboardTierIndexFromPosition(entry.Position, isEventBoard);
        // An event board entry can arrive here with a score of 0, which earns no rewards; the
        // classic path has already sorted those out as NotRanked.
        var groups = entry.StatValue > 0 ? schedule.GetProgressionLeaderboardRewardGroup(requestDefaultVersion: !isEventBoard) : null;
        // A tier outside the list falls to the nearest group: with 4 groups, tier 7 takes index 3
        // and tier -1 takes index 0.
        m_eventRewards = groups is { Count: > 0 } ? groups[Math.Clamp(tier, 0, groups.Count - 1)] : null;
        m_haveAppliedRewards = UserEventRewardsManager.instance.AreEventRewardsAlreadyApplied(schedule.name);
        // Of the rewards only a spell has a running time here, and only while it is active.
        m_eventRewardsExpireTime = RewardHelper.GetSpellRewardName(m_eventRewards) is { Length: > 0 } spell && SpellManager.instance.IsSpellActive(spell)
            ? SpellManager.instance.GetEndTime(spell) : 0;

        tierIcon.Sprite = isEventBoard ? SpriteManager.instance.GetSpriteName("LeaderboardRewardIcon") : SpriteManager.instance.GetRewardIconByTierProgression(tier + 1);
        // The key is put together from two choices: a finished event on the event board asks for
        // LeaderboardFinishPositionV2. The tier counts from 0, so 1 is added for its icon and
        // name.
        positionLabel.Value = texts.GetText((m_isEligibleEvent ? "LeaderboardCurrentPosition" : "LeaderboardFinishPosition") + (isEventBoard ? "V2" : ""), new()
        {
            ["position"] = LeaderboardTexts.FormatPosition(entry.Position),
            ["tier"] = isEventBoard ? "" : texts.GetProgressionLeaderboardTierName(tier + 1),
        });
        // Cleared first, so that a score that cannot be decrypted leaves no text of an earlier
        // entry.
        levelLabel.Value = completionTimeLabel.Value = "";
        if (Decrypt(entry.StatValue, isEventBoard) is { } score)
        {
            LeaderboardTexts.ShowScore(score, levelLabel, completionTimeLabel);
            // ShowScore leaves the bare time in the label, which is then read back and set into a
            // sentence; an empty one stays empty.
            if (completionTimeLabel.Value != "")
                completionTimeLabel.Value = LeaderboardTexts.Get("event_place_time", "time", completionTimeLabel.Value);
        }
        ShowRewards();
        RefreshRewardsTimer();
        // Only a promo dialog around this cell is told the place; inside any other dialog the
        // lookup gives null and nothing happens.
        Object.GetComponentInParent<UserEventPromoDialog>()?.OnPlaceKnown(entry.Position);
    }

    void ShowRewards()
    {
        // A null list compares as false, so it counts as not shown. With 3 components, 2 rewards
        // fill two and pass null to the third, while 4 rewards pass null to all three and are put
        // into words instead.
        var areShown = m_eventRewards?.Count <= rewardComponents.Count;
        for (var i = 0; i < rewardComponents.Count; i++)
            rewardComponents[i].Populate(areShown ? m_eventRewards!.ElementAtOrDefault(i) : null, m_scheduleConfig!.templateName);
        // An empty list fits the components but has nothing to show, so the label appears with the
        // text for no rewards.
        rewardsDescriptionLabel.Object.SetActive(!areShown || m_eventRewards!.Count == 0);
        rewardsDescriptionLabel.Value = m_eventRewards is { Count: > 0 }
            ? LeaderboardTexts.Get("LeaderboardTierRewards", "rewards", RewardHelper.LocalizeRewardsDescription(m_eventRewards))
            : LocalizationManager.instance.GetText("EventProgressionLeaderboardNoRewards");
    }

    /// <summary>
    /// The flag must name the board that the entry came from, as each manager decrypts its own
    /// scores.
    /// </summary>
    BaseLeaderboardScore? Decrypt(int score, bool isEventBoard) =>
        isEventBoard ? eventBoard.DecryptScore(score, m_scheduleConfig) : ProgressionLeaderboardManager.instance.DecryptScore(score, m_scheduleConfig);

    /// <summary>How long a prize that was paid goes on working.</summary>
    void RefreshRewardsTimer()
    {
        // Less than one second left counts as expired. With an end time of 0 the result is
        // negative and lands there too.
        var left = m_eventRewardsExpireTime - TimeManager.instance.serverTime;
        rewardsTimerLabel.Object.SetActive(m_haveAppliedRewards && !eventBoard.IsEligible());
        rewardsTimerLabel.Value = left < 1 ? LocalizationManager.instance.GetText("LeaderboardRewardsExpired")
            : LeaderboardTexts.Get("LeaderboardRewardsActive", "timeLeft", TimeUtil.FormatTime(left, 2, true));
    }

    /// <summary>
    /// Every change of state goes through here, so that the containers match it. A null status
    /// empties the line, which ShowPlace uses because the labels speak for themselves.
    /// </summary>
    void Show(DisplayState newState, string? status)
    {
        state = newState;
        leaderboardInfoContainer.SetActive(state == DisplayState.Valid);
        rewardsInfoContainer.SetActive(state == DisplayState.Valid);
        grandPrizeContainer.SetActive(state != DisplayState.Valid);
        statusLabel.Value = status == null ? "" : LocalizationManager.instance.GetText(status);
    }
}
