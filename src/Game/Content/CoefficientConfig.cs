namespace Quillfen;

/// <summary>How much the price of an investment has grown by its n-th unit, exact to the last digit.</summary>
public static class CoefficientConfig
{
    const int TIERS = 3000;

    static readonly Lazy<IReadOnlyList<BigInteger>> s_table = new(Build);
    static readonly Dictionary<(float Multiplier, int Tier), BigInteger> s_computed = [];

    /// <summary>Tier t holds the whole part of 1.15 to the power of t + 1. Built once, by whoever asks first.</summary>
    public static IReadOnlyList<BigInteger> costCoefficients => s_table.Value;

    /// <summary>
    /// The coefficient of a tier beyond the table for a growth of which two decimals count. Each growth keeps its own
    /// values, for an event may grow its prices differently. Only for the main thread.
    /// </summary>
    public static BigInteger Compute(float multiplier, int costTier)
    {
        if (s_computed.TryGetValue((multiplier, costTier), out var coefficient))
            return coefficient;
        Log.Warning($"cost tier {costTier} not found, manually calculating... (this is super inefficient).");
        return s_computed[(multiplier, costTier)] = MathBigInteger.Pow(multiplier, costTier + 1);
    }

    static BigInteger[] Build()
    {
        // Each step rounds off a little, and all those after it enlarge that. So many binary places are far more than the last tier loses.
        var one = MathBigInteger.Pow(2, 768);
        var coefficients = new BigInteger[TIERS];
        var growth = one;
        for (var tier = 0; tier < TIERS; tier++)
        {
            growth = growth * 23 / 20;
            coefficients[tier] = growth / one;
        }
        return coefficients;
    }
}
