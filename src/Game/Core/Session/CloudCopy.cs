namespace Quillfen;

/// <summary>
/// Keeps the backend's copy of the player's records up to date. Every save goes into the file first; the backend gets it some minutes later, or at once when
/// the player leaves or a save is urgent.
/// </summary>
sealed class CloudCopy(SessionManager session)
{
    /// <summary>The backend's records, by key.</summary>
    Dictionary<string, string> m_there = [];

    /// <summary>The campaign as it was sent last. It may have arrived without an answer.</summary>
    string? m_sent;

    /// <summary>Something was saved that the backend doesn't have.</summary>
    bool m_hasNews;
    bool m_isUploading;

    /// <summary>Times are seconds since the program started; negative for an earlier run.</summary>
    float m_lastUploadTime;
    float m_copiedAt;

    /// <summary>Those who wait for the backend to have what was saved.</summary>
    Action? m_onCopied;

    static PlayFabManager backend => PlayFabManager.instance;

    static float now => (float)GameTime.RealNow;

    /// <summary>What was saved shouldn't wait.</summary>
    public bool isUrgent { get; set; }

    /// <summary>The program ends as soon as the backend has answered.</summary>
    public bool isQuitting { get; private set; }

    /// <summary>Seconds.</summary>
    public float age => Math.Max(0, now - m_copiedAt);

    public static Dictionary<string, string> GetTexts(Dictionary<string, UserDataRecord>? data) =>
        (data ?? []).Where(record => !string.IsNullOrEmpty(record.Value.Value)).ToDictionary(record => record.Key, record => record.Value.Value!);

    /// <summary>Keys from a time when each field of a profile was a record of its own.</summary>
    public static string[] GetLegacyKeys(IEnumerable<string> keys) => [.. typeof(UserModel).GetFields().Select(field => field.Name).Intersect(keys)];

    /// <summary>To be called after each login, when the player's records are chosen.</summary>
    /// <param name="there">The account's records.</param>
    public void Begin(Dictionary<string, string> there)
    {
        // If they were read from a guest's account that is being linked, the new account has none of them yet.
        m_there = backend.userDataOwner == backend.playFabId ? there : [];
        (m_hasNews, isUrgent) = (true, !m_there.ContainsKey(SessionManager.USER));
        m_copiedAt = now - Math.Max(0, TimeManager.instance.serverTime - session.account.savedAt);
        TakeGifts();
    }

    public void Forget() => m_lastUploadTime = 0;

    /// <summary>The file has something new.</summary>
    public void OnSaved() => m_hasNews = true;

    /// <summary>Calls back when the backend has what is saved now.</summary>
    public void WaitFor(Action onCopied)
    {
        m_onCopied += onCopied;
        m_hasNews = isUrgent = true;
    }

    public void UploadWhenDue()
    {
        if (session.initialized && m_hasNews && !m_isUploading && backend.IsClientLoggedIn() && now >= RunMemory.current.refusedUntil
            && (isUrgent || now > m_lastUploadTime + session.config!.cloudSavePeriod))
            session.StartStep(Upload());
    }

    /// <summary>A last upload while the program ends. If it fails, the next login makes up for it.</summary>
    public Steps UploadLast()
    {
        isQuitting = true;
        try
        {
            while (m_isUploading)
                yield return Wait.Frame;
            yield return session.StartStep(Upload());
        }
        finally
        {
            isQuitting = false;
        }
    }

