/*
 * Fills a poster from one announcement's config: the title and the background come from its name,
 * the panel from its type. ImportantAnnouncementManager calls Populate while it opens the dialog.
 * The panel decides whether the poster stays: if none could be filled, the dialog's root is
 * destroyed.
 */
namespace Quillfen;

/// <summary>A poster, still wet on the wall: it shows that one of its panels which the announcement asks for.</summary>
public sealed class ImportantAnnouncementDialog : BaseDialog
{
    public Image background = null!;

    /// <summary>One for each kind of news.</summary>
    public PopuleablePanel[] panels = null!;

    static ImportantAnnouncementManager _manager => ImportantAnnouncementManager.instance;

    public void Populate(ImportantAnnouncementConfig? announcement)
    {
        if (!_manager.IsActive())
            Log.Warning("Unable to populate. Important announcement is not active");
        if (announcement == null)
        {
            Log.Warning("Unable to populate. Null announcement config");
            return;
        }
        SetTitleText(LocalizationManager.instance.GetImportantAnnouncementDialogTitle(announcement.name));
        // The key is made from the name: "spring" asks for "spring_announcement_background". A
        // missing picture is only logged, and the poster goes on without it.
        if (!TrySetBackground(announcement.name + "_announcement_background"))
            Log.Warning("Fail trying to set important announcement background.");
        if (TryPopulateAndEnableRequiredPanel(announcement))
            return;
        Log.Warning("Fail trying to populate and enable announcement panel");
        dialogRoot.Destroy(); // It was never shown. Closing would take the dialog along that stands in front of it.
    }

    public bool TrySetBackground(string key)
    {
        if (key == "")
        {
            Log.Warning("Unable to set background. Null or empty sprite key");
            return false;
        }
        var sprite = SpriteManager.instance.GetSpriteName(key);
        if (sprite == "")
        {
            Log.Warning("Unable to set background. Null or empty sprite name");
            return false;
        }
        background.Sprite = SpriteManager.instance.GetSprite(sprite);
        // A sprite name that was found may still lead to no sprite, so the result is checked once
        // more.
        return background.Sprite != "";
    }

    public bool TryPopulateAndEnableRequiredPanel(ImportantAnnouncementConfig announcementConfig)
    {
        var isFilled = false;
        foreach (var panel in panels)
        {
            // The type in the config must be the exact name of the panel's class; renaming the
            // class would cut it off from its announcements.
            var isMeant = panel.GetType().Name == announcementConfig.type;
            var isShown = isMeant && panel.TryPopulate(announcementConfig.name);
            // Panels that aren't meant are switched off here without being filled, so the loop
            // must run through to the end.
            panel.EnablePanel(isShown);
            // Only the meant panel may set the answer; otherwise the next one in the array would
            // turn a true back into false.
            if (isMeant)
                isFilled = isShown;
        }
        return isFilled;
    }
}
