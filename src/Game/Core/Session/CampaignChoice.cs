namespace Quillfen;

/// <summary>
/// Decides after a login which campaign is played: the one on this device, or the one in the account. It is the newer one; if both were played since they were
/// the same, the player is asked. A new game never takes the place of one that was played.
/// </summary>
sealed class CampaignChoice(SessionManager session)
{
    static PlayFabManager backend => PlayFabManager.instance;

    static MarravistaManager publisher => MarravistaManager.instance;

    static long member => publisher.userId;

    /// <summary>The campaign that gives way couldn't be saved in a file, so nothing was changed.</summary>
    public bool isStuck { get; private set; }

    /// <summary>Makes the chosen records the player's, and returns the campaign's profile; null if there is none.</summary>
    /// <param name="here">The profile that is played, or was read from the disk.</param>
    /// <param name="there">The account's records.</param>
    /// <param name="trouble">What is wrong with the chosen one.</param>
    /// <param name="isFromBackend">The chosen one is the account's.</param>
    public UserModel? Choose(UserModel? here, Dictionary<string, string> there, ref SaveTrouble? trouble, out bool isFromBackend)
    {
        isStuck = isFromBackend = false;
        var isSameAccount = session.account.id == backend.userDataOwner;
        if (isSameAccount && member != 0)
            session.account.member = member;
        if (here != null && isSameAccount && session.account.id == backend.playFabId && session.account.version == backend.dataVersion)
            return here; // Nobody has played elsewhere.

        there = Revise(there);
        if (!isSameAccount && session.account.id != "")
            here = ChangeAccount(here, there.ContainsKey(SessionManager.USER));
        var note = session.account;
        var merge = new RecordMerge(session.records, there, note, isNewGame: here?.HasWon() != true,
            isWrittenSince: note.id == backend.playFabId && note.version < backend.dataVersion);
        var aside = merge.aside == null ? "" : OtherCampaigns.KeepAside(merge.aside);
        isStuck |= aside == null;
        if (isStuck)
            return here;
        if (aside != "")
            note.others.Add(aside!);
        if (member != 0 || note.id != backend.userDataOwner)
            note.member = member;
        session.TakeRecords(merge.records, note);
        (note.id, note.version, note.savedAt) = (backend.playFabId, backend.dataVersion, merge.savedAt);
        isFromBackend = merge.isFromBackend;
        if (!isFromBackend)
            return here;
        if (merge.aside == null)
            trouble = null; // The save on this device was damaged, but the account has all of it.
        var text = merge.records[SessionManager.USER];
        if (UserModel.Deserialize(text) is { } user)
            return user;
        OtherCampaigns.KeepAside(merge.records);
        user = UserModel.Salvage(text);
        trouble = new(user == null ? "SaveLost" : "SaveSalvaged");
        isFromBackend = user != null;
        return user;
    }

    /// <summary>
    /// Another account than the last one has logged in. If it has a campaign, that is played, and the one on this device is put into a file of its own. If it has
    /// none, it takes over the one on this device, unless that belongs to another person.
    /// </summary>
    UserModel? ChangeAccount(UserModel? here, bool hasCampaign)
    {
        var last = session.account;
        var own = OtherCampaigns.Read(OtherCampaigns.FileOf(backend.userDataOwner));
        var player = member != 0 || own == null ? member : AccountNote.Of(own.records).member;
        // A last player whose account no longer exists at the publisher may be the same person with a new one.
        var isSomebodyElse = last.member != 0 && player != 0 && last.member != player && publisher.publisher.Accounts.Any(known => known.Id == last.member);
        if (isSomebodyElse && !hasCampaign)
            own ??= OtherCampaigns.FindOf(player);
        if (!isSomebodyElse && !hasCampaign && own == null)
        {
            session.account = new() { gifts = last.gifts, others = last.others };
            return here;
        }
        // Saved before the other one takes its place: if the program is killed in between, the player is asked at the next start.
        var file = OtherCampaigns.FileOf(last.id);
        isStuck = !new SaveFile(file).Write(session.records);
        if (isStuck)
            return here;
        session.TakeRecords(own?.records ?? [], AccountNote.Of(own?.records));
        if (!isSomebodyElse)
            session.account.others.UnionWith(here?.HasWon() == true ? last.others.Append(file) : last.others);
        return own?.user;
    }

