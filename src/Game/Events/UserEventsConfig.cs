namespace Quillfen;

/// <summary>The live events: what there is to play, and when.</summary>
public sealed class UserEventsConfig
{
    /// <summary>Seconds after its end until the profile of a run is thrown away; 0 keeps it.</summary>
    public int prunePeriod;
    public List<Parameters>? prereqs;
    public List<UserEventTemplateConfig> templates = [];
    public List<UserEventScheduleConfig> schedules = [];
}
