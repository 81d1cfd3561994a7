namespace Quillfen;

/// <summary>Sells the spells of a group.</summary>
public sealed partial class SpellGroupPurchaseDialog : BaseDialog
{
    public void Populate(ShopItemConfig? shopItemConfig)
    {
    }
}
