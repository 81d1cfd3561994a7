namespace Quillfen;

/// <summary>The shop that takes what missions pay.</summary>
public sealed partial class ContractGroupPurchaseDialog : BaseDialog
{
    public void Populate(ContractShopConfig? config)
    {
    }
}
