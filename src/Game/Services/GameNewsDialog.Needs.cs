namespace Quillfen;

/// <summary>The news of the game.</summary>
public sealed partial class GameNewsDialog : BaseDialog
{
    public void Populate()
    {
    }
}
