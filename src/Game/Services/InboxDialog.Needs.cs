namespace Quillfen;

/// <summary>What was sent to the player.</summary>
public sealed partial class InboxDialog : BaseDialog
{
    public void Populate()
    {
    }
}
