namespace Quillfen;

// The screens of the gear shop.

public sealed partial class GearGroupPurchaseDialog : BaseDialog
{
    public void Populate(GearShopConfig? config)
    {
    }
}

public sealed partial class NewGearGroupPurchaseDialogPopup : BaseDialog
{
    public void Populate(GearShopConfig? config)
    {
    }
}
