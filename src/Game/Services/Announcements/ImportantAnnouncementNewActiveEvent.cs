/*
 * Tells of the event that UserEventManager holds eligible, whatever the announcement is called.
 * TryPopulate looks for the event's built poster first and falls back to a background picture; it
 * answers false if there is no schedule, no template name or neither picture. OnClickGoToEvent
 * then opens the event's own dialog.
 */
namespace Quillfen;

/// <summary>An event is open that the player may enter.</summary>
public sealed class ImportantAnnouncementNewActiveEvent : PopuleablePanel
{
    /// <summary>
    /// Kept from TryPopulate for the click, which hands it to UserEventPromoDialog. The panel is
    /// shown only after TryPopulate has found a schedule, so it is set by then.
    /// </summary>
    UserEventScheduleConfig? eventSchedule;
    string? templateName;

    /// <summary>The event's own poster, the same that hangs at its door.</summary>
    public SceneObject poster = null!;
    public Text promoDescription = null!;

    /// <summary>Where an event has none.</summary>
    public Image background = null!;

    public override bool TryPopulate(string name)
    {
        const string TROUBLE = "Unable to populate Important Announcement for new active event. ";
        eventSchedule = UserEventManager.instance.GetEligibleScheduleConfig(true);
        templateName = UserEventManager.instance.GetEligibleTemplateName(true);
        promoDescription.Value = LocalizationManager.instance.GetText("event_promo_" + templateName);
        if (eventSchedule == null)
            Log.Warning(TROUBLE + "Null event schedule");
        else if (string.IsNullOrEmpty(templateName))
            Log.Warning(TROUBLE + "Null or empty temaplate name");
        else if (Template.Exists(UserEventPromoDialog.POSTER + templateName))
        {
            Template.Build(UserEventPromoDialog.POSTER + templateName, poster);
            // The background is left as it was, since the built poster takes its place.
            return true;
        }
        else if ((background.Sprite = SpriteManager.instance.GetAnnouncementNewEventAvailableBackgroundSprite(templateName)) == "")
            Log.Warning("Fail trying to populate background for new active event announcement");
        else
            return true;
        return false;
    }

    public void OnClickGoToEvent()
    {
        CloseDialog();
        DialogHelper.Open<UserEventPromoDialog>(dialog => dialog.Populate(eventSchedule, false));
    }
}
