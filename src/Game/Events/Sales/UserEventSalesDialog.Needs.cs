namespace Quillfen;

/// <summary>The offers of an event.</summary>
public sealed partial class UserEventSalesDialog : BaseDialog
{
    public void Populate()
    {
    }
}
