using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>Which account the player's records belong to, and what its backend has of them. It is saved with the records on this device, and never sent.</summary>
sealed class AccountNote
{
    /// <summary>The account's id; "" for progress that was made before there were accounts.</summary>
    public string id = "";

    /// <summary>Whose account it is, by the publisher's number; 0 for a guest's.</summary>
    public long member;

    /// <summary>Version of the backend's records when this device last read or wrote them.</summary>
    public uint version;

    /// <summary>When the profile that the backend has was saved, by the game's clock.</summary>
    public int savedAt;

    /// <summary>The same for the profile that was last sent. It may have arrived, even if no answer came.</summary>
    public int sentAt;

    /// <summary>Keys of all gifts that ever came into the inbox. Those that are no longer in it were claimed.</summary>
    public List<string> gifts = [];

    /// <summary>Files with other campaigns of the player, until he has chosen between each and the one that is played.</summary>
    public HashSet<string> others = [];

    /// <summary>Keys of records that were removed here and are still to be removed at the backend.</summary>
    public HashSet<string> removed = [];

    public static AccountNote Of(IReadOnlyDictionary<string, string>? records) => Parse(records?.GetValueOrDefault(SessionManager.ACCOUNT));

    // Read and written by hand: a serializer would make the start take longer.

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
            others = [.. GetTexts(note.Member("other"))],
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
        ["other"] = ToArray(others),
        ["gifts"] = ToArray(gifts),
        ["removed"] = ToArray(removed),
    }.ToJsonString();

    /// <summary>What is a list now may have been one text, or "" for none.</summary>
    static IEnumerable<string> GetTexts(JsonNode? list) => (list as IEnumerable<JsonNode?> ?? [list]).Select(key => key.Text() ?? "").Where(text => text != "");

    static JsonArray ToArray(IEnumerable<string> texts) => new([.. texts.Select(text => JsonValue.Create(text))]);
}
