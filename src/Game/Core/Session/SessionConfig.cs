namespace Quillfen;

/// <summary>The rhythm of saving and polling, in seconds. A period of zero or less switches its timer off.</summary>
public sealed class SessionConfig
{
    public float autoSavePeriod;
    public float autoSavePeriodWeb;
    /// <summary>From a feature's request to save until the save.</summary>
    public float queueSavePeriod;
    /// <summary>Between two uploads to the backend, unless a save is urgent.</summary>
    public float cloudSavePeriod;
    public float pollTitleDataPeriod;
    public List<Parameters>? adNotificationPrereq;
}
