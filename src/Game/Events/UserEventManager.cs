namespace Quillfen;

/// <summary>
/// Live events: games of their own that last for some days, each run with its own profile (UserEventManager.Profiles.cs). Which runs there are, and which
/// the player may enter, is in UserEventManager.Runs.cs.
/// </summary>
public sealed partial class UserEventManager : ManagerSingleton<UserEventManager>
{
    /// <summary>Seconds between two looks at the clock.</summary>
    public const float UPDATE_INTERVAL = 1;

    /// <summary>A flag for the config of tutorials: the player knows the event that he enters, which then greets him shortly.</summary>
    const string IS_KNOWN = "eventIsKnown";

    enum RedDotState
    {
        NotInitialized = 0,
        On = 1,
        Off = 2,
    }

    readonly Interval m_updates = new(UPDATE_INTERVAL, atOnce: false);
    RedDotState m_redDotState;

    /// <summary>The run that could be entered when the campaign last looked.</summary>
    string? m_openRun;

    /// <summary>Tells that the event is over.</summary>
    FancyAlertDialog? m_expireDialog;

    public UserEventsConfig? config { get; private set; }

    /// <summary>What is played; null in the campaign.</summary>
    public UserEventTemplateConfig? activatedTemplate { get; private set; }

    /// <summary>The run that is played; null in the campaign.</summary>
    public UserEventScheduleConfig? activatedSchedule { get; private set; }

    // ---- Whether there are events for this player ----

    public bool IsEnabled() => config == null || PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    public bool IsReady() => initialized && IsEnabled() && TutorialManager.instance.IsFTUEFinished();

    /// <summary>The player has come far enough for events.</summary>
    public bool IsUnlocked() => UserManager.instance.AreAdvancedFeaturesUnlocked();

    public bool IsReadyAndUnlocked() => IsReady() && IsUnlocked();

    /// <summary>Says when events begin.</summary>
    public void DisplayFeatureLockedDialog() => DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetPrefixedText(
        "UserEventFeatureLocked", LocalizationPrefix.ALERT_MESSAGE,
        new() { ["level"] = StringUtil.AddCommasAtThousands(UserManager.instance.GetAdvancedFeaturesUnlockLevel()) }), null);

    // ---- The event that is played: only a mode switch begins and ends it ----

    public bool CanActivateEvent(string scheduleName) => IsReadyAndUnlocked() && IsEventEligible(GetScheduleConfig(scheduleName));

    public void ActivateEvent(string scheduleName)
    {
        if (!CanActivateEvent(scheduleName))
        {
            Log.Error($"Unable to activate event {scheduleName}, activation check failed.");
            return;
        }
        var schedule = scheduleConfigsByName[scheduleName];
        Activate(schedule, templateConfigsByName[schedule.templateName]);
        UserManager.instance.SetFlag(IS_KNOWN, UserEventRewardsManager.instance.HasHadPlace(schedule.templateName), GameMode.Default);
    }

    /// <summary>Asks nobody: the gallery shows events to every player.</summary>
    public void Activate(UserEventScheduleConfig schedule, UserEventTemplateConfig template) => (activatedSchedule, activatedTemplate) = (schedule, template);

    public void DeactivateEvent()
    {
        activatedTemplate = null;
        activatedSchedule = null;
    }

    public bool HasActivatedEvent() => activatedTemplate != null && activatedSchedule != null;

    /// <summary>The event that is played has ended, and the player hasn't left yet.</summary>
    public bool IsOver() => activatedSchedule is { } run && run.GetEndTimestamp() > 0 && run.GetTimeLeftToEnd() < 1;

    public string? GetActivatedTemplateName() => activatedTemplate?.name;

    public string? GetActivatedScheduleName() => activatedSchedule?.name;

    /// <summary>Whoever can't enter an event needs none of its pictures, so they are only read when one is open.</summary>
    public static bool IsArtOfEvent(string file) => file.Contains("sprites/events/", StringComparison.Ordinal);

    // ---- The dot on the way to the event ----

    /// <summary>An event is open, and the player hasn't looked yet.</summary>
    public bool ShowRedDot() => m_redDotState == RedDotState.On;

    public void TurnOffRedDot() => (m_redDotState, m_openRun) = (RedDotState.Off, GetEligibleScheduleName());

    // ---- Life: profiles and the event that is played outlast restarts and mode switches ----

    public override Steps PreInitialize()
    {
        m_pruneOnNextInit = true;
        templateConfigsByName.Clear();
        scheduleConfigsByName.Clear();
        config = ConfigManager.instance.GetConfig<UserEventsConfig>("config", "user_events", suppressError: true);
        foreach (var template in config?.templates ?? [])
        {
            if (!templateConfigsByName.TryAdd(template.name, template))
                Log.Error($"Two event templates are called {template.name}; the first one stays.");
        }
        foreach (var schedule in config?.GetRuns() ?? [])
        {
            if (!scheduleConfigsByName.TryAdd(schedule.name, schedule))
                Log.Error($"Two runs of events are called {schedule.name}; the first one stays.");
        }
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        if (m_pruneOnNextInit)
            PruneProfiles();
        m_pruneOnNextInit = false;
    }

    /// <summary>Gives up nothing yet, since the other managers ask for the event while they leave it.</summary>
    public override void LeaveMode()
    {
    }

    protected override void Update()
    {
        if (!GameManager.IsReady() || !m_updates.IsOver() || !IsReadyAndUnlocked())
            return;
        if (GameManager.instance.gameMode == GameMode.Default)
        {
            LookForNewRuns();
        }
        else if (IsOver() && m_expireDialog == null)
        {
            m_expireDialog = DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetText("AlertMessage_UserEventExpired"), GoHome);
        }
    }

    /// <summary>The window may stay open from one event to the next: then the last one is settled, and the new one shows up.</summary>
    void LookForNewRuns()
    {
        var (isFirstLook, open) = (m_redDotState == RedDotState.NotInitialized, GetEligibleScheduleName());
        if (!isFirstLook && open == m_openRun)
            return;
        m_openRun = open;
        m_redDotState = open == null ? RedDotState.Off : RedDotState.On;
        if (open != null && Desktop.HasWindow)
            Sprites.Prepare(IsArtOfEvent); // Its poster is about to be looked at.
        if (!isFirstLook)
            UserEventRewardsManager.instance.TryApplyRewardForExpiredEvent();
    }

    void GoHome()
    {
        m_expireDialog = null;
        GameManager.instance.StartStep(GameManager.instance.SwitchModeToDefault());
    }
}
