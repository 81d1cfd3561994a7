namespace Quillfen;

/// <summary>One outcome of a gamble.</summary>
public sealed class GamblingRewardConfig
{
    /// <summary>Those of all outcomes add up to 1.</summary>
    public float probability;
    public BigInteger resourceAmount;
}
