namespace Quillfen;

/// <summary>Explains what politicians do.</summary>
public sealed partial class PoliticianSummaryDialog : BaseDialog
{
    public void Populate()
    {
    }
}
