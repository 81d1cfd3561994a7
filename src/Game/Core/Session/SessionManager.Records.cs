namespace Quillfen;

/// <summary>
/// The player's records: everything that is saved, as JSON by key. There is the profile of the campaign, one for each run of an event, and the inbox; unknown
/// keys stay as they are, since another version of the game may need them. File and backend keep what <see cref="CollectRecords"/> returns, and what was read
/// goes to <see cref="TakeRecords"/>.
/// </summary>
public sealed partial class SessionManager
{
    /// <summary>The key of the campaign's profile.</summary>
    public const string USER = "user";

    /// <summary>The key of the inbox.</summary>
    public const string INBOX = "inbox";

    /// <summary>The key of the <see cref="AccountNote"/>, which the backend doesn't get.</summary>
    internal const string ACCOUNT = "account";

    internal Dictionary<string, string> records { get; private set; } = [];

    /// <summary>Which account the records belong to.</summary>
    internal AccountNote account { get; set; } = new();

    /// <summary>The runs of events of which a profile is saved.</summary>
    public IEnumerable<string> savedRuns => records.Keys.Where(UserEventManager.instance.IsRun);

    /// <summary>What is saved under a key beside the campaign's profile, as JSON; null if there is nothing.</summary>
    public string? GetRecord(string key) => key == USER ? null : records.GetValueOrDefault(key);

    /// <summary>Sets a record, to be written with the next save; null removes it.</summary>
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

    /// <summary>All records as they are now. Only profiles that were used since the last call are turned into JSON again.</summary>
    public IReadOnlyDictionary<string, string> CollectRecords()
    {
        if (UserManager.instance.hasUser)
            records[USER] = JsonUtil.ConvertToJSONStringReadable(UserManager.instance.GetDefaultGameModeUser());
        foreach (var (run, user) in UserEventManager.instance.TakeUsedProfiles())
            records[run] = JsonUtil.ConvertToJSONStringReadable(user);
        records[ACCOUNT] = account.Write();
        return records;
    }

    /// <summary>Replaces all records by those that were read. The campaign's profile must be given to the <see cref="UserManager"/> as well.</summary>
    internal void TakeRecords(Dictionary<string, string> records, AccountNote account)
    {
        (this.records, this.account) = (records, account);
        UserEventManager.instance.ForgetProfiles();
    }
}
