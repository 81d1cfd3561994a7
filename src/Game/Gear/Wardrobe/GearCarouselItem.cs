/*
 * Draws one piece in the dresser's list and reports taps on it by name. The cell doesn't select
 * itself: a tap only runs the callback given to Populate, and the list then answers through
 * SetSelected.
 */
namespace Quillfen;

/// <summary>A piece in the dresser. A tap says what it does.</summary>
public sealed class GearCarouselItem : Component
{
    public Image background = null!;
    public Image icon = null!;
    public RarityStars? rarityStars;
    public Text amount = null!;
    public SceneObject selecteHightlight = null!;

    /// <summary>The candidate has it on.</summary>
    public SceneObject wornMark = null!;

    Action<string> m_selectionCallback = _ => { };

    public string componentName { get; private set; } = "";

    public void Populate(GearComponent item, bool isSelected, Action<string> selectionCallback)
    {
        (componentName, m_selectionCallback) = (item.name, selectionCallback);
        GearLook.Show(background, icon, item, PrerequisiteHelper.CheckPrerequisites(item.prereqs), rarityStars);
        amount.Value = $"x{GearSystemManager.instance.GetGearItemAmount(item.name)}";
        // A missing model or list counts as not worn, because null is not equal to true.
        wornMark.SetActive(GearSystemManager.instance.Model?.equiped?.Contains(item.name) == true);
        SetSelected(isSelected);
    }

    public void SetSelected(bool isSelected) => selecteHightlight.SetActive(isSelected);

    public void OnClick() => m_selectionCallback(componentName);
}
