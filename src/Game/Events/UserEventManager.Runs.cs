namespace Quillfen;

/// <summary>The runs of events, past and to come. Where several would do, the first in the order of the config counts.</summary>
public sealed partial class UserEventManager
{
    /// <summary>The run that was found open last.</summary>
    UserEventScheduleConfig? m_lastScheduledEvent;

    public Dictionary<string, UserEventTemplateConfig> templateConfigsByName { get; } = [];
    public Dictionary<string, UserEventScheduleConfig> scheduleConfigsByName { get; } = [];

    public UserEventTemplateConfig? GetTemplateConfig(string? templateName)
    {
        if (templateConfigsByName.TryGetValue(templateName ?? "", out var template))
            return template;
        Log.Warning($"Cannot find user event template config for {templateName}.");
        return null;
    }

    public UserEventScheduleConfig? GetScheduleConfig(string? scheduleName)
    {
        if (scheduleConfigsByName.TryGetValue(scheduleName ?? "", out var schedule))
            return schedule;
        Log.Warning($"Cannot find user event schedule config for {scheduleName}.");
        return null;
    }

    /// <summary>It is open now, for this player.</summary>
    public bool IsEventEligible(UserEventScheduleConfig? schedule) =>
        schedule?.IsOn(TimeManager.instance.serverTime) == true && GetTemplateConfig(schedule.templateName) != null
        && PrerequisiteHelper.CheckPrerequisites(schedule.prereqs);

    /// <summary>The event that the player may enter now. Without the check it is the one that was found last, which costs nothing.</summary>
    public UserEventScheduleConfig? GetEligibleScheduleConfig(bool checkIfIsEligible)
    {
        if (!IsReady() || scheduleConfigsByName.Count == 0)
            return null;
        if (!checkIfIsEligible)
            return m_lastScheduledEvent;
        var now = TimeManager.instance.serverTime; // Asked once, as there are runs for many years.
        var open = scheduleConfigsByName.Values.FirstOrDefault(schedule => schedule.IsOn(now) && IsEventEligible(schedule));
        m_lastScheduledEvent = open ?? m_lastScheduledEvent;
        return open;
    }

    public bool HasEligibleEvent() => GetEligibleScheduleConfig(true) != null;

    public string? GetEligibleTemplateName(bool checkIfIsEligible) => GetEligibleScheduleConfig(checkIfIsEligible)?.templateName;

    public string? GetEligibleScheduleName() => GetEligibleScheduleConfig(true)?.name;

    /// <summary>What "the event" means: the one that is played, and only when none is, the one that the player may enter.</summary>
    public string? GetCurrentScheduleName() => GetActivatedScheduleName() ?? GetEligibleScheduleName();

    public string? GetCurrentTemplateName() => GetActivatedTemplateName() ?? GetEligibleTemplateName(true);

    public UserEventScheduleConfig? GetLastExpiredScheduleConfig()
    {
        if (!IsReady())
            return null;
        var now = TimeManager.instance.serverTime;
        return scheduleConfigsByName.Values.Where(schedule => schedule.GetEndTimestamp() < now).MaxBy(schedule => schedule.GetEndTimestamp());
    }

    public string? GetLastExpiredTemplateName() => GetLastExpiredScheduleConfig()?.templateName;

    public UserEventScheduleConfig? GetNextEventScheduledToStart() => FindNext(schedule => schedule.GetTimeLeftToStart());

    public UserEventScheduleConfig? GetNextEventScheduledToEnd() => FindNext(schedule => schedule.GetTimeLeftToEnd());

    public UserEventScheduleConfig? GetUserEventScheduleConfigByTemplateName(string? templateName)
    {
        if (string.IsNullOrEmpty(templateName))
            Log.Warning("Unable to get user event schedule config by template name. Null or empty template name");
        else if (scheduleConfigsByName.Values.FirstOrDefault(schedule => schedule.templateName == templateName) is { } found)
            return found;
        else
            Log.Warning("Unable to find user event schedule config under the name " + templateName);
        return null;
    }

    UserEventScheduleConfig? FindNext(Func<UserEventScheduleConfig, int> timeLeft) =>
        IsReadyAndUnlocked() ? scheduleConfigsByName.Values.Where(schedule => timeLeft(schedule) >= 1).MinBy(timeLeft) : null;
}
