namespace Quillfen;

/// <summary>How the automated player is sent out.</summary>
public sealed class MrBotSettings
{
    public enum CandidateAlignment
    {
        Random = 0,
        Conservative = 1,
        Liberal = 2,
    }

    public string profileName = "";

    /// <summary>Simulated days after which the run is over; 0 for no end.</summary>
    public int daysToRun;

    /// <summary>It begins as a new player.</summary>
    public bool resetUser;
    public bool autoRetire;

    /// <summary>It buys the followers that wait in the bank instead of retiring for them.</summary>
    public bool autoClaim;
    public bool autoAscend;
    public CandidateAlignment candidateAlignment;
}
