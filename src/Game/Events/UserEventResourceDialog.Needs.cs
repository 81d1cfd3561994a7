namespace Quillfen;

/// <summary>What the tickets of an event buy, and how they fill up.</summary>
public sealed partial class UserEventResourceDialog : BaseDialog
{
    public void Populate()
    {
    }
}
