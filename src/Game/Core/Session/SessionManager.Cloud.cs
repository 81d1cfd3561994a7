namespace Quillfen;

/// <summary>
/// The backend's copy of the player's records. Whatever is saved lies here first. The backend gets it a while after, and at once when the player leaves or
/// somebody waited for the save. After a login the newer copy goes on.
/// </summary>
public sealed partial class SessionManager
{
    /// <summary>What the backend has, by key.</summary>
    Dictionary<string, string> m_uploaded = [];

    /// <summary>Something was saved that the backend doesn't have.</summary>
    bool m_hasNews;

    /// <summary>It shouldn't wait.</summary>
    bool m_isUrgent;
    bool m_isUploading;
    bool m_isQuitting;
    float m_lastUploadTime;

    /// <summary>Whose records they are.</summary>
    AccountNote account
    {
        get => m_records.TryGetValue(ACCOUNT, out var text) && JsonUtil.Deserialize<AccountNote>(text) is { } note ? note : new();
        set => m_records[ACCOUNT] = JsonUtil.Serialize(value);
    }

    void ChangeAccount(Action<AccountNote> change)
    {
        var note = account;
        change(note);
        account = note;
    }

    // ---- After a login ----

    /// <summary>Puts the newer records in their place, and gives the campaign's profile; null if there is none.</summary>
    /// <param name="here">The one that is played, or was read from the disk.</param>
    UserModel? ChooseProgress(UserModel? here)
    {
        if (account.id is not "" and var last && last != backend.userDataOwner)
            here = ChangePlayer(last);
        var merge = new RecordMerge(m_records, ReadUserData(), account);
        if (merge.aside != null)
            KeepAside(merge.aside);
        var gifts = account.gifts;
        TakeRecords(merge.records);
        account = new() { id = backend.playFabId, savedAt = merge.savedAt, gifts = gifts };
        TakeGifts(backend.userData?.GetValueOrDefault(INBOX)?.Value);
        m_hasNews = true;
        m_isUrgent = !m_uploaded.ContainsKey(USER);
        if (!merge.isFromBackend)
            return here;
        loadContext = LoadContext.PlayFab;
        m_loadTrouble = merge.aside != null ? "SaveDiverged" : null;
        if (UserModel.Deserialize(m_records[USER]) is { } user)
            return user;
        KeepAside(merge.records);
        m_loadTrouble = "SaveSalvaged";
        return UserModel.Salvage(m_records[USER]);
    }

    /// <summary>Somebody else has logged in. What the last one has played waits in a file of its own, as does what this one played here before.</summary>
    UserModel? ChangePlayer(string last)
    {
        string FileOf(string player) => DataFolder.File($"user-{player}.json");
        new SafeFile(FileOf(last)).Write(RecordDocument.Write(m_records));
        m_read = m_salvaged = null;
        new SafeFile(FileOf(backend.userDataOwner), IsSave).Read();
        var (records, user) = m_read ?? ([], null!);
        m_read = m_salvaged = null;
        TakeRecords(records);
        return user;
    }

    /// <summary>What the login has brought. Once each field of a profile was a record of its own; they become one, and go with the next writing.</summary>
    Dictionary<string, string> ReadUserData()
    {
        var data = (backend.userData ?? []).Where(record => !string.IsNullOrEmpty(record.Value.Value)).ToDictionary(record => record.Key, record => record.Value.Value!);
        // Those of a guest are still to be written into the account that takes them over.
        m_uploaded = backend.userDataOwner == backend.playFabId ? new(data) : [];
        var fields = GetLegacyKeys(data.Keys);
        if (!data.ContainsKey(USER) && UserModel.UnPack(fields.ToDictionary(field => field, field => data[field])) is { } user)
            data[USER] = UserModel.Serialize(user);
        foreach (var key in data.Keys.Where(key => fields.Contains(key) || key != USER && !RecordDocument.IsRecord(data[key])).ToArray())
            data.Remove(key);
        return data;
    }

