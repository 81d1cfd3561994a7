namespace Quillfen;

public sealed partial class UserEventSalesManager
{
    public void OpenSaleDialog()
    {
    }
}
