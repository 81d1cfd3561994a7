namespace Quillfen;

/// <summary>Room for what a tool notes about a run. The run itself writes nothing here.</summary>
public static class MrBotResults
{
    public static int maxCandidateLevel { get; set; }
    public static double followersCache { get; set; }
    public static BigInteger retirementCount { get; set; }
    public static BigInteger ascensionCount { get; set; }

    /// <summary>Money a second.</summary>
    public static BigInteger dps { get; set; }
}
