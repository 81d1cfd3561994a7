namespace Quillfen;

/// <summary>When the profile is saved: a while after a feature has asked for it, now and then without being asked, and when the player leaves.</summary>
public sealed partial class SessionManager
{
    // Seconds since the program started; 0 for never.
    public float lastSaveTime { get; private set; }
    public float lastAutoSaveTime { get; private set; }
    public float lastSaveQueuedTime { get; private set; }

    /// <summary>When somebody has last played.</summary>
    internal float touchedAt { get; private set; }

    /// <summary>See <see cref="GiveUntouched"/>.</summary>
    bool m_comesByItself;

    static float now => (float)GameTime.RealNow;

    public float GetQueueSavePeriod() => config?.queueSavePeriod ?? 0;

    public float GetAutoSavePeriod() => (PlatformUtil.isWeb ? config?.autoSavePeriodWeb : config?.autoSavePeriod) ?? 0;

    public float GetTimeRemainingUntilAutoSave() => GetAutoSavePeriod() is > 0 and var period && lastSaveQueuedTime == 0
        ? period + Math.Max(lastAutoSaveTime, lastSaveTime) - now
        : 0;

    public float GetTimeRemainingUntilQueueSave() => GetQueueSavePeriod() is > 0 and var period && lastSaveQueuedTime > 0
        ? period + Math.Max(lastSaveQueuedTime, lastSaveTime) - now
        : 0;

    public float GetTimeSinceLastSave() => lastSaveTime > 0 ? now - lastSaveTime : 0;

    /// <summary>The age of the backend's copy, in seconds.</summary>
    public float GetTimeSinceCloudSave() => m_copy.age;

    /// <summary>Somebody presses something, or gets what he has pressed for. Without that, the campaign gives way to one that is played elsewhere.</summary>
    public void Touch()
    {
        if (!m_comesByItself)
            (account.isTouched, touchedAt) = (true, now);
    }

    /// <summary>Gives what comes by itself, on every device that is open: nobody has played for it.</summary>
    public void GiveUntouched(Action give)
    {
        m_comesByItself = true;
        try
        {
            give();
        }
        finally
        {
            m_comesByItself = false;
        }
    }

    protected override void Update()
    {
        if (initialized && World.Current.Input.IsPressed)
            Touch();
        if (initialized)
            m_question.Ask();
        m_copy.UploadWhenDue();
        // A restart or a mode switch may be what waits for the save.
        var isWaitedFor = m_onSaved != null;
        if (!initialized || !GameManager.IsReady() && !isWaitedFor)
            return;
        if (!isWaitedFor)
            PollTitleData();
        if (lastSaveQueuedTime > 0)
        {
            // Constant requests would put the writing off for ever, so the auto-save period bounds them.
            var overdue = GetAutoSavePeriod() > 0 && now > lastSaveTime + GetAutoSavePeriod();
            if (GetQueueSavePeriod() <= 0 || (GetTimeRemainingUntilQueueSave() >= 0 && !overdue))
                return;
            lastSaveQueuedTime = 0;
        }
        else if (GetAutoSavePeriod() <= 0 || GetTimeRemainingUntilAutoSave() >= 0)
        {
            return;
        }
        else
        {
            lastAutoSaveTime = now;
        }
        StartStep(SaveUserImmediatelyInternal(null, forceSave: isWaitedFor, forceUpdate: false));
    }

    void PollTitleData()
    {
        if (!backend.IsEnabled() || now < RunMemory.current.refusedUntil
            || config?.pollTitleDataPeriod is not (> 0 and var period) || now <= lastTitleDataPollTime + period)
            return;
        lastTitleDataPollTime = now;
        StartStep(RefreshTitleData(true));
    }

    protected override void OnPause(bool paused)
    {
        Log.Info("SessionManager.OnPause " + paused);
        LogManager.instance.AddBreadcrumb("SessionManager:OnPause:" + paused);
        StartStep(paused ? Pause() : Resume());
    }

    protected override void OnQuit()
    {
        Log.Info("SessionManager.OnQuit");
        SaveLoadedUser();
        if (GameManager.IsReady())
            ScheduleLocalNotifications();
        m_copy.Leave();
    }

    Steps Pause()
    {
        if (IdleManager.exists)
            IdleManager.instance.Pause();
        if (initialized && GameManager.IsReady())
            yield return StartStep(SaveUserImmediatelyInternal(() => { }, forceSave: false, forceUpdate: false));
        m_copy.Leave();
        MarravistaManager.instance.Pause();
    }

    Steps Resume()
    {
        MarravistaManager.instance.Resume();
        yield return StartStep(StandStill(m_copy.Return()));
        yield return StartStep(StandStill(SyncServerTime()));
        if (IdleManager.exists && initialized)
            IdleManager.instance.Unpause();
        AudioManager.instance.MuteBGM(UserGameSettingsManager.instance.muteBGM);
        AudioManager.instance.MuteSFX(UserGameSettingsManager.instance.muteSFX);
    }

    /// <summary>Stops the game while the clock is set, so that the absence is paid before anything else happens.</summary>
    Steps StandStill(Steps work)
    {
        var isPlaying = GameManager.IsReady();
        GameManager.instance.restarting |= isPlaying;
        try
        {
            yield return StartStep(work);
        }
        finally
        {
            GameManager.instance.restarting &= !isPlaying;
        }
    }
}
