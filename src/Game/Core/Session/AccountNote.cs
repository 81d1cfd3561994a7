using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>What this device knows of the player's records: whose they are, and whether his account has them. It is saved with them, and never sent.</summary>
sealed class AccountNote
{
    /// <summary>The account's id; "" for progress that was made before there were accounts.</summary>
    public string id = "";

    /// <summary>Whose account it is, by the publisher's number; 0 for a guest's.</summary>
    public long member;

    /// <summary>Somebody has played since the last upload. What the campaign earns by itself doesn't count: it is paid on every device.</summary>
    public bool isTouched;

    /// <summary>The session that has written this, by the name that its uploads have.</summary>
    public string session = "";

    /// <summary>Keys of all gifts that ever came into the inbox. Those that are no longer in it were claimed.</summary>
    public List<string> gifts = [];

    /// <summary>Files with other campaigns of the player, until he has chosen between each and the one that is played.</summary>
    public HashSet<string> others = [];

    /// <summary>Keys of records that were removed here and are still to be removed at the backend.</summary>
    public HashSet<string> removed = [];

    // Read and written by hand: a serializer would make the start take longer.

    public static AccountNote Read(IReadOnlyDictionary<string, string> records, UserModel user)
    {
        var note = JsonNode.Parse(records.GetValueOrDefault(SessionManager.ACCOUNT) ?? "{}");
        var isTouched = note.Member("touched").Bool();
        if (user.uploads == null)
        {
            // Older versions noted when the profile was saved that the backend has, and the one that was last sent.
            var (known, sent, own) = (note.Member("savedAt").Int(), note.Member("sentAt").Int(), user.timers?.GetValueOrDefault(TimerKey.SAVED_AT) ?? 0);
            user.uploads = new[] { known, sent }.Where(time => time > 0).Append(own).Distinct().ToDictionary(time => TimerKey.SAVED_AT + time, _ => 1);
            isTouched = own != known;
        }
        return new()
        {
            id = note.Member("id").Text() ?? "",
            member = note.Member("member").Long(),
            isTouched = isTouched,
            session = note.Member("session").Text() ?? "",
            others = [.. GetTexts(note.Member("other"))],
            gifts = [.. GetTexts(note.Member("gifts"))],
            removed = [.. GetTexts(note.Member("removed"))],
        };
    }

    public string Write() => new JsonObject
    {
        ["id"] = id,
        ["member"] = member,
        ["touched"] = isTouched,
        ["session"] = session,
        ["other"] = ToArray(others),
        ["gifts"] = ToArray(gifts),
        ["removed"] = ToArray(removed),
    }.ToJsonString();

    /// <summary>What is a list now may have been one text, or "" for none.</summary>
    static IEnumerable<string> GetTexts(JsonNode? list) => (list as IEnumerable<JsonNode?> ?? [list]).Select(key => key.Text() ?? "").Where(text => text != "");

    static JsonArray ToArray(IEnumerable<string> texts) => new([.. texts.Select(text => JsonValue.Create(text))]);
}
