namespace Quillfen;

/// <summary>How often leaderboards are read and written, in seconds.</summary>
public sealed class LeaderboardConfig
{
    public int getGlobalLeaderboardWaitPeriod;
    public int getAroundPlayerLeaderboardWaitPeriod;
    public int updateLeaderboardsWaitPeriod;
    /// <summary>From a new score to the question for the new position.</summary>
    public float getAfterUpdateWaitPeriod;
}
