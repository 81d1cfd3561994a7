namespace Quillfen;

/// <summary>The leaderboard of the running event, which the backend's own functions keep.</summary>
public sealed class LeaderboardSystemV2Config
{
    public List<Parameters>? prereqs;
    /// <summary>The names of those functions.</summary>
    public string REQUEST_PULL_LEADERBOARD = "";
    public string REQUEST_PUSH_USER_INFO = "";
    /// <summary>How the first of them says that there is nobody yet.</summary>
    public string EMPTY_LEADERBOARD_CALLBACK_VALUE = "";
    public int eventLeaderboardMinLevelRequired;
    public int leaderboardPullWaitPeriod;
    public List<Parameters>? eventLeaderboardPrereqs;
}
