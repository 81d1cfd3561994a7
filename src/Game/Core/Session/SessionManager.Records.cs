namespace Quillfen;

/// <summary>
/// All that is saved of a player is a map of key and text: the profile of the campaign, one for each run of an event, and the inbox. Whoever keeps saves, be it
/// a file or a backend, writes what <see cref="CollectRecords"/> gives and hands what it has read to <see cref="TakeRecords"/>.
/// </summary>
public sealed partial class SessionManager
{
    /// <summary>The key of the campaign's profile.</summary>
    public const string USER = "user";

    /// <summary>The key of the inbox. All others are runs of events.</summary>
    public const string INBOX = "inbox";

    /// <summary>The key of what there is to know about the account. The backend doesn't get it.</summary>
    const string ACCOUNT = "account";

    Dictionary<string, string> m_records = [];

    /// <summary>The runs of events of which a profile is saved.</summary>
    public IEnumerable<string> savedRuns => m_records.Keys.Where(key => key is not (USER or INBOX or ACCOUNT));

    /// <summary>What is saved under a key beside the campaign's profile, as JSON; null if there is nothing.</summary>
    public string? GetRecord(string key) => key == USER ? null : m_records.GetValueOrDefault(key);

    /// <summary>Written with the next save, and with each after it as it is. Null takes the record away.</summary>
    public void SetRecord(string key, string? text)
    {
        if (text == null)
            m_records.Remove(key);
        else if (key != USER && RecordDocument.IsRecord(text))
            m_records[key] = text;
        else
            Log.Error($"What should be saved as {key} is no record.");
    }

    /// <summary>Everything as it stands now. Only profiles that were in use since the last time are written anew.</summary>
    public IReadOnlyDictionary<string, string> CollectRecords()
    {
        if (UserManager.instance.hasUser)
            m_records[USER] = JsonUtil.ConvertToJSONStringReadable(UserManager.instance.GetDefaultGameModeUser());
        foreach (var (run, user) in UserEventManager.instance.TakeUsedProfiles())
            m_records[run] = JsonUtil.ConvertToJSONStringReadable(user);
        m_records[ACCOUNT] = m_account.Write();
        return m_records;
    }

    /// <summary>Puts what was read in the place of what was known. The campaign's profile goes to the <see cref="UserManager"/>.</summary>
    public void TakeRecords(Dictionary<string, string> records)
    {
        m_records = records;
        UserEventManager.instance.ForgetProfiles();
    }
}
