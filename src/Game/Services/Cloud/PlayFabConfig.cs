namespace Quillfen;

/// <summary>How often a question to the backend is asked again.</summary>
public sealed class PlayFabConfig
{
    /// <summary>The first one counts, too.</summary>
    public int maxAttempts;
    /// <summary>Seconds before the second attempt, the third, and so on; the last holds for all that follow.</summary>
    public List<float>? retryAttemptWaitPeriods;
    /// <summary>By name or number. Other errors are final.</summary>
    public List<string>? retryableErrorCodes;
}
