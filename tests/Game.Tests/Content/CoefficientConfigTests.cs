/*
 * Checks the table of cost coefficients, and that Compute gives the same numbers and goes on past
 * its end.
 */
using Xunit;

namespace Quillfen.Tests;

public class CoefficientConfigTests
{
    /// <summary>
    /// A tier holds the growth to the power of tier + 1, cut to a whole number: 1.15^4 = 1.74 gives
    /// 1, 1.15^5 = 2.01 gives 2.
    /// </summary>
    [Theory]
    [InlineData(0, "1", 1)]
    [InlineData(3, "1", 1)]
    [InlineData(4, "2", 1)]
    [InlineData(20, "18", 2)]
    [InlineData(98, "1021142", 7)]
    [InlineData(99, "1174313", 7)]
    [InlineData(999, "4987011", 61)]
    [InlineData(2999, "1240283", 183)]
    public void Grows_by_fifteen_percent_a_tier(int tier, string beginning, int digits)
    {
        string coefficient = CoefficientConfig.costCoefficients[tier].ToString();
        Assert.StartsWith(beginning, coefficient);
        Assert.Equal(digits, coefficient.Length);
        // Beyond the table the same growth goes on exactly.
        Assert.Equal(coefficient, CoefficientConfig.Compute(1.15f, tier).ToString());
    }

    [Fact]
    public void Each_growth_has_its_own_coefficients_and_leaves_the_table_alone()
    {
        Assert.Equal(3000, CoefficientConfig.costCoefficients.Count);
        Assert.Equal(new BigInteger("8"), CoefficientConfig.Compute(2f, 2));
        Assert.Equal(new BigInteger("27"), CoefficientConfig.Compute(3f, 2));
        // Far beyond the last tier, 2999; the count below shows that Compute adds nothing to the
        // table.
        Assert.StartsWith("342855200118", CoefficientConfig.Compute(1.07f, 3999).ToString());
        Assert.Equal(3000, CoefficientConfig.costCoefficients.Count);
    }
}
