namespace Quillfen;

/// <summary>The wardrobe of an event: what is in the box, what of it the player has, and a mirror that shows what is worn.</summary>
public sealed class EnchantmentInfoDialog : BoxContentsDialog
{
    /// <summary>Its skins are named like the things to wear.</summary>
    public Figure mirror = null!;

    protected override void OnEnable()
    {
        EnchantmentManager.OnItemEquipped.Add(RefreshMirror);
        RefreshMirror();
    }

    protected override void OnDisable() => EnchantmentManager.OnItemEquipped.Remove(RefreshMirror);

    void RefreshMirror() => mirror.Skin = EnchantmentManager.instance.equipedItem?.name ?? FigureRig.Original;
}
