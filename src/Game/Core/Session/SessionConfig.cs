namespace Quillfen;

/// <summary>The rhythm of saving and polling, in seconds. A period of zero or less switches its timer off.</summary>
public sealed class SessionConfig
{
    public float autoSavePeriod;
    public float autoSavePeriodWeb;
    /// <summary>From the wish to save until the writing.</summary>
    public float queueSavePeriod;
    /// <summary>From one writing into the account to the next, unless it mustn't wait.</summary>
    public float cloudSavePeriod;
    public float pollTitleDataPeriod;
    public List<Parameters>? adNotificationPrereq;
}
