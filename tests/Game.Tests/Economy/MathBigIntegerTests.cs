/*
 * Checks whole-number powers, powers of decimal factors and whole square roots of MathBigInteger
 * against exact results, far beyond what a double holds exactly.
 */
using Xunit;

namespace Quillfen.Tests;

public class MathBigIntegerTests
{
    [Theory]
    [InlineData("0", 0, "1")]
    [InlineData("0", 3, "0")]
    [InlineData("7", 1, "7")]
    [InlineData("-3", 5, "-243")]
    [InlineData("10", 40, "1e40")]
    public void Raises_whole_numbers(string value, int exponent, string expected) =>
        Assert.Equal(new BigInteger(expected), MathBigInteger.Pow(new BigInteger(value), exponent));

    /// <summary>
    /// Factors are cut to two decimals before they are raised, and the result is cut towards zero:
    /// 2.5 to the 4th is 39.0625 and gives 39, -3.375 gives -3, and 0.999 counts as 0.99 and gives
    /// 0.
    /// </summary>
    [Theory]
    [InlineData(1.07f, 0, "1")]
    [InlineData(1.07f, 1, "1")]
    [InlineData(1.07f, 2, "1")]
    [InlineData(1.5f, 3, "3")]
    [InlineData(2.5f, 4, "39")]
    [InlineData(-1.5f, 3, "-3")]
    [InlineData(-1.5f, 2, "2")]
    [InlineData(3f, 4, "81")]
    [InlineData(0.999f, 1, "0")]
    [InlineData(1.159f, 100, "1174313")] // as 1.15
    public void Raises_factors_by_their_two_decimals(float value, int exponent, string expected) =>
        Assert.Equal(expected, MathBigInteger.Pow(value, exponent).ToString());

    [Fact]
    public void Finds_the_whole_root_beside_every_square()
    {
        for (int bits = 0; bits < 400; bits += 3)
        {
            BigInteger root = MathBigInteger.Pow(2, bits) + bits;
            Assert.Equal(root, MathBigInteger.Sqrt(root * root));
            Assert.Equal(root - 1, MathBigInteger.Sqrt(root * root - 1));
            // This is one less than the square of root + 1, the last number with the same whole
            // root.
            Assert.Equal(root, MathBigInteger.Sqrt(root * root + 2 * root));
        }
        Assert.Equal(0, MathBigInteger.Sqrt(0));
    }
}
