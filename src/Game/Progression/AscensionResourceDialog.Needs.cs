namespace Quillfen;

/// <summary>What the pieces of an ascension bring, and how they fill up.</summary>
public sealed partial class AscensionResourceDialog : BaseDialog
{
    public void Populate()
    {
    }
}
