namespace Quillfen;

/// <summary>A whole set in the light of its rarity: its name, its pieces, and in large figures what wearing it brings.</summary>
public sealed class GearSetBanner : Component
{
    public Image ground = null!;
    public Text nameText = null!;
    public GearMini[] pieces = [];
    public Text numberText = null!;
    public Text bonusText = null!;

    public void Populate(GearSet set)
    {
        ground.Sprite = "gear-row-" + set.rarity;
        nameText.Value = LocalizationManager.instance.GetGearSetName(set.name);
        (numberText.Value, bonusText.Value) = GearLook.Split(LocalizationManager.instance.GetGearSetBonus(set.name));
        for (var i = 0; i < pieces.Length; i++)
            pieces[i].Populate(set.items.ElementAtOrDefault(i));
    }
}
