namespace Quillfen;

public sealed partial class CandidateManager
{
    /// <summary>Raised when the player has chosen a candidate.</summary>
    public readonly Callbacks OnCandidateSelectionEnded = new();
}
