namespace Quillfen;

/// <summary>The leaderboard by ascensions.</summary>
public sealed class AscensionLeaderboardConfig
{
    public List<Parameters>? prereqs;
    public string leaderboardName = "";
    /// <summary>The class that packs a score into one number.</summary>
    public string scoreType = "";
    public int globalResultsCount;
    public int aroundPlayerResultsCount;
}
