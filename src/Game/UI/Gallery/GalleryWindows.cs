/*
 * Builds one entry for each dialog type in DialogSamples.all and opens that dialog when its entry
 * is pressed. The tabs decide how: players and languages act as soon as they are chosen, while
 * places is only read at the press.
 */
namespace Quillfen;

/// <summary>The page of all dialogs: a press on a name opens it, filled with <see cref="DialogSamples"/>.</summary>
public sealed class GalleryWindows : Component
{
    const string HOME = "home";

    public Tabs players = null!;
    public Tabs languages = null!;

    /// <summary>The campaign, or the template of an event.</summary>
    public Tabs places = null!;
    public SceneObject windows = null!;

    public void OnPlayerChosen(string player) => GalleryPlayer.Choose(player);

    public void OnLanguageChosen(string language) => LongWords.areSpoken = language == "longer";

    protected override void OnCreate()
    {
        // GalleryPlayer.Choose returns at once for the player already chosen, so showing the
        // stored choice here can't restart the game.
        players.Chosen = GalleryPlayer.chosen;
        languages.Chosen = LongWords.areSpoken ? "longer" : "english";
        places.Chosen = HOME;
        foreach (var type in DialogSamples.all)
        {
            var entry = Template.Build("GalleryEntry", windows);
            entry.Name = entry.GetComponentInChildren<Text>(includeInactive: true)!.Value = type.Name;
            entry.GetComponent<Button>()!.OnClick.Add(() => Open(type));
        }
    }

    void Open(Type dialog)
    {
        if (places.Chosen == HOME)
        {
            DialogSamples.Open(dialog);
            return;
        }
        // Set before opening, because SampleEvent reads it to decide which event to enter.
        SampleEvent.chosen = places.Chosen;
        DialogSamples.OpenInEvent(dialog);
    }
}
