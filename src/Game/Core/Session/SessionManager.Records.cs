namespace Quillfen;

/// <summary>
/// All that is saved of a player is a map of key and text: the profile of the campaign, one for each run of an event, and the inbox. What else there is stays as
/// it is, for another version of the game may need it. Whoever keeps saves, be it a file or a backend, writes what <see cref="CollectRecords"/> gives and hands what it has read to <see cref="TakeRecords"/>.
/// </summary>
public sealed partial class SessionManager
{
    /// <summary>The key of the campaign's profile.</summary>
    public const string USER = "user";

    /// <summary>The key of the inbox.</summary>
    public const string INBOX = "inbox";

    /// <summary>The key of what there is to know about the account. The backend doesn't get it.</summary>
    internal const string ACCOUNT = "account";

    internal Dictionary<string, string> records { get; private set; } = [];

    /// <summary>Whose records they are. It lies with them.</summary>
    internal AccountNote account { get; set; } = new();

    /// <summary>The runs of events of which a profile is saved.</summary>
    public IEnumerable<string> savedRuns => records.Keys.Where(UserEventManager.instance.IsRun);

    /// <summary>What is saved under a key beside the campaign's profile, as JSON; null if there is nothing.</summary>
    public string? GetRecord(string key) => key == USER ? null : records.GetValueOrDefault(key);

    /// <summary>Written with the next save, and with each after it as it is. Null takes the record away.</summary>
    public void SetRecord(string key, string? text)
    {
        if (text == null)
        {
            records.Remove(key);
            account.removed.Add(key);
            return;
        }
        if (key != USER && RecordDocument.IsRecord(text))
            records[key] = text;
        else
            Log.Error($"What should be saved as {key} is no record.");
    }

    /// <summary>Everything as it stands now. Only profiles that were in use since the last time are written anew.</summary>
    public IReadOnlyDictionary<string, string> CollectRecords()
    {
        if (UserManager.instance.hasUser)
            records[USER] = JsonUtil.ConvertToJSONStringReadable(UserManager.instance.GetDefaultGameModeUser());
        foreach (var (run, user) in UserEventManager.instance.TakeUsedProfiles())
            records[run] = JsonUtil.ConvertToJSONStringReadable(user);
        records[ACCOUNT] = account.Write();
        return records;
    }

    /// <summary>Puts what was read in the place of what was known. The campaign's profile goes to the <see cref="UserManager"/>.</summary>
    internal void TakeRecords(Dictionary<string, string> records, AccountNote account)
    {
        (this.records, this.account) = (records, account);
        UserEventManager.instance.ForgetProfiles();
    }
}