    /// <summary>
    /// Old versions kept each field of a profile as a record of its own; these are put together. Values that aren't records are left out, and stay at the backend.
    /// </summary>
    static Dictionary<string, string> Revise(Dictionary<string, string> texts)
    {
        var fields = CloudCopy.GetLegacyKeys(texts.Keys);
        var records = texts.Where(text => text.Key == SessionManager.USER || !fields.Contains(text.Key) && RecordDocument.IsRecord(text.Value)).ToDictionary();
        if (!records.ContainsKey(SessionManager.USER) && UserModel.UnPack(fields.ToDictionary(field => field, field => texts[field])) is { } user)
            records[SessionManager.USER] = UserModel.Serialize(user);
        return records;
    }

    // ---- Two campaigns of one player ----

    /// <summary>If another campaign was put aside, asks the player which of the two to play. One question follows the other until none is left.</summary>
    public Steps Ask()
    {
        if (session.account.others.Count == 0)
            yield break;
        yield return Wait.Until(GameManager.IsReady);
        if (session.account.others.FirstOrDefault() is not { } file)
            yield break;
        if (OtherCampaigns.Read(file) is not { } other)
        {
            AskNext(file);
            yield break;
        }
        var (texts, candidates) = (LocalizationManager.instance, CandidateManager.instance);
        DialogHelper.DisplayConfirm(new()
        {
            titleText = texts.GetPrefixedText("OtherCampaign", LocalizationPrefix.CONFIRM_TITLE),
            messageText = texts.GetPrefixedText("OtherCampaign", LocalizationPrefix.CONFIRM_MESSAGE, new()
            {
                ["here"] = candidates.GetSeatNameLocalized(UserManager.instance.GetDefaultGameModeUser()?.selectedCandidate?.level ?? 0),
                ["there"] = candidates.GetSeatNameLocalized(other.user.selectedCandidate?.level ?? 0),
                ["time"] = TimeUtil.GetLocalizedDateTime(other.user.timers?.GetValueOrDefault(TimerKey.SAVED_AT) ?? 0),
            }),
            acceptButtonText = texts.GetText("other_campaign_stay"),
            acceptButtonCallback = () => AskNext(file),
            cancelButtonText = texts.GetText("other_campaign_change"),
            cancelButtonCallback = () => session.StartStep(Change(file, other)),
            forceClose = true,
        });
    }

    void AskNext(string answered)
    {
        session.account.others.Remove(answered);
        session.StartStep(Ask());
    }

    /// <summary>Plays the other campaign, and puts the present one aside.</summary>
    Steps Change(string file, SavedCampaign other)
    {
        var game = GameManager.instance;
        yield return game.StartStep(game.PreRestart());
        SessionManager.Events.OnSaveUser.Raise();
        var inbox = RecordMerge.AddGifts(other.records.GetValueOrDefault(SessionManager.INBOX), session.GetRecord(SessionManager.INBOX), []);
        if (OtherCampaigns.KeepAside(session.CollectRecords()) == null)
        {
            session.StartStep(session.DisplayRestartAlert("SaveFailed", null)); // The question comes again after the restart.
            yield break;
        }
        if (inbox != null)
            other.records[SessionManager.INBOX] = inbox;
        // Event runs that only the present campaign has are played on in the other one.
        foreach (var run in session.savedRuns)
            other.records.TryAdd(run, session.GetRecord(run)!);
        session.account.others.Remove(file);
        session.TakeRecords(other.records, session.account);
        UserManager.instance.SetUser(other.user);
        game.StartStep(game.HardRestart(false));
    }
}
