using System.Text.Json;
using System.Text.Json.Nodes;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>
/// Chooses between the records on this device ("here") and those of the backend ("there"). Those that were saved later win, with two exceptions: if only one side
/// has played since both were the same, its records win even if clocks that differ gave the others a later time; and a new game here gives way to a campaign in
/// which an election was won. If both sides have played, the losing records are in <see cref="aside"/>, to be kept.
/// </summary>
sealed class RecordMerge
{
    readonly AccountNote m_note;

    /// <param name="here">The records on this device.</param>
    /// <param name="there">The records of the backend.</param>
    /// <param name="note">When both were last the same.</param>
    /// <param name="isNewGame">No election was won here yet.</param>
    /// <param name="isWrittenSince">The backend's records were written since both were the same. If not, others than then are an older copy.</param>
    public RecordMerge(IReadOnlyDictionary<string, string> here, IReadOnlyDictionary<string, string> there, AccountNote note, bool isNewGame, bool isWrittenSince)
    {
        m_note = note;
        var (hereSavedAt, thereSavedAt) = (GetSavedAt(here), GetSavedAt(there));
        savedAt = thereSavedAt;
        var (isNewsHere, isNewsThere) = (IsNews(here, hereSavedAt), IsNews(there, thereSavedAt));
        isFromBackend = there.ContainsKey(SessionManager.USER)
            && (!here.ContainsKey(SessionManager.USER) || thereSavedAt > hereSavedAt && (isNewsThere || !isNewsHere)
                || isNewsThere && !isNewsHere && isWrittenSince
                || isNewGame && isNewsThere && UserModel.Deserialize(there[SessionManager.USER])?.HasWon() == true);
        records = new(isFromBackend ? there : here);
        if (hereSavedAt != thereSavedAt && isNewsHere && isNewsThere)
        {
            aside = isFromBackend ? here : there;
            // Event runs that only one side has are kept in any case.
            foreach (var (key, text) in aside)
                records.TryAdd(key, text);
        }
    }

    /// <summary>The chosen records.</summary>
    public Dictionary<string, string> records { get; }

    /// <summary>The other records, if they were played since both were the same; else null.</summary>
    public IReadOnlyDictionary<string, string>? aside { get; }

    public bool isFromBackend { get; }

    /// <summary>When the backend's records were saved.</summary>
    public int savedAt { get; }

    /// <summary>
    /// The inbox with all gifts of the backend's one added that never came before. With <paramref name="renews"/>, gifts that are in both are taken from the
    /// backend, where an operator may have corrected them.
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

    /// <summary>False for a damaged inbox. It mustn't be written over, as an operator may still repair it.</summary>
    public static bool CanReadGifts(string? inbox)
    {
        try
        {
            return string.IsNullOrEmpty(inbox) || OutsideJson.Parse(inbox).Member("items") is JsonObject;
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
            return OutsideJson.Parse(inbox ?? "{}").Member("items") as JsonObject ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    /// <summary>When a campaign was saved, by the game's clock; 0 if unknown. Reads only that, as reading the whole profile would delay the start.</summary>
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

    /// <summary>It was saved after both sides were the same, or its time is unknown.</summary>
    bool IsNews(IReadOnlyDictionary<string, string> side, int time) =>
        side.ContainsKey(SessionManager.USER) && (time == 0 || time != m_note.savedAt && time != m_note.sentAt);
}
