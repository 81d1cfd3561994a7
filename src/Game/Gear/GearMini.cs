namespace Quillfen;

/// <summary>A piece of a set among the others.</summary>
public sealed class GearMini : Component
{
    public Image background = null!;
    public Image icon = null!;

    public void Populate(string? itemName, bool owned = true)
    {
        GearSystemManager.instance.TryGetGearItemByName(itemName, out var item);
        GearLook.Show(background, icon, item, owned);
    }
}
