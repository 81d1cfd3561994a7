using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>What somebody has reached on a board.</summary>
/// <param name="Value">The score.</param>
/// <param name="At">Since when, in Unix seconds.</param>
/// <param name="Joined">When his first score came.</param>
internal sealed record CloudScore(int Value, int At, int Joined);

/// <summary>Somebody's account: what leads to it, how it is called, and its scores by board.</summary>
internal sealed class CloudAccount(string id)
{
    public string Id { get; } = id;

    public HashSet<string> CustomIds { get; init; } = [];

    public string? MarravistaId { get; set; }

    public string? MarravistaName { get; set; }

    public string? DisplayName { get; set; }

    public Dictionary<string, CloudScore> Scores { get; init; } = [];
}

/// <summary>All accounts of a backend. They are looked at anew for each question, for another running game may have changed them.</summary>
internal sealed class CloudAccounts(ICloudFiles files)
{
    private const string FileName = "accounts.json";

    private List<CloudAccount> _all = [];

    /// <summary>The text that they were made of.</summary>
    private string? _text;

    public IReadOnlyList<CloudAccount> All => _all;

    public void Load()
    {
        var text = files.Read(FileName);
        if (text is null)
            _all = [];
        else if (!ReferenceEquals(text, _text))
            _all = Parse(text);
        _text = text;
    }

    public void Save()
    {
        var accounts = new JsonObject(_all.Select(account => KeyValuePair.Create(account.Id, (JsonNode?)Write(account))));
        _text = accounts.ToJsonString();
        if (files.Write(FileName, _text))
            return;
        _text = null;
        throw new CloudException(CloudErrorCode.Unknown, "The accounts can't be kept.");
    }

    public CloudAccount Create()
    {
        var account = new CloudAccount(Guid.NewGuid().ToString("N")[..16].ToUpperInvariant());
        _all.Add(account);
        return account;
    }

    // By hand, for a serializer takes its time to get going, and the game's start waits for the login.

    public static List<CloudAccount> Parse(string text) => [.. JsonNode.Parse(text)!.AsObject().Select(entry => Read(entry.Key, entry.Value!))];

    private static CloudAccount Read(string id, JsonNode account) => new(id)
    {
        CustomIds = [.. account["customIds"]!.AsArray().Select(customId => (string)customId!)],
        MarravistaId = (string?)account["marravistaId"],
        MarravistaName = (string?)account["marravistaName"],
        DisplayName = (string?)account["displayName"],
        Scores = account["scores"]!.AsObject().ToDictionary(
            score => score.Key, score => new CloudScore((int)score.Value!["value"]!, (int)score.Value["at"]!, (int)score.Value["joined"]!)),
    };

    private static JsonObject Write(CloudAccount account) => new()
    {
        ["customIds"] = new JsonArray([.. account.CustomIds.Select(customId => JsonValue.Create(customId))]),
        ["marravistaId"] = account.MarravistaId,
        ["marravistaName"] = account.MarravistaName,
        ["displayName"] = account.DisplayName,
        ["scores"] = new JsonObject(account.Scores.Select(score => KeyValuePair.Create(
            score.Key, (JsonNode?)new JsonObject { ["value"] = score.Value.Value, ["at"] = score.Value.At, ["joined"] = score.Value.Joined }))),
    };
}
