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

    /// <summary>Whose records they are. It lies with them.</summary>
    AccountNote m_account = new();

    // ---- After a login ----

    /// <summary>Puts the newer records in their place, and gives the campaign's profile; null if there is none.</summary>
    /// <param name="here">The one that is played, or was read from the disk.</param>
    UserModel? ChooseProgress(UserModel? here)
    {
        m_account = AccountNote.Parse(m_records.GetValueOrDefault(ACCOUNT));
        if (backend.newlyCreated && m_account.member == publisher.userId)
            m_account = new() { gifts = m_account.gifts }; // There is no account any more for what he has played, so the new one takes it.
        var there = GetTexts(backend.userData);
        if (m_account.id != "" && m_account.id != backend.userDataOwner)
        {
            // A guest who has signed in where he has a campaign already.
            var left = m_guestToMigrate != null && here?.HasWon() == true && there.ContainsKey(USER) ? FileOf(m_account.id) : "";
            here = ChangePlayer();
            m_account.other = left;
        }
        m_account.member = publisher.userId;
        // Those of a guest are still to be written into the account that takes them over.
        m_uploaded = backend.userDataOwner == backend.playFabId ? there : [];
        (m_hasNews, m_isUrgent) = (true, !m_uploaded.ContainsKey(USER));
        if (here != null && m_account.id == backend.playFabId && m_account.version == backend.dataVersion)
            return here; // Nobody has played elsewhere.

        var merge = new RecordMerge(m_records, Revise(there), m_account);
        if (merge.aside != null)
            m_account.other = KeepAside(merge.aside);
        TakeRecords(merge.records);
        (m_account.id, m_account.version, m_account.savedAt) = (backend.playFabId, backend.dataVersion, merge.savedAt);
        TakeGifts();
        if (!merge.isFromBackend)
            return here;
        loadContext = LoadContext.PlayFab;
        if (merge.aside == null)
            m_loadTrouble = null; // Whatever was wrong here, the backend has it all.
        if (UserModel.Deserialize(m_records[USER]) is { } user)
            return user;
        KeepAside(merge.records);
        m_loadTrouble = "SaveSalvaged";
        return UserModel.Salvage(m_records[USER]);
    }

    /// <summary>Somebody else has logged in. What the last one has played waits in a file of its own, as does what this one played here before.</summary>
    UserModel? ChangePlayer()
    {
        new SafeFile(DataFolder.File(FileOf(m_account.id))).Write(RecordDocument.Write(m_records));
        var (records, user) = ReadOther(FileOf(backend.userDataOwner)) ?? ([], null!);
        TakeRecords(records);
        m_account = AccountNote.Parse(records.GetValueOrDefault(ACCOUNT));
        return user;
    }

    /// <summary>Once each field of a profile was a record of its own. They become one, and go with the next writing.</summary>
    static Dictionary<string, string> Revise(Dictionary<string, string> userData)
    {
        var fields = GetLegacyKeys(userData.Keys);
        var records = userData.Where(record => record.Key == USER || !fields.Contains(record.Key) && RecordDocument.IsRecord(record.Value)).ToDictionary();
        if (!records.ContainsKey(USER) && UserModel.UnPack(fields.ToDictionary(field => field, field => userData[field])) is { } user)
            records[USER] = UserModel.Serialize(user);
        return records;
    }

    static Dictionary<string, string> GetTexts(Dictionary<string, UserDataRecord>? data) =>
        (data ?? []).Where(record => !string.IsNullOrEmpty(record.Value.Value)).ToDictionary(record => record.Key, record => record.Value.Value!);

    static string[] GetLegacyKeys(IEnumerable<string> keys) => [.. typeof(UserModel).GetFields().Select(field => field.Name).Intersect(keys)];

    static string FileOf(string player) => $"user-{string.Concat(player.Where(char.IsAsciiLetterOrDigit))}.json";

    /// <summary>Gives the name of its file.</summary>
    static string KeepAside(IReadOnlyDictionary<string, string> records)
    {
        var name = $"user.other-{GameTime.UtcNow:yyyyMMdd-HHmmss}.json";
        new SafeFile(DataFolder.File(name)).WriteSoon(RecordDocument.Write(records));
        return name;
    }

    (Dictionary<string, string> records, UserModel user)? ReadOther(string name)
    {
        m_read = m_salvaged = null;
        new SafeFile(DataFolder.File(name), IsSave).Read();
        var other = m_read;
        m_read = m_salvaged = null;
        return other;
    }

    // ---- Two campaigns of one player ----

    /// <summary>The newer one, or that of the account, goes on. Only the player knows whether it is the one that he likes better.</summary>
    Steps AskForCampaign()
    {
        yield return Wait.Until(GameManager.IsReady);
        if (ReadOther(m_account.other) is not var (records, user))
        {
            m_account.other = "";
            yield break;
        }
        var (texts, candidates) = (LocalizationManager.instance, CandidateManager.instance);
        DialogHelper.DisplayConfirm(new()
        {
            titleText = texts.GetPrefixedText("OtherCampaign", LocalizationPrefix.CONFIRM_TITLE),
            messageText = texts.GetPrefixedText("OtherCampaign", LocalizationPrefix.CONFIRM_MESSAGE, new()
            {
                ["here"] = candidates.GetSeatNameLocalized(UserManager.instance.GetDefaultGameModeUser()?.selectedCandidate?.level ?? 0),
                ["there"] = candidates.GetSeatNameLocalized(user.selectedCandidate?.level ?? 0),
                ["time"] = TimeUtil.GetLocalizedDateTime(user.timers?.GetValueOrDefault(TimerKey.SAVED_AT) ?? 0),
            }),
            acceptButtonText = texts.GetText("other_campaign_stay"),
            acceptButtonCallback = () => m_account.other = "",
            cancelButtonText = texts.GetText("other_campaign_change"),
            cancelButtonCallback = () => StartStep(ChangeCampaign(records, user)),
            forceClose = true,
        });
    }

    /// <summary>The two change places.</summary>
    Steps ChangeCampaign(Dictionary<string, string> records, UserModel user)
    {
        var game = GameManager.instance;
        yield return game.StartStep(game.PreRestart());
        Events.OnSaveUser.Raise();
        var inbox = RecordMerge.AddGifts(records.GetValueOrDefault(INBOX), m_records.GetValueOrDefault(INBOX), []);
        KeepAside(CollectRecords());
        if (inbox != null)
            records[INBOX] = inbox;
        m_account.other = "";
        TakeRecords(records);
        UserManager.instance.SetUser(user);
        game.StartStep(game.HardRestart(false));
    }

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
                TakeGifts();
                news[INBOX] = m_records[INBOX];
            }
            m_account.sentAt = savedAt;
            yield return backend.StartStep(backend.UpdateUserData(news, gone.Count > 0 ? gone : null, forceUpdate: m_isQuitting));
            if (backend.updateUserDataError is { } error)
            {
                m_hasNews = true;
                if (!m_isQuitting)
                    yield return StartStep(HandlePlayFabError(error));
                yield break;
            }
            (m_account.version, m_account.savedAt) = (backend.dataVersion, m_account.sentAt);
            m_records[ACCOUNT] = m_account.Write();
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

    /// <summary>Puts into the inbox what an operator has sent.</summary>
    void TakeGifts()
    {
        var there = backend.userData?.GetValueOrDefault(INBOX)?.Value;
        if (RecordMerge.AddGifts(m_records.GetValueOrDefault(INBOX), there, m_account.gifts, renews: true) is { } inbox)
            m_records[INBOX] = inbox;
        m_account.gifts = [.. RecordMerge.GetGifts(there).Concat(RecordMerge.GetGifts(m_records.GetValueOrDefault(INBOX))).Select(gift => gift.Key).Distinct()];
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
