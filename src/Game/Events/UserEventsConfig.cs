namespace Quillfen;

/// <summary>The live events: what there is to play, and when.</summary>
public sealed class UserEventsConfig
{
    /// <summary>Seconds after its end until the profile of a run is thrown away; 0 keeps it.</summary>
    public int prunePeriod;
    public List<Parameters>? prereqs;
    public List<UserEventTemplateConfig> templates = [];
    public List<UserEventScheduleConfig> schedules = [];

    /// <summary>All runs, each with a record of its own, also where one line of the file stands for many.</summary>
    public IEnumerable<UserEventScheduleConfig> GetRuns() => schedules.SelectMany(schedule => schedule.GetRuns());
}