    static string[] GetLegacyKeys(IEnumerable<string> keys) => [.. typeof(UserModel).GetFields().Select(field => field.Name).Intersect(keys)];

    static void KeepAside(IReadOnlyDictionary<string, string> records) =>
        new SafeFile(DataFolder.File($"user.other-{GameTime.UtcNow:yyyyMMdd-HHmmss}.json")).WriteSoon(RecordDocument.Write(records));

    // ---- After a save ----

    void UploadWhenDue()
    {
        if (initialized && m_hasNews && !m_isUploading && backend.IsClientLoggedIn() && (m_isUrgent || now > m_lastUploadTime + config!.cloudSavePeriod))
            StartStep(Upload());
    }

    /// <summary>The program ends, and the backend may still hear of it. If it doesn't, the next login tells.</summary>
    Steps UploadLast()
    {
        m_isQuitting = true;
        try
        {
            while (m_isUploading)
                yield return Wait.Frame;
            yield return StartStep(Upload());
        }
        finally
        {
            m_isQuitting = false;
        }
    }

    Steps Upload()
    {
        m_isUploading = true;
        m_hasNews = m_isUrgent = false;
        m_lastUploadTime = now;
        try
        {
            var (news, gone) = FindChanges();
            if (news.Count + gone.Count == 0)
                yield break;
            if (news.ContainsKey(INBOX))
            {
                // An operator may have sent something since it was read.
                yield return backend.StartStep(backend.GetUserData());
                TakeGifts(backend.userData?.GetValueOrDefault(INBOX)?.Value);
                news[INBOX] = m_records[INBOX];
            }
            var sentAt = savedAt;
            ChangeAccount(note => note.sentAt = sentAt);
            yield return backend.StartStep(backend.UpdateUserData(news, gone.Count > 0 ? gone : null, forceUpdate: m_isQuitting));
            if (backend.updateUserDataError is { } error)
            {
                m_hasNews = true;
                if (!m_isQuitting)
                    yield return StartStep(HandlePlayFabError(error));
                yield break;
            }
            ChangeAccount(note => note.savedAt = sentAt);
            file.WriteSoon(RecordDocument.Write(m_records)); // The next start has to know.
            foreach (var (key, text) in news)
                m_uploaded[key] = text;
            gone.ForEach(key => m_uploaded.Remove(key));
            TellOfRemoved(gone);
            m_hasNews |= news.Count + gone.Count == PlayFabManager.UPDATE_USER_DATA_KEY_LIMIT; // There may be more.
        }
        finally
        {
            m_isUploading = false;
        }
    }

    /// <summary>Records to write and keys to remove, as many as one writing may name.</summary>
    (Dictionary<string, string> news, List<string> gone) FindChanges()
    {
        var news = m_records.Where(record => record.Key != ACCOUNT && record.Value != m_uploaded.GetValueOrDefault(record.Key))
            .Take(PlayFabManager.UPDATE_USER_DATA_KEY_LIMIT).ToDictionary();
        return (news, m_uploaded.Keys.Where(key => !m_records.ContainsKey(key)).Take(PlayFabManager.UPDATE_USER_DATA_KEY_LIMIT - news.Count).ToList());
    }

    void TakeGifts(string? inbox)
    {
        if (RecordMerge.AddGifts(m_records.GetValueOrDefault(INBOX), inbox, account.gifts) is { } merged)
            m_records[INBOX] = merged;
        ChangeAccount(note => note.gifts =
            [.. RecordMerge.GetGifts(inbox).Concat(RecordMerge.GetGifts(m_records.GetValueOrDefault(INBOX))).Select(gift => gift.Key).Distinct()]);
    }

    static void TellOfRemoved(List<string> keys)
    {
        var fields = GetLegacyKeys(keys);
        if (fields.Length > 0)
            backend.WritePlayerEvent("player_migrated_to_single_key", new() { ["KeysRemoved"] = fields }, default);
        if (keys.Count > fields.Length)
            backend.WritePlayerEvent("player_removed_keys", new() { ["KeysRemoved"] = keys.Except(fields).ToArray() }, default);
    }
}
