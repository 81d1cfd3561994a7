/*
 * Shows the piece worn in one place, or a placeholder naming that place. Populate stores only the
 * name and Refresh looks the piece up again, so Refresh can be called alone when the data behind
 * it changed. Taps go out through a static event that carries the place.
 */
namespace Quillfen;

/// <summary>What is worn in one place, beside the mirror. A tap looks for others.</summary>
public sealed class GearSlotItem : Component
{
    public static class Events
    {
        public static readonly Callbacks<GearSetPiece> OnClick = new();
    }

    public GearSetPiece piece;
    public Image background = null!;
    public Image icon = null!;
    public RarityStars? rarityStars;

    /// <summary>What could be here.</summary>
    public SceneObject emptyIcon = null!;
    public Text nameText = null!;
    public Text bonusText = null!;

    public string componentName { get; private set; } = "";

    /// <param name="itemName">"" for nothing.</param>
    public void Populate(string itemName)
    {
        componentName = itemName;
        Refresh();
    }

    public void Refresh()
    {
        // An empty name and a name that the lookup doesn't know both end as null, which leaves the
        // slot empty.
        var item = componentName != "" && GearSystemManager.instance.TryGetGearItemByName(componentName, out var found) ? found : null;
        GearLook.Show(background, icon, item, item != null, rarityStars);
        emptyIcon.SetActive(item == null);
        var texts = LocalizationManager.instance;
        nameText.Value = item == null ? texts.GetText("gear_piece_" + piece) : texts.GetGearComponentName(item.name);
        bonusText.Value = item == null ? "" : texts.GetGearItemBonus(item.name);
        bonusText.Object.SetActive(item != null);
    }

    public void OnClick() => Events.OnClick.Raise(piece);
}
