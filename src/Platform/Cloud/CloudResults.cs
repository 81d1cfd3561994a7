using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Bandwagon.Platform;

// What the backend answers. The properties are named like the fields that come back.

public sealed class EmptyResult;

public sealed class LoginResult
{
    public string PlayFabId { get; init; } = "";

    /// <summary>Proves to the backend who asks. It belongs in no log.</summary>
    public string SessionTicket { get; init; } = "";

    public bool NewlyCreated { get; init; }

    public LoginInfo InfoResultPayload { get; init; } = new();

    /// <summary>False for an answer that doesn't say who has logged in. The player's records may be missing: they can be read.</summary>
    [JsonIgnore]
    public bool IsComplete => PlayFabId is { Length: > 0 } && SessionTicket is { Length: > 0 } && InfoResultPayload is not null;
}

public sealed class LoginInfo
{
    public AccountInfo? AccountInfo { get; init; }

    public Dictionary<string, string>? TitleData { get; init; }

    public Dictionary<string, UserDataRecord>? UserData { get; init; }

    public Dictionary<string, UserDataRecord>? UserReadOnlyData { get; init; }

    public uint UserDataVersion { get; init; }
}

public sealed class AccountInfo
{
    public TitleInfo? TitleInfo { get; init; }

    /// <summary>Null if no account of the publisher is linked.</summary>
    public MarravistaInfo? MarravistaInfo { get; init; }
}

public sealed class TitleInfo
{
    /// <summary>The name by which others see the player.</summary>
    public string? DisplayName { get; set; }
}

public sealed class MarravistaInfo
{
    public string? MarravistaName { get; init; }
}

public sealed class UserDataRecord
{
    public string? Value { get; init; }
}

public sealed class GetUserDataResult
{
    public Dictionary<string, UserDataRecord> Data { get; init; } = [];

    public uint DataVersion { get; init; }
}

public sealed class UpdateUserDataResult
{
    /// <summary>Rises with every write.</summary>
    public uint DataVersion { get; init; }
}

public sealed class GetTitleDataResult
{
    public Dictionary<string, string> Data { get; init; } = [];
}

public sealed class ExecuteCloudScriptResult
{
    public JsonNode? FunctionResult { get; init; }
}

public sealed class StatisticUpdate
{
    public string StatisticName { get; set; } = "";

    public int Value { get; set; }
}

public sealed class GetLeaderboardResult
{
    public List<PlayerLeaderboardEntry> Leaderboard { get; set; } = [];
}

public sealed class PlayerLeaderboardEntry
{
    public string PlayFabId { get; set; } = "";

    public string? DisplayName { get; set; }

    /// <summary>Counted from 0.</summary>
    public int Position { get; set; }

    public int StatValue { get; set; }
}

public sealed class UpdateUserTitleDisplayNameResult
{
    public string DisplayName { get; init; } = "";
}
