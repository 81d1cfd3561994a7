namespace Quillfen;

/// <summary>The investments of a game mode, in the order in which they are shown.</summary>
public sealed class InvestmentsConfig
{
    public BigInteger baseInvestmentBonusFromPrestigePercent;
    /// <summary>How much more each unit costs than the one before.</summary>
    public float investmentCostMultiplier;
    /// <summary>The most units of one investment that a player may own.</summary>
    public int maxInvestmentAmount;
    public int investmentCostCoefficientsMax;
    public int investmentCostCoefficientsPerFile;
    public string? investmentCostCoefficientsFileName;
    public string? investmentBackgroundSuffix;
    public string? investmentSpriteSuffix;
    public List<InvestmentItemConfig> investments = [];
}

public sealed class InvestmentItemConfig
{
    /// <summary>Its stats, texts and pictures are named after it.</summary>
    public string name = "";
    public List<Parameters>? prereqs;
    public string alignment = "";
    /// <summary>What a unit pays in each production cycle.</summary>
    public BigInteger bonus;
    /// <summary>The price of the first unit.</summary>
    public BigInteger cost;
    /// <summary>The seconds of a production cycle.</summary>
    public float time;
    /// <summary>From the lowest to the highest. Where the list is missing, loading says so and makes an empty one.</summary>
    public List<InvestmentRankConfig> ranks = null!;
}

/// <summary>A better income or a shorter cycle for owning enough units.</summary>
public sealed class InvestmentRankConfig
{
    public int requiredAmount;
    public float bonusPercent;
    /// <summary>Negative shortens the cycle.</summary>
    public float timePercent;
}
