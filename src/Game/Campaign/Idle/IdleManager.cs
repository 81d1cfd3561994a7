namespace Quillfen;

/// <summary>
/// Pays what comes in by itself: every frame while the game runs, and for the whole time away at once when the player comes back.
/// Bonuses that ran out meanwhile count up to their end (<see cref="OfflineActions"/>).
/// </summary>
public sealed partial class IdleManager : ManagerSingleton<IdleManager>
{
    /// <summary>The longest absence that is paid: a week.</summary>
    public const int MAX_OFFLINE_BONUS_DURATION = 604800;

    /// <summary>Told what the staffers have brought in, each time they are paid.</summary>
    public readonly Callbacks<BigInteger> onStaffersClickCallbacks = new();

    bool paused;
    bool processOfflineNextUpdate;
    double lastIdleProcessTime;

    public static class Events
    {
        public static readonly Callbacks OnProcessOfflineExecuted = new();
    }

    /// <summary>The shortest absence, in seconds, that ends with a welcome.</summary>
    public int offlineDialogCooldown { get; private set; }

    /// <summary>Income comes after the bonuses that end in this frame are gone.</summary>
    public override int UpdateOrder => 10;

    protected override void SetUp()
    {
        if (GameManager.GetConfig() is { } config)
            offlineDialogCooldown = config.offlineDialogCooldown;
        else
            Log.Warning("Game config is not set.");
        processOfflineNextUpdate = true;
        lastIdleProcessTime = GameTime.RealNow;
    }

    protected override void TearDown()
    {
        paused = processOfflineNextUpdate = false;
        m_steadyIncome = 0;
        ForgetNews();
    }

    /// <summary>The welcome, and what should have followed it, was one to the mode that is left.</summary>
    public override void LeaveMode()
    {
        StopSteps();
        base.LeaveMode();
    }

    public override Steps SwitchMode() => Reset();

    public void Pause() => paused = true;

    public void Unpause()
    {
        paused = false;
        processOfflineNextUpdate = true;
        UserEventRewardsManager.instance.TryApplyRewardForExpiredEvent();
    }

    /// <summary>Pays so many seconds of income at once.</summary>
    public void ProcessTimeWarp(int timeWarpDuration, bool displayDialog)
    {
        if (timeWarpDuration < 1)
            return;
        var points = Pay(timeWarpDuration, ignoreSpeedMultiplier: true);
        ResourceManager.instance.ProcessGeneratedResources(timeWarpDuration, createIfEmpty: true, forceUpdate: true);
        if (InvestmentSpeedBoostManager.instance.IsEnabledAndUnlocked())
            InvestmentSpeedBoostManager.instance.ApplyTimeWarp(timeWarpDuration);
        ModifyGameTimeSavedStat(timeWarpDuration);
        if (displayDialog)
            Tell("time_warp", ZararOdaState.Neutral_Hatsoff, points, timeWarpDuration, () => StartStep(Collect()));
    }

    /// <summary>Pays for the time between two server times. Each bonus counts up to its end.</summary>
    public static BigInteger PayAbsence(int start, int end, OfflineActions bonuses)
    {
        BigInteger total = 0;
        bonuses.ApplyAllBonuses();
        foreach (var timestamp in bonuses.GetSortedTimestamps())
        {
            total += ProcessOfflineChunk(timestamp - start);
            bonuses.RemoveBonuses(timestamp);
            start = timestamp;
        }
        AdManager.instance.ProcessOfflineDone();
        return total + ProcessOfflineChunk(end - start);
    }

    /// <summary>What a time warp would pay now.</summary>
    public BigInteger CalculateTimeWarpPoints(int timeWarpDuration)
    {
        if (timeWarpDuration < 1)
            return 0;
        BigInteger points = FindStafferStat()?.CalculateStafferBonus(timeWarpDuration) ?? 0;
        foreach (var investment in InvestmentManager.instance.investmentConfigs)
            points += InvestmentManager.instance.GetBonusStat(investment.name)?.CalculateInvestmentBonus(timeWarpDuration, ignoreSpeedMultiplier: true) ?? 0;
        return points;
    }

    protected override void Update()
    {
        if (!initialized || paused || !GameManager.IsReady())
            return;
        if (!processOfflineNextUpdate)
        {
            ProcessIdle();
            return;
        }
        // Settled before anything is paid or shown, so that a failure there can't pay the same time again.
        processOfflineNextUpdate = false;
        lastIdleProcessTime = GameTime.RealNow;
        if (TutorialManager.instance.IsFTUEFinished())
        {
            ProcessOffline();
            SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        }
        else
        {
            SetLastIdleTime(TimeManager.instance.serverTime);
        }
    }

