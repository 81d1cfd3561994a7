namespace Quillfen;

/// <summary>
/// The poster of an event, in the campaign: what it is, what there is to win, and the way in. When it is over the same sheet says how it went.
/// </summary>
public class UserEventPromoDialog : BaseDialog
{
    /// <summary>Before the name of an event's template: the template of its poster, and of that for when it is over.</summary>
    public const string POSTER = "EventPoster_";
    const string FAREWELL = "EventFarewell_";

    /// <summary>Of the letters that tell the place; with the template's name behind it, in the event's colours.</summary>
    const string PLACE_STYLE = "event-place";

    /// <summary>Where an event has no poster of its own.</summary>
    public Image promoBanner = null!;

    /// <summary>The event's own picture.</summary>
    public SceneObject poster = null!;
    public Text promoDescription = null!;
    public CellList eventRewardsGridItemLayout = null!;
    public CellList eventBadgesGridItemLayout = null!;
    public Button showLastEventButton = null!;
    public Button goToEventButton = null!;

    /// <summary>Ends an event that is over: seen from the button beside the candidate, or from the poster of the next one.</summary>
    public Button closeDialogButton = null!;
    public Button closePreviousEventButton = null!;
    public Button epicBadgesButton = null!;

    /// <summary>What the large button says; each event can have words of its own.</summary>
    public Text goToEventLabel = null!;

    /// <summary>How long the event lasts.</summary>
    public Countdown timeLeft = null!;

    /// <summary>The place that the player had in an event that is over, as large as it was.</summary>
    public SceneObject placePanel = null!;
    public Letters placeLabel = null!;

    UserEventScheduleConfig? eventScheduleConfig;
    UserEventTemplateConfig? eventTemplateConfig;
    bool m_isEligibleEvent;
    bool _isExpiredEvent;

    static UserEventManager manager => UserEventManager.instance;

    public virtual void Populate(UserEventScheduleConfig? scheduleConfig, bool isExpiredEvent)
    {
        (eventScheduleConfig, _isExpiredEvent) = (scheduleConfig, isExpiredEvent);
        eventTemplateConfig = scheduleConfig == null ? null : manager.GetTemplateConfig(scheduleConfig.templateName);
        m_isEligibleEvent = scheduleConfig != null && manager.IsEventEligible(scheduleConfig);
        if (scheduleConfig == null || eventTemplateConfig == null)
            return;
        PopulatePromoPanel(eventTemplateConfig.name);
        eventRewardsGridItemLayout.Fill([scheduleConfig], (UserEventRewardsGridItem cell, UserEventScheduleConfig schedule) => cell.Populate(schedule));
        UserEventBadge.Fill(eventBadgesGridItemLayout, scheduleConfig);
        eventBadgesGridItemLayout.Object.SetActive(m_isEligibleEvent || (scheduleConfig.highlightItem is { Length: > 0 } badge && ItemManager.instance.HasItem(badge)));
        PopulateButtons();
    }

    /// <summary>Counted from 0.</summary>
    public void OnPlaceKnown(int position)
    {
        if (m_isEligibleEvent || placePanel.ActiveSelf)
            return;
        var own = $"{PLACE_STYLE}-{eventTemplateConfig?.name}";
        placeLabel.Style = Theme.TextStyleNames.Contains(own) ? own : PLACE_STYLE;
        placeLabel.Value = LeaderboardTexts.Get("event_place", "position", LeaderboardTexts.FormatPosition(position));
        placePanel.SetActive(true);
    }

    public void OnGoToEventClick()
    {
        Close();
        if (eventScheduleConfig == null)
        {
            Log.Warning("Unable to go to event, no eligible event schedule found.");
            return;
        }
        AnalyticsHelper.TrackNavActionEvent(nameof(UserEventPromoDialog), "Go To Event", eventScheduleConfig.name, AnalyticsHelper.NAV_ACTION_CLICKED, null);
        GameManager.instance.StartStep(GameManager.instance.SwitchModeToUserEvent(eventScheduleConfig.name));
    }

    public void OnShowLastEventClick()
    {
        if (manager.GetLastExpiredScheduleConfig() is { } last)
            DialogHelper.Open<UserEventPromoDialog>(dialog => dialog.Populate(last, isExpiredEvent: true));
    }

    public void OnEpicBadgesClick() => DialogHelper.Open<EpicBadgesDialog>(dialog => dialog.Populate("UserEventDialog"));

    /// <summary>A poster that is left open beyond the end turns into the farewell.</summary>
    protected override void Update()
    {
        if (m_isEligibleEvent && !eventScheduleConfig!.IsOn(TimeManager.instance.serverTime))
            Populate(eventScheduleConfig, _isExpiredEvent);
    }

    void PopulatePromoPanel(string template)
    {
        var (texts, own) = (LocalizationManager.instance, (m_isEligibleEvent ? POSTER : FAREWELL) + template);
        poster.DestroyChildren();
        var hasPoster = Template.Exists(own);
        if (hasPoster)
            Template.Build(own, poster);
        promoBanner.Object.SetActive(!hasPoster);
        if (!hasPoster)
            promoBanner.Sprite = SpriteManager.instance.GetEventPromoBanner(template);
        promoDescription.Value = texts.GetText((m_isEligibleEvent ? "event_promo_" : "event_expired_") + template);
        goToEventLabel.Value = texts.GetText(texts.HasText("event_enter_" + template) ? "event_enter_" + template : "event_enter");
    }

    void PopulateButtons()
    {
        showLastEventButton.Object.SetActive(m_isEligibleEvent && !_isExpiredEvent && UserEventManager.HasCandidate(manager.GetLastEligibleEventUserModel()));
        goToEventButton.Object.SetActive(m_isEligibleEvent);
        closeDialogButton.Object.SetActive(!m_isEligibleEvent && !_isExpiredEvent);
        closePreviousEventButton.Object.SetActive(_isExpiredEvent);
        epicBadgesButton.Object.SetActive(GameManager.instance.gameMode == GameMode.Default && manager.IsReadyAndUnlocked()
            && UserManager.instance.GetFlag("userEventPlayed", GameMode.Default) && !_isExpiredEvent);
        timeLeft.Object.SetActive(m_isEligibleEvent);
        if (m_isEligibleEvent)
            timeLeft.end = eventScheduleConfig!.GetEndTimestamp();
    }
}
