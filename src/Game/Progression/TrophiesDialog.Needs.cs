namespace Quillfen;

/// <summary>The achievements of one type.</summary>
public sealed partial class TrophiesDialog : BaseDialog
{
    public void Populate(string trophyType)
    {
    }
}
