namespace Quillfen;

/// <summary>The profiles of the runs. One that nobody needs stays the text that it was saved as.</summary>
public sealed partial class UserEventManager
{
    readonly Dictionary<string, UserModel?> m_eventUsers = [];

    /// <summary>Runs whose profile may have changed since the last save.</summary>
    readonly HashSet<string> m_usedProfiles = [];

    /// <summary>The profile of a run, made from the new player's the first time it is asked for. Ask each time: only then is it saved.</summary>
    public UserModel? GetEventUserModel(string? scheduleName)
    {
        if (string.IsNullOrEmpty(scheduleName))
            return null;
        m_usedProfiles.Add(scheduleName);
        return m_eventUsers.TryGetValue(scheduleName, out var user) ? user
            : m_eventUsers[scheduleName] = LoadProfile(scheduleName) ?? SessionManager.instance.GetDefaultUser();
    }

    /// <summary>Those of all runs that are saved or were played since.</summary>
    public IEnumerable<UserModel?> GetAllProfiles() => SessionManager.instance.savedRuns.Union(m_eventUsers.Keys).ToArray().Select(GetEventUserModel);

    /// <summary>The profiles that a save has to write anew.</summary>
    public (string run, UserModel user)[] TakeUsedProfiles()
    {
        var used = m_usedProfiles.Where(run => m_eventUsers.GetValueOrDefault(run) != null).Select(run => (run, m_eventUsers[run]!)).ToArray();
        m_usedProfiles.Clear();
        return used;
    }

    /// <summary>The player begins anew, also in every event.</summary>
    public void ResetAllEventUserModels()
    {
        foreach (var run in SessionManager.instance.savedRuns.ToArray())
            SessionManager.instance.SetRecord(run, null);
        ForgetProfiles();
    }

    /// <summary>A new session may bring other records. Until then those hold what was played.</summary>
    public void ReloadEventUserModelsOnNextInit()
    {
        SessionManager.instance.CollectRecords();
        ForgetProfiles();
    }

    /// <summary>They are read again from their records.</summary>
    public void ForgetProfiles()
    {
        m_eventUsers.Clear();
        m_usedProfiles.Clear();
    }

    static UserModel? LoadProfile(string run)
    {
        if (SessionManager.instance.GetRecord(run) is not { } text)
            return null;
        if (UserModel.Deserialize(text) is { } user)
            return user;
        // The next save takes its place.
        Log.Error($"The profile of {run} can't be read whole.");
        new SafeFile(DataFolder.File($"event.damaged-{GameTime.UtcNow:yyyyMMdd-HHmmss}")).WriteSoon(System.Text.Encoding.UTF8.GetBytes(text));
        return UserModel.Salvage(text);
    }
}
