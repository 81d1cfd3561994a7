using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>
/// Decides after a login which records go on: those that lie here, or those that the backend has. The newer ones do. Only where both were played since they were
/// the same is there anything to lose, and then the others are kept aside. What only seems newer, because a clock ran ahead, yields to what was played since, and
/// so does a new game to one that was won.
/// </summary>
sealed class RecordMerge
{
    readonly AccountNote m_note;

    /// <param name="here">Those that lie here.</param>
    /// <param name="there">Those of the backend.</param>
    /// <param name="note">What both were like when they were the same.</param>
    /// <param name="isNewGame">Nothing was won here yet.</param>
    public RecordMerge(IReadOnlyDictionary<string, string> here, IReadOnlyDictionary<string, string> there, AccountNote note, bool isNewGame)
    {
        m_note = note;
        var (hereSavedAt, thereSavedAt) = (GetSavedAt(here), GetSavedAt(there));
        savedAt = thereSavedAt;
        var (isNewsHere, isNewsThere) = (IsNews(here, hereSavedAt), IsNews(there, thereSavedAt));
        isFromBackend = there.ContainsKey(SessionManager.USER)
            && (!here.ContainsKey(SessionManager.USER) || thereSavedAt > hereSavedAt && (isNewsThere || !isNewsHere)
                || isNewGame && isNewsThere && UserModel.Deserialize(there[SessionManager.USER])?.HasWon() == true);
        records = new(isFromBackend ? there : here);
        if (hereSavedAt != thereSavedAt && isNewsHere && isNewsThere)
        {
            aside = isFromBackend ? here : there;
            // An event that was played on one side only is none to choose about.
            foreach (var (key, text) in aside)
                records.TryAdd(key, text);
        }
    }

    /// <summary>Those that go on.</summary>
    public Dictionary<string, string> records { get; }

    /// <summary>The others, if somebody has played with them.</summary>
    public IReadOnlyDictionary<string, string>? aside { get; }

    public bool isFromBackend { get; }

    /// <summary>When those of the backend were saved.</summary>
    public int savedAt { get; }

    /// <summary>
    /// An inbox with those gifts besides that the backend has in its own and that haven't come before. What lies in both may have been mended there since, and
    /// is renewed if asked.
    /// </summary>
    public static string? AddGifts(string? inbox, string? there, List<string> known, bool renews = false)
    {
        var items = GetGifts(inbox);
        bool IsNew(string key, JsonNode? gift) => items.TryGetPropertyValue(key, out var own)
            ? renews && !JsonNode.DeepEquals(InboxModel.Rewrite(own), InboxModel.Rewrite(gift))
            : !known.Contains(key);
        var news = GetGifts(there).Where(gift => IsNew(gift.Key, gift.Value)).ToArray();
        if (news.Length == 0)
            return inbox;
        foreach (var (key, gift) in news)
            items[key] = gift?.DeepClone();
        return new JsonObject { ["items"] = items.DeepClone() }.ToJsonString();
    }

    /// <summary>False for what may be an inbox that somebody is still to mend. Nobody should write over it.</summary>
    public static bool CanReadGifts(string? inbox)
    {
        try
        {
            return string.IsNullOrEmpty(inbox) || JsonNode.Parse(inbox).Member("items") is JsonObject;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>What is in an inbox, by key.</summary>
    public static JsonObject GetGifts(string? inbox)
    {
        try
        {
            return JsonNode.Parse(inbox ?? "{}").Member("items") as JsonObject ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    /// <summary>When a campaign was saved, by the game's clock; 0 if it doesn't tell. Nothing else is read of it, for it is long, and the start waits.</summary>
    static int GetSavedAt(IReadOnlyDictionary<string, string> records)
    {
        try
        {
            using var user = JsonDocument.Parse(records.GetValueOrDefault(SessionManager.USER) ?? "{}");
            return user.RootElement.TryGetProperty("timers", out var timers) && timers.TryGetProperty(TimerKey.SAVED_AT, out var time) ? time.GetInt32() : 0;
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException or FormatException)
        {
            return 0;
        }
    }

    /// <summary>It was saved after both sides had the same. What can't be read may have been, too.</summary>
    bool IsNews(IReadOnlyDictionary<string, string> side, int time) =>
        side.ContainsKey(SessionManager.USER) && (time == 0 || time != m_note.savedAt && time != m_note.sentAt);
}
