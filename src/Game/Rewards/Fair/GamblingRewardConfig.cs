using System.Globalization;

namespace Quillfen;

/// <summary>One outcome of a gamble.</summary>
public sealed class GamblingRewardConfig
{
    /// <summary>Those of all outcomes add up to 1.</summary>
    public float probability;
    public BigInteger resourceAmount;

    /// <summary>
    /// The outcomes of a reward, the least likely first, both for the roll and for whoever shows the odds. The parameters number them from 1 on; one that
    /// can't be read is left out.
    /// </summary>
    public static List<GamblingRewardConfig> ReadAll(Parameters? parameters)
    {
        var options = new List<GamblingRewardConfig>();
        for (var i = 1; i <= (parameters.Whole("amountOptions") ?? 0); i++)
        {
            if (float.TryParse(parameters.Written("probability_" + i), CultureInfo.InvariantCulture, out var probability)
                && parameters.Amount("resourceAmount_" + i) is { } amount)
                options.Add(new() { probability = probability, resourceAmount = amount });
            else
                Log.Warning($"Gambling option {i} is incomplete.");
        }
        return [.. options.OrderBy(option => option.probability)];
    }
}
