namespace Quillfen;

/// <summary>A question for a part of a board that waits for its turn.</summary>
public sealed class LeaderboardQueueItem
{
    public string leaderboardName = "";

    /// <summary>Counted from 0.</summary>
    public int startPosition;
    public int maxResults;
}
