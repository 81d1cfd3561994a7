namespace Quillfen;

/// <summary>The account behind the game. Nobody is logged in.</summary>
public sealed partial class PlayFabManager : ManagerSingleton<PlayFabManager>
{
    /// <summary>The id of the account; "" without one.</summary>
    public string playFabId => "";

    /// <summary>What the operator has set for all players; null before it is known.</summary>
    public Dictionary<string, string>? titleData => null;

    // Who asks for a leaderboard waits while another question of its kind is under way.
    public object? getLeaderboardPendingRequest => null;
    public object? getLeaderboardAroundPlayerPendingRequest => null;
    public object? updatePlayerStatisticsPendingRequest => null;

    public bool IsClientLoggedIn() => false;

    public void WritePlayerEvent(string eventName, Dictionary<string, object?>? body, DateTime timestamp)
    {
    }

    public bool IsEnabled() => false;

    /// <summary>Runs a function of the backend once. One of the two is called later, with what it returned or with what went wrong.</summary>
    public void ExecuteCloudScript(string functionName, Parameters? parameters, Action<Parameters?>? success, Action<PlayFabError>? error) =>
        MainThread.Post(() => error?.Invoke(new() { ErrorMessage = "There is no backend." }));

    /// <summary>The callback gets the statistic's name and the page, and isn't called without an answer.</summary>
    public Steps GetLeaderboard(string statisticName, int startPosition, int maxResults, Action<string, GetLeaderboardResult>? success)
    {
        yield break;
    }

    public Steps GetLeaderboardAroundPlayer(string statisticName, int maxResults, Action<string, GetLeaderboardResult>? success)
    {
        yield break;
    }

    public Steps UpdatePlayerStatistics(List<StatisticUpdate> statistics, Action? success)
    {
        yield break;
    }
}

/// <summary>What the backend says when it can't do something.</summary>
public sealed partial class PlayFabError
{
    public int Error;
    public string ErrorMessage = "";
}

public sealed class StatisticUpdate
{
    public string StatisticName = "";
    public int Value;
}

public sealed class GetLeaderboardResult
{
    public List<PlayerLeaderboardEntry> Leaderboard = [];
}

public sealed class PlayerLeaderboardEntry
{
    public string PlayFabId = "";
    public string? DisplayName;
    /// <summary>Counted from 0.</summary>
    public int Position;
    public int StatValue;
}
