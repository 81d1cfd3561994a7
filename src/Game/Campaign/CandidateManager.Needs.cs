namespace Quillfen;

public sealed partial class CandidateManager
{
    /// <summary>Raised when the player has chosen a candidate.</summary>
    public readonly Callbacks OnCandidateSelectionEnded = new();

    public bool initialized => false;

    /// <summary>0 to 100, and more once the funds pass the goal.</summary>
    public float electionProgressPercent => 0;

    /// <summary>Raised with a level that was reached for the first time since the last ascension.</summary>
    public readonly Callbacks<int> onFirstTimeProgressLevelCallbacks = new();

    /// <summary>The highest level since the last ascension.</summary>
    public int GetLifetimeMaxCandidateLevel(GameMode gameMode) =>
        BigInteger.ToInt32(UserManager.instance.GetSavedStatLifeMaxValue(StatConstants.STAT_CANDIDATE_ELECTED, gameMode));
}
