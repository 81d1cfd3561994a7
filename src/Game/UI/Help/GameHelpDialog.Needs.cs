namespace Quillfen;

/// <summary>Explains the game on illustrated pages.</summary>
public sealed partial class GameHelpDialog : BaseDialog
{
    /// <summary>Opens at a page, or at the first.</summary>
    public void Populate(string? pageName, bool firstTime)
    {
    }
}
