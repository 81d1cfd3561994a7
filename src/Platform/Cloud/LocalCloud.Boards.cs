using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>The functions of the backend, and its boards.</summary>
public sealed partial class LocalCloud
{
    private const int LongestPage = 100;

    private readonly Dictionary<string, Board> _boards = [];

    // Most sessions begin without a look at a board.
    private JsonNode Rivals => field ??= JsonNode.Parse(settings.Rivals)!;

    private Crowd Crowd => field ??= new Crowd(Rivals);

    private EventRace Race => field ??= new EventRace(Crowd, Rivals["events"]!);

    private JsonNode? Run(CloudAccount account, string function, JsonObject arguments)
    {
        switch (function)
        {
            case "getServerTime":
                return new JsonObject { ["serverTime"] = Now };
            case "PushEventScore":
                PushEventScore(account, arguments);
                return new JsonObject();
            case "PullEventLeaderboard":
                return new JsonObject { ["value"] = PullEventBoard((string)arguments["leaderboard_name"]!) };
            case "ForcePushUsersToLeaderboard" when settings.IsDevelopment:
                PushEventScore(FindMadeUp((string)arguments["userName"]!), arguments);
                return new JsonObject();
            case "getWebProducts" or "getUnusedWebProducts" or "provisionRewards": // Nothing is sold on web pages here.
                return new JsonObject { ["items"] = new JsonArray() };
            default:
                throw new CloudException(CloudErrorCode.InvalidParams, $"There is no function {function}.");
        }
    }

    // ---- Boards of statistics ----

    private void SetScore(CloudAccount account, string board, int value)
    {
        var before = account.Scores.GetValueOrDefault(board);
        if (before?.Value != value)
            account.Scores[board] = new CloudScore(value, Now, before?.Joined ?? Now);
    }

    private GetLeaderboardResult GetPage(string name, Func<Board, int> findFirst, int count)
    {
        var board = OpenBoard(name);
        var first = findFirst(board);
        var page = Enumerable.Range(0, board.Count).Skip(first).Take(Math.Min(count, LongestPage)).Select(place => Describe(board, place)).ToList();
        TellApart(page);
        return new() { Leaderboard = page };
    }

    /// <summary>Who stands below a namesake is the second.</summary>
    private static void TellApart(IEnumerable<PlayerLeaderboardEntry> page)
    {
        var names = new HashSet<string>();
        foreach (var entry in page)
        {
            while (entry.DisplayName is { Length: > 0 } name && !names.Add(name))
                entry.DisplayName = name + (name.EndsWith(" II", StringComparison.Ordinal) ? "I" : " II");
        }
    }

    private Board OpenBoard(string name)
    {
        if (!_boards.TryGetValue(name, out var board))
        {
            var scoring = Rivals["boards"]![name] is { } kind ? Scoring.Create((string)kind["score"]!, new Pace(Rivals["people"]!["pace"]!), kind) : null;
            _boards[name] = board = new Board(Crowd, scoring);
        }
        foreach (var account in _accounts.All)
        {
            if (account.Scores.TryGetValue(name, out var score))
                board.Set(account.Id, score.Value, score.At);
        }
        board.Advance(Now);
        return board;
    }

    /// <summary>The player stands in the middle, where the board is long enough; who isn't on it sees nobody.</summary>
    private static int FindFirstAround(Board board, CloudAccount account, int count) =>
        board.Find(account.Id) is >= 0 and var place ? Math.Clamp(place - count / 2, 0, Math.Max(0, board.Count - count)) : board.Count;

    private PlayerLeaderboardEntry Describe(Board board, int place)
    {
        var (person, account, value) = board[place];
        return new()
        {
            PlayFabId = account ?? Crowd.IdOf(person),
            DisplayName = account is null ? Crowd.Names[person] : _accounts.All.First(other => other.Id == account).DisplayName,
            Position = place,
            StatValue = value,
        };
    }

    // ---- Boards of events ----

    /// <summary>The best counts, unless the last one is asked for.</summary>
    private void PushEventScore(CloudAccount account, JsonObject arguments)
    {
        var (board, value) = ((string)arguments["leaderboard_name"]!, (int)arguments["value"]!);
        if ((string?)arguments["update_type"] != "Last" && account.Scores.GetValueOrDefault(board)?.Value >= value)
            return;
        SetScore(account, board, value);
        _accounts.Save();
    }

    /// <summary>An account that nobody can log in to.</summary>
    private CloudAccount FindMadeUp(string name)
    {
        var account = _accounts.All.FirstOrDefault(other => other.DisplayName == name && other.MarravistaId is null && other.CustomIds.Count == 0)
            ?? _accounts.Create();
        account.DisplayName = name;
        return account;
    }

    /// <summary>Ids with names, and scores, the best first: <c>["1F…|Gus","520000000", …]</c>.</summary>
    private string PullEventBoard(string board)
    {
        var players = _accounts.All.Where(account => account.Scores.ContainsKey(board)).OrderBy(account => account.Scores[board].Joined).ToArray();
        if (players.Length == 0)
            return "EMPTY";
        var room = (int?)JsonNode.Parse(ReadTitleData().GetValueOrDefault("LeaderboardSystem") ?? "{}")!["v2"]?["maxUsersPerleaderboard"] ?? 50;
        var rivals = Race.GetRivals(board, players[0].Scores[board], room - players.Length, Now);
        var all = players
            .Select(account => new PlayerLeaderboardEntry { PlayFabId = account.Id, DisplayName = account.DisplayName, StatValue = account.Scores[board].Value })
            .Concat(rivals).OrderByDescending(entry => entry.StatValue).ToArray();
        TellApart(all);
        var texts = all.SelectMany(entry => new JsonNode[] { $"{entry.PlayFabId}|{entry.DisplayName?.Replace('|', ' ')}", $"{entry.StatValue}" });
        return new JsonArray([.. texts]).ToJsonString();
    }
}
