using System.Text.Json.Nodes;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Functions of the backend, events for its operators, boards, and the player's name on them.</summary>
public sealed partial class PlayFabManager
{
    public PlayFabError? writePlayerEventError { get; private set; }

    /// <summary>Runs a function of the backend once. One of the two is called later, with what it returned or with what went wrong.</summary>
    public void ExecuteCloudScript(string functionName, Parameters? parameters, Action<Parameters?>? success, Action<PlayFabError>? error)
    {
        void Fail(PlayFabError problem)
        {
            LogError(problem, "ExecuteCloudScript", 1);
            error?.Invoke(problem);
        }
        if (m_client == null)
        {
            MainThread.Post(() => Fail(new() { Error = PlayFabErrorCode.InvalidTicket, ErrorMessage = "Nobody has logged in." }));
            return;
        }
        m_client.Ask(new ExecuteCloudScript(functionName, parameters == null ? null : ToNode(parameters)),
            answer => success?.Invoke(answer.FunctionResult is JsonObject result ? JsonUtil.ConvertJObject(result) : null), Fail);
    }

    /// <summary>Tells the operators of something. If it doesn't reach them it is lost.</summary>
    /// <param name="eventName">What happened.</param>
    /// <param name="body">What there is to say of it.</param>
    /// <param name="timestamp">When; default for now.</param>
    public void WritePlayerEvent(string eventName, Parameters? body, DateTime timestamp)
    {
        if (!IsEnabled())
            return;
        if (!initialized)
        {
            Log.Warning("PlayFabManager is not initialized yet.");
            return;
        }
        var facts = new Parameters(body ?? [])
        {
            ["Platform"] = SystemInfoHelper.platform,
            ["Version"] = SystemInfoHelper.bundleVersion,
            ["DeviceModel"] = PlatformProfile.Current.DeviceModel,
            ["SessionId"] = SessionManager.sessionId,
        };
        m_client!.Ask(new WritePlayerEvent(eventName, ToNode(facts), timestamp == default ? null : timestamp), _ => { }, error =>
        {
            LogError(error, "WritePlayerEvent", 1);
            writePlayerEventError = error;
        });
    }

    /// <summary>The callback gets the statistic's name and the page, and isn't called without an answer.</summary>
    public Steps GetLeaderboard(string statisticName, int startPosition, int maxResults, Action<string, GetLeaderboardResult>? success) =>
        Ask(m_getLeaderboard, new GetLeaderboard(statisticName, startPosition, maxResults), (GetLeaderboardResult result) => success?.Invoke(statisticName, result));

    /// <summary>The same with those who stand around the player.</summary>
    public Steps GetLeaderboardAroundPlayer(string statisticName, int maxResults, Action<string, GetLeaderboardResult>? success) =>
        Ask(m_getLeaderboardAroundPlayer, new GetLeaderboardAroundPlayer(statisticName, maxResults),
            (GetLeaderboardResult result) => success?.Invoke(statisticName, result));

    public Steps UpdatePlayerStatistics(List<StatisticUpdate> statistics, Action? success) =>
        Ask(m_updatePlayerStatistics, new UpdatePlayerStatistics([.. statistics]), (EmptyResult _) => success?.Invoke());

    /// <summary>The callback gets the name as it stands now.</summary>
    public Steps UpdateUserTitleDisplayName(string newDisplayName, Action<UpdateUserTitleDisplayNameResult>? success) =>
        Ask(m_updateUserTitleDisplayName, new UpdateUserTitleDisplayName(newDisplayName), (UpdateUserTitleDisplayNameResult result) => success?.Invoke(result));

    /// <summary>What stands in it may change while it is sent.</summary>
    static JsonNode ToNode(Parameters values) => JsonNode.Parse(JsonUtil.Serialize(values))!;
}
