namespace Quillfen;

/// <summary>
/// Which campaign goes on after a login: the one that lies here, or the one that the account has. The newer one does, and where both were played, the player is
/// asked. A new game never takes the place of one that was played.
/// </summary>
sealed class CampaignChoice(SessionManager session)
{
    static PlayFabManager backend => PlayFabManager.instance;

    static MarravistaManager publisher => MarravistaManager.instance;

    static long member => publisher.userId;

    /// <summary>The disk refuses to keep what would have to give way, so nothing was changed.</summary>
    public bool isStuck { get; private set; }

    /// <summary>Puts the records that go on in their place, and gives the campaign's profile; null if there is none.</summary>
    /// <param name="here">The one that is played, or was read from the disk.</param>
    /// <param name="there">What the account has.</param>
    /// <param name="trouble">What is wrong with the one that goes on.</param>
    /// <param name="isFromBackend">It comes from the account.</param>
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
        var merge = new RecordMerge(session.records, there, note, isNewGame: here?.HasWon() != true);
        var aside = merge.aside == null ? "" : OtherCampaigns.KeepAside(merge.aside);
        isStuck |= aside == null;
        if (isStuck)
            return here;
        if (aside != "")
            note.other = aside!;
        if (member != 0 || note.id != backend.userDataOwner)
            note.member = member;
        session.TakeRecords(merge.records, note);
        (note.id, note.version, note.savedAt) = (backend.playFabId, backend.dataVersion, merge.savedAt);
        isFromBackend = merge.isFromBackend;
        if (!isFromBackend)
            return here;
        if (merge.aside == null)
            trouble = null; // Whatever was wrong here, the backend has it all.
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
    /// Another account than the last one has logged in. If it has a campaign, that goes on, and what was played here waits in a file. If not, it takes over what
    /// was played here, unless that is somebody else's.
    /// </summary>
    UserModel? ChangeAccount(UserModel? here, bool hasCampaign)
    {
        var last = session.account;
        var own = OtherCampaigns.Read(OtherCampaigns.FileOf(backend.userDataOwner));
        var player = member != 0 || own == null ? member : AccountNote.Of(own.records).member;
        // Whose account is gone at the publisher has to make a new one.
        var isSomebodyElse = last.member != 0 && player != 0 && last.member != player && publisher.publisher.Accounts.Any(known => known.Id == last.member);
        if (isSomebodyElse && !hasCampaign)
            own ??= OtherCampaigns.FindOf(player);
        if (!isSomebodyElse && !hasCampaign && own == null)
        {
            session.account = new() { gifts = last.gifts, other = last.other };
            return here;
        }
        // It has to be safe before the other one takes its place: whoever is killed in between is asked at the next start.
        var file = OtherCampaigns.FileOf(last.id);
        isStuck = !new SaveFile(file).Write(session.records);
        if (isStuck)
            return here;
        session.TakeRecords(own?.records ?? [], AccountNote.Of(own?.records));
        if (!isSomebodyElse && here?.HasWon() == true)
            session.account.other = file;
        return own?.user;
    }

    /// <summary>Once each field of a profile was a record of its own. They become one. What is no record of a player's stays at the backend.</summary>
    static Dictionary<string, string> Revise(Dictionary<string, string> texts)
    {
        var fields = CloudCopy.GetLegacyKeys(texts.Keys);
        var records = texts.Where(text => text.Key == SessionManager.USER || !fields.Contains(text.Key) && RecordDocument.IsRecord(text.Value)).ToDictionary();
        if (!records.ContainsKey(SessionManager.USER) && UserModel.UnPack(fields.ToDictionary(field => field, field => texts[field])) is { } user)
            records[SessionManager.USER] = UserModel.Serialize(user);
        return records;
    }

    // ---- Two campaigns of one player ----

    /// <summary>Asks about the one that was put aside, if there is one: only the player knows which he likes better.</summary>
    public Steps Ask()
    {
        if (session.account.other == "")
            yield break;
        yield return Wait.Until(GameManager.IsReady);
        if (OtherCampaigns.Read(session.account.other) is not { } other)
        {
            session.account.other = "";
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
            acceptButtonCallback = () => session.account.other = "",
            cancelButtonText = texts.GetText("other_campaign_change"),
            cancelButtonCallback = () => session.StartStep(Change(other)),
            forceClose = true,
        });
    }

    /// <summary>The two change places.</summary>
    Steps Change(SavedCampaign other)
    {
        var game = GameManager.instance;
        yield return game.StartStep(game.PreRestart());
        SessionManager.Events.OnSaveUser.Raise();
        var inbox = RecordMerge.AddGifts(other.records.GetValueOrDefault(SessionManager.INBOX), session.GetRecord(SessionManager.INBOX), []);
        if (OtherCampaigns.KeepAside(session.CollectRecords()) == null)
        {
            session.StartStep(session.DisplayRestartAlert("SaveFailed", null)); // He is asked again then.
            yield break;
        }
        if (inbox != null)
            other.records[SessionManager.INBOX] = inbox;
        // An event that was played on one side only is none to choose about.
        foreach (var run in session.savedRuns)
            other.records.TryAdd(run, session.GetRecord(run)!);
        session.account.other = "";
        session.TakeRecords(other.records, session.account);
        UserManager.instance.SetUser(other.user);
        game.StartStep(game.HardRestart(false));
    }
}
