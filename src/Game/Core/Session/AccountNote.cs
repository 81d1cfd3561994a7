using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>Whose progress the records are, and what the backend has of it. It is saved with them, but only here.</summary>
sealed class AccountNote
{
    /// <summary>The account's id; "" for progress that was made before there were accounts.</summary>
    public string id = "";

    /// <summary>Whose account it is, by the publisher's number; 0 for a guest's.</summary>
    public long member;

    /// <summary>That of the backend's records when this device read or wrote them last.</summary>
    public uint version;

    /// <summary>When that was saved which the backend has, by the game's clock.</summary>
    public int savedAt;

    /// <summary>The same for what was on its way there and may have arrived.</summary>
    public int sentAt;

    /// <summary>Keys of the gifts that have come. One that is no longer in the inbox was claimed.</summary>
    public List<string> gifts = [];

    /// <summary>The file of another campaign of the player, put aside, until he has chosen between the two; "" for none.</summary>
    public string other = "";

    /// <summary>Records that were thrown away here. The backend still has to hear of it; whatever else it has stays there.</summary>
    public HashSet<string> removed = [];

    public static AccountNote Of(IReadOnlyDictionary<string, string>? records) => Parse(records?.GetValueOrDefault(SessionManager.ACCOUNT));

    // By hand, for the start waits.

    public static AccountNote Parse(string? text)
    {
        var note = JsonNode.Parse(text ?? "{}");
        return new()
        {
            id = note.Member("id").Text() ?? "",
            member = note.Member("member").Long(),
            version = (uint)note.Member("version").Long(),
            savedAt = note.Member("savedAt").Int(),
            sentAt = note.Member("sentAt").Int(),
            other = note.Member("other").Text() ?? "",
            gifts = [.. GetTexts(note.Member("gifts"))],
            removed = [.. GetTexts(note.Member("removed"))],
        };
    }

    public string Write() => new JsonObject
    {
        ["id"] = id,
        ["member"] = member,
        ["version"] = version,
        ["savedAt"] = savedAt,
        ["sentAt"] = sentAt,
        ["other"] = other,
        ["gifts"] = ToArray(gifts),
        ["removed"] = ToArray(removed),
    }.ToJsonString();

    static IEnumerable<string> GetTexts(JsonNode? list) => (list as JsonArray ?? []).Select(key => key.Text() ?? "");

    static JsonArray ToArray(IEnumerable<string> texts) => new([.. texts.Select(text => JsonValue.Create(text))]);
}