    void ProcessIdle()
    {
        var seconds = GameTime.RealNow - lastIdleProcessTime;
        lastIdleProcessTime = GameTime.RealNow;
        if (seconds > 0)
            PayInvestments(seconds, ignoreSpeedMultiplier: false);
        var now = TimeManager.instance.serverTime;
        var passed = now > 0 ? now - GetLastIdleTime(now) : 0;
        // Also when the clock was set back: the income goes on from there.
        if (passed != 0)
            SetLastIdleTime(now);
        if (passed > 0)
        {
            if (FindStafferStat() is { } staffers)
                onStaffersClickCallbacks.Raise(staffers.ApplyStafferBonus(passed, null) ?? 0);
            ModifyGameTimeSavedStat(passed);
            MeasureSteadyIncome(); // The next boost may begin at any time.
        }
        ResourceManager.instance.ProcessGeneratedResources((float)seconds, createIfEmpty: true, forceUpdate: false);
    }

    void ProcessOffline()
    {
        ForgetNews();
        Events.OnProcessOfflineExecuted.Raise();
        PayAbsence();
        if (!isWelcoming)
            TellNews();
    }

    void PayAbsence()
    {
        var now = TimeManager.instance.serverTime;
        if (now < 1)
            return;
        var start = GetLastIdleTime(now);
        // The time is marked as paid before it is: better to lose an absence than to pay it again and again.
        SetLastIdleTime(now);
        var elapsed = now - start;
        if (elapsed < 1)
            return;
        var end = start + Math.Min(elapsed, MAX_OFFLINE_BONUS_DURATION);
        var endedSpells = SpellManager.instance.GetSpellsThatExpiredBetweenTimestamps(start, now + 1) ?? [];
        var total = PayAbsence(start, end, GenerateOfflineActions(start, end, now, endedSpells));
        CandidateManager.instance.CountAbsence(total);
        ModifyGameTimeSavedStat(elapsed);
        if (endedSpells.Count > 0)
            SpellManager.instance.spellExpiredCallbacks.Raise([.. endedSpells.Keys]);
        if (total == 0)
            TellInTurn(() => ShowOffers("PostRetirement"));
        else
            WelcomeBack(total, elapsed);
    }

    /// <summary>What ended between the last second that is paid and now was in force for all that is paid.</summary>
    static OfflineActions GenerateOfflineActions(int start, int end, int now, Dictionary<string, int> endedSpells)
    {
        var actions = new OfflineActions();
        void Add(int timestamp, IOfflineAction action)
        {
            if (start < timestamp && timestamp <= now)
                actions.AddAction(Math.Min(timestamp, end), action);
        }
        Add(AdManager.instance.GetBonusExpirationTime(AdType.Stackable), new StackableAdExpiredOfflineAction());
        Add(AdManager.instance.GetBonusExpirationTime(AdType.AdHoc), new AdHocAdExpiredOfflineAction());
        Add(InvestmentSpeedBoostManager.instance.GetBoostEndTime(), new SpeedBoostExpiredOfflineAction());
        foreach (var (spell, endTime) in endedSpells)
            Add(endTime, new SpellExpiredOfflineAction(spell));
        return actions;
    }

    /// <summary>Pays so many seconds of an absence, and answers how much that was.</summary>
    public static BigInteger ProcessOfflineChunk(int chunkDuration)
    {
        if (chunkDuration < 1)
            return 0;
        var points = Pay(chunkDuration, ignoreSpeedMultiplier: false);
        ResourceManager.instance.ProcessGeneratedResources(chunkDuration, createIfEmpty: false, forceUpdate: true);
        return points;
    }

    static BigInteger Pay(int seconds, bool ignoreSpeedMultiplier) =>
        PayInvestments(seconds, ignoreSpeedMultiplier) + (FindStafferStat()?.ApplyStafferBonus(seconds, null) ?? 0);

    static BigInteger PayInvestments(double seconds, bool ignoreSpeedMultiplier)
    {
        BigInteger points = 0;
        foreach (var investment in InvestmentManager.instance.investmentConfigs)
            points += InvestmentManager.instance.GetBonusStat(investment.name)?.ApplyInvestmentBonus(seconds, null, ignoreSpeedMultiplier) ?? 0;
        return points;
    }

    static StafferBonusStat? FindStafferStat()
    {
        var stats = GameplayStatManager.instance;
        return stats.HasGameplayStat(StatConstants.STAT_STAFFER_BONUS) ? stats.GetGameplayStat(StatConstants.STAT_STAFFER_BONUS) as StafferBonusStat : null;
    }

    static int GetLastIdleTime(int defaultValue) => UserManager.instance.GetTimer(TimerKey.LAST_IDLE, defaultValue, GameMode.None);

    static void SetLastIdleTime(int value) => UserManager.instance.SetTimer(TimerKey.LAST_IDLE, value, GameMode.None);

    static void ModifyGameTimeSavedStat(int seconds)
    {
        UserManager.instance.ModifySavedStat(StatConstants.STAT_GAME_TIME, seconds, GameMode.None);
        if (CandidateManager.instance.GetAlignment() is { Length: > 0 } alignment)
            UserManager.instance.ModifySavedStat(StatConstants.STAT_GAME_TIME + "_" + alignment, seconds, GameMode.None);
    }
}
