using System.Text.Json;
using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>The functions of the backend, and its boards.</summary>
public sealed partial class LocalCloud
{
    private const int LongestPage = 100;

    /// <summary>Places on the board of a run, unless the operator says otherwise, and as many as he can ask for.</summary>
    private const int UsualRoom = 50;
    private const int MostRoom = 1000;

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

    /// <param name="name">The board.</param>
    /// <param name="count">So many places of it.</param>
    /// <param name="first">From this place on.</param>
    /// <param name="centre">Around this account instead.</param>
    private GetLeaderboardResult GetPage(string name, int count, int first, CloudAccount? centre = null)
    {
        count = Math.Min(count, LongestPage);
        if (IsOfEvent(name))
        {
            var all = ListRace(name, "defaultSystem");
            if (centre is not null)
                first = FindFirstAround(Array.FindIndex(all, entry => entry.PlayFabId == centre.Id), all.Length, count);
            return new() { Leaderboard = [.. all.Skip(first).Take(count)] };
        }
        var board = OpenBoard(name);
        if (centre is not null)
            first = FindFirstAround(board.Find(centre.Id), board.Count, count);
        var page = Enumerable.Range(0, board.Count).Skip(first).Take(count).Select(place => Describe(board, place)).ToList();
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
    private static int FindFirstAround(int place, int places, int count) => place < 0 ? places : Math.Clamp(place - count / 2, 0, Math.Max(0, places - count));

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
        var all = ListRace(board, "v2");
        var texts = all.SelectMany(entry => new JsonNode[] { $"{entry.PlayFabId}|{entry.DisplayName?.Replace('|', ' ')}", $"{entry.StatValue}" });
        return all.Length == 0 ? "EMPTY" : new JsonArray([.. texts]).ToJsonString();
    }

    /// <summary>Each run of an event has a board of its own, which ends with the run's number.</summary>
    private static bool IsOfEvent(string board) => board.Length > 0 && char.IsAsciiDigit(board[^1]);

    /// <summary>All who take part in a run, the best first; nobody before the first account.</summary>
    /// <param name="board">That of the run.</param>
    /// <param name="system">The kind of board, for which the operator says how many it has room for.</param>
    private PlayerLeaderboardEntry[] ListRace(string board, string system)
    {
        var players = _accounts.All.Where(account => account.Scores.ContainsKey(board)).OrderBy(account => account.Scores[board].Joined).ToArray();
        if (players.Length == 0)
            return [];
        var rivals = Race.GetRivals(board, players[0].Scores[board], ReadRoom(system) - players.Length, Now);
        var all = players
            .Select(account => new PlayerLeaderboardEntry { PlayFabId = account.Id, DisplayName = account.DisplayName, StatValue = account.Scores[board].Value })
            .Concat(rivals).OrderByDescending(entry => entry.StatValue).ToArray();
        TellApart(all);
        foreach (var (place, entry) in all.Index())
            entry.Position = place;
        return all;
    }

    private int ReadRoom(string system)
    {
        try
        {
            var systems = JsonNode.Parse(ReadTitleData().GetValueOrDefault("LeaderboardSystem") ?? "{}");
            return Math.Min((int?)systems?[system]?["maxUsersPerleaderboard"] ?? UsualRoom, MostRoom);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException)
        {
            return UsualRoom; // He has written something else there.
        }
    }
}
