namespace Quillfen;

/// <summary>The way into the live event that is on, with the time that is left, and the way home from inside. Between two events it shows how the last one ended.</summary>
public sealed class UserEventInfoButton : BehaviouralStatesButton
{
    /// <summary>Whether an event is open is worked out when the button comes into view; every second it would cost too much.</summary>
    bool m_init;
    UserEventScheduleConfig? m_eligibleEventSchedule;
    UserEventScheduleConfig? m_lastExpiredEventSchedule;

    public static class Events
    {
        /// <summary>The player pressed the button.</summary>
        public static readonly Callbacks OnClick = new();
        /// <summary>The button has come into view.</summary>
        public static readonly Callbacks OnActiveButton = new();
    }

    static UserEventManager manager => UserEventManager.instance;

    public override void Refresh()
    {
        if (!manager.IsReady() || manager.scheduleConfigsByName.Count == 0)
            Hide();
        else if (CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.Default) < UserManager.instance.GetAdvancedFeaturesUnlockLevel())
            Lock();
        else
            Unlock();
        ProcessCurrentState();
    }

    public override void OnClick()
    {
        if (!manager.IsReady())
            return;
        Events.OnClick.Raise();
        if (currentState == STATES.LOCKED)
            manager.DisplayFeatureLockedDialog();
        else if (m_eligibleEventSchedule != null)
            Open(m_eligibleEventSchedule);
        else if (m_lastExpiredEventSchedule != null && GameManager.instance.gameMode == GameMode.Default)
            DialogHelper.Open<UserEventPromoDialog>(dialog => dialog.Populate(m_lastExpiredEventSchedule, isExpiredEvent: false));
        manager.TurnOffRedDot();
    }

    protected override void OnEnable()
    {
        m_init = true;
        Events.OnActiveButton.Raise();
    }

    protected override void ProcessHiden()
    {
        m_eligibleEventSchedule = m_lastExpiredEventSchedule = null;
        base.ProcessHiden();
    }

    protected override void ProcessLocked()
    {
        base.ProcessLocked();
        ShowEvent();
    }

    protected override void ProcessUnlocked()
    {
        Object.SetActive(ShowEvent());
        var left = m_eligibleEventSchedule?.GetTimeLeftToEnd() ?? 0;
        labelText = left < 1 ? "" : TimeUtil.FormatTime(left, 2, true);
    }

    static void Open(UserEventScheduleConfig schedule)
    {
        switch (GameManager.instance.gameMode)
        {
            case GameMode.Default:
                DialogHelper.Open<UserEventPromoDialog>(dialog => dialog.Populate(schedule, isExpiredEvent: false));
                break;
            case GameMode.UserEvent:
                DialogHelper.Open<UserEventInfoDialog>(dialog => dialog.Populate(schedule));
                break;
            default:
                Log.Warning("Unable to process UserEventInfoButton click: invalid game mode.");
                break;
        }
    }

    /// <summary>Finds the run and shows its picture; false if there is none.</summary>
    bool ShowEvent()
    {
        m_eligibleEventSchedule = manager.GetEligibleScheduleConfig(checkIfIsEligible: m_init);
        m_lastExpiredEventSchedule = manager.GetLastExpiredScheduleConfig();
        m_init = false;
        if ((m_eligibleEventSchedule ?? m_lastExpiredEventSchedule) is not { } schedule || manager.GetTemplateConfig(schedule.templateName) is not { } template)
            return false;
        iconSprite = SpriteManager.instance.GetEventIcon(template.name);
        return true;
    }
}
