namespace Quillfen;

/// <summary>The candidate levels that ascensions need, and what they pay and take.</summary>
public sealed class AscensionConfig
{
    public List<Parameters>? prereqs;
    public int minEnableLevel;
    public int minUnlockLevel;
    /// <summary>The bonus of the first ascension for each level above the one that unlocks it.</summary>
    public int firstTimeResourceBonusMultiplier;
    /// <summary>The level for the second ascension.</summary>
    public int requiredLevelBase;
    /// <summary>How many levels more each further one needs.</summary>
    public int requiredLevelGrowth;
    public List<string> resourceTypesToReset = [];
}