    Steps Upload()
    {
        m_isUploading = true;
        m_hasNews = isUrgent = false;
        m_lastUploadTime = now;
        var waiting = m_onCopied;
        m_onCopied = null;
        try
        {
            // Since the last time somebody may have played on another device, or an operator may have sent something.
            yield return session.StartStep(backend.GetUserData(isQuitting));
            var error = backend.getUserDataError;
            if (error == null && !TryTakeNews())
            {
                m_hasNews = true;
                m_onCopied += waiting;
                yield break;
            }
            var (news, gone) = FindChanges();
            if (error == null && news.Count + gone.Count > 0)
            {
                session.account.sentAt = session.savedAt;
                m_sent = news.GetValueOrDefault(SessionManager.USER) ?? m_sent;
                yield return session.StartStep(backend.UpdateUserData(news, gone.Count > 0 ? gone : null, forceUpdate: isQuitting));
                error = backend.updateUserDataError;
                if (error == null)
                    Note(news, gone);
            }
            if (error != null)
            {
                m_hasNews = true;
                m_onCopied += waiting;
                if (!isQuitting)
                    yield return session.StartStep(session.HandlePlayFabError(error));
                yield break;
            }
            m_copiedAt = m_lastUploadTime;
            waiting?.Invoke();
        }
        finally
        {
            m_isUploading = false;
        }
    }

    /// <summary>
    /// Takes in what the backend has now. False if another device has saved a campaign there, which mustn't be overwritten: then the game logs in again, which
    /// keeps both and asks the player. While he still has to answer, that isn't done again.
    /// </summary>
    bool TryTakeNews()
    {
        var there = GetTexts(backend.userData);
        if (there.GetValueOrDefault(SessionManager.USER) is { } campaign && campaign != m_there.GetValueOrDefault(SessionManager.USER) && campaign != m_sent)
        {
            if (!isQuitting && session.account.others.Count == 0)
            {
                session.SaveLoadedUser();
                session.RestartSession();
            }
            return false;
        }
        m_there = there;
        TakeGifts();
        return true;
    }

    void Note(Dictionary<string, string> news, List<string> gone)
    {
        RunMemory.current.refusedTickets = 0;
        var note = session.account;
        (note.version, note.savedAt) = (backend.dataVersion, note.sentAt);
        foreach (var (key, text) in news)
            m_there[key] = text;
        gone.ForEach(key => m_there.Remove(key));
        note.removed.IntersectWith(m_there.Keys.Except(session.records.Keys));
        session.SaveNote(); // The next start has to know.
        TellOfRemoved(gone);
        m_hasNews |= news.Count + gone.Count == PlayFabManager.UPDATE_USER_DATA_KEY_LIMIT; // There may be more.
    }

    /// <summary>
    /// Records to write and keys to remove, as many as one request may have. Only records that were removed here, and old fields that the profile now holds, are
    /// removed there. Unknown keys stay: another version of the game may need them.
    /// </summary>
    (Dictionary<string, string> news, List<string> gone) FindChanges()
    {
        var records = session.records;
        var news = records.Where(record => record.Key != SessionManager.ACCOUNT && record.Value != m_there.GetValueOrDefault(record.Key))
            .Where(record => record.Key != SessionManager.INBOX || RecordMerge.CanReadGifts(GetInbox()))
            .Take(PlayFabManager.UPDATE_USER_DATA_KEY_LIMIT).ToDictionary();
        var gone = GetLegacyKeys(m_there.Keys).Concat(session.account.removed.Where(m_there.ContainsKey)).Where(key => !records.ContainsKey(key));
        return (news, gone.Take(PlayFabManager.UPDATE_USER_DATA_KEY_LIMIT - news.Count).ToList());
    }

    static string? GetInbox() => backend.userData?.GetValueOrDefault(SessionManager.INBOX)?.Value;

    /// <summary>Puts into the inbox what an operator has sent.</summary>
    void TakeGifts()
    {
        var (there, known) = (GetInbox(), session.account.gifts);
        if (RecordMerge.AddGifts(session.GetRecord(SessionManager.INBOX), there, known, renews: true) is { } inbox)
            session.records[SessionManager.INBOX] = inbox;
        var gifts = RecordMerge.GetGifts(there).Concat(RecordMerge.GetGifts(session.GetRecord(SessionManager.INBOX)));
        session.account.gifts = [.. known.Concat(gifts.Select(gift => gift.Key)).Distinct()];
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
