namespace Quillfen;

/// <summary>A piece of a set among the others. A tap says what it does.</summary>
public sealed class GearMini : Component
{
    public Image background = null!;
    public Image icon = null!;
    public RarityStars rarityStars = null!;

    string m_itemName = "";

    public void Populate(string? itemName, bool owned = true)
    {
        m_itemName = itemName ?? "";
        GearSystemManager.instance.TryGetGearItemByName(itemName, out var item);
        GearLook.Show(background, icon, item, owned, rarityStars);
    }

    public void OnClick() => GearLook.Tell(Object, m_itemName, LocalizationManager.instance.GetGearItemBonus(m_itemName));
}
