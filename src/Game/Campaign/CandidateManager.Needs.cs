namespace Quillfen;

public sealed partial class CandidateManager
{
    /// <summary>Raised when the player has chosen a candidate.</summary>
    public readonly Callbacks OnCandidateSelectionEnded = new();

    public bool initialized => false;

    /// <summary>0 to 100, and more once the funds pass the goal.</summary>
    public float electionProgressPercent => 0;

    public int GetLifetimeMaxCandidateLevel(GameMode gameMode) => 0;
}
