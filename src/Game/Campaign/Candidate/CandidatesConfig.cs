namespace Quillfen;

/// <summary>Who can be elected, what an election takes and what it brings.</summary>
public sealed class CandidatesConfig
{
    /// <summary>The texts of the seats begin with it; when empty with "candidate_seat_".</summary>
    public string? electionSeatPrefix;
    /// <summary>The funds that the first election needs.</summary>
    public BigInteger electionGoalBase;
    /// <summary>How many times more each further election needs.</summary>
    public BigInteger electionGoalGrowth;
    public BigInteger? postAscensionGoalBase;
    public BigInteger? postAscensionGoalGrowth;
    /// <summary>Event resources for the election of each level, beginning with level 0.</summary>
    public List<BigInteger>? electionEventResources;
    /// <summary>Epic resources for reaching a level.</summary>
    public Dictionary<int, BigInteger>? electionEpicResources;
    public List<CandidateItemConfig> candidates = [];
    /// <summary>From the lowest level to the highest.</summary>
    public List<CandidateMilestoneConfig> milestones = [];
}

public sealed class CandidateItemConfig
{
    public string name = "";
    public string alignment = "";
    public string gender = "";
}

/// <summary>A new look and gifts from a level on.</summary>
public sealed class CandidateMilestoneConfig
{
    public int level;
    public string? templateSuffix;
    public string? background;
    public string? skin;
    /// <summary>What those put on who have no such skin: a variant for each part, as "pin" and "chain".</summary>
    public Dictionary<string, string>? wear;
    /// <summary>A tutorial that begins here.</summary>
    public string? ftue;
    public string? itemName;
    public int itemCount;
    public List<RewardConfig>? rewards;
}
