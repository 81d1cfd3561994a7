namespace Quillfen;

/// <summary>
/// Live events: games of their own, each with its own profile. No schedule opens any yet, so only what is put on <see cref="openSchedules"/> can be entered.
/// </summary>
public sealed class UserEventManager : ManagerSingleton<UserEventManager>
{
    readonly Dictionary<string, UserModel> m_eventUsers = [];
    string? m_activated;

    public List<string> openSchedules { get; } = [];

    public bool HasActivatedEvent() => m_activated != null;

    public string? GetActivatedScheduleName() => m_activated;

    public string? GetEligibleScheduleName() => openSchedules.FirstOrDefault();

    public string? GetEligibleTemplateName(bool checkEligibility) => null;

    public bool CanActivateEvent(string scheduleName) => openSchedules.Contains(scheduleName);

    public void ActivateEvent(string scheduleName) => m_activated = scheduleName;

    public void DeactivateEvent() => m_activated = null;

    /// <summary>The profile of an event, made from the new player's the first time it is asked for.</summary>
    public UserModel? GetEventUserModel(string? scheduleName)
    {
        if (string.IsNullOrEmpty(scheduleName))
            return null;
        if (!m_eventUsers.TryGetValue(scheduleName, out var user) && SessionManager.instance.GetDefaultUser() is { } fresh)
            m_eventUsers[scheduleName] = user = fresh;
        return user;
    }

    public void ResetAllEventUserModels() => m_eventUsers.Clear();

    public void ReloadEventUserModelsOnNextInit() => m_eventUsers.Clear();
}
