namespace Quillfen;

/// <summary>
/// Live events: games of their own, each with its own profile. No schedule opens any yet, so only what is put on <see cref="openSchedules"/> can be entered.
/// </summary>
public sealed partial class UserEventManager : ManagerSingleton<UserEventManager>
{
    string? m_activated;

    public List<string> openSchedules { get; } = [];

    /// <summary>The content of the event that is played. Without a schedule it comes from whoever opens the event.</summary>
    public UserEventTemplateConfig? activatedTemplate { get; set; }

    public bool HasActivatedEvent() => m_activated != null;

    public string? GetActivatedScheduleName() => m_activated;

    public string? GetEligibleScheduleName() => openSchedules.FirstOrDefault();

    public string? GetActivatedTemplateName() => activatedTemplate?.name;

    public string? GetEligibleTemplateName(bool checkIfIsEligible) => GetEligibleScheduleConfig(checkIfIsEligible)?.templateName;

    /// <summary>The event that the player may enter now, or, without the check, the last one that was found so.</summary>
    public UserEventScheduleConfig? GetEligibleScheduleConfig(bool checkIfIsEligible) => null;

    public UserEventTemplateConfig? GetTemplateConfig(string templateName)
    {
        Log.Warning($"Cannot find user event template config for {templateName}.");
        return null;
    }

    public UserModel? GetEligibleEventUserModel() => GetEventUserModel(GetEligibleScheduleName());

    public UserEventScheduleConfig? GetLastExpiredScheduleConfig() => null;

    /// <summary>The profile of the event that ended last.</summary>
    public UserModel? GetLastEligibleEventUserModel() => null;

    public bool CanActivateEvent(string scheduleName) => openSchedules.Contains(scheduleName);

    public void ActivateEvent(string scheduleName) => m_activated = scheduleName;

    public void DeactivateEvent()
    {
        m_activated = null;
        activatedTemplate = null;
    }
}
