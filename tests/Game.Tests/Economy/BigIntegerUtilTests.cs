/*
 * Checks how large amounts are shortened for display and how one amount is expressed as a
 * percentage of another. The two notations are called directly with fixed digits, then through
 * Abbreviate, which chooses between them by the player's setting. Percentages are tested with
 * values far beyond the range of a float.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class BigIntegerUtilTests
{
    /// <summary>
    /// Amounts below a million are written in full. Above that, the standard notation keeps four
    /// digits in all and the scientific one three decimals, which is why the calls pass 4 and 3.
    /// Digits are cut, not rounded: 999999999 is 999.9M, never 1B. Suffixes end at 1e308, and from
    /// 1e309 the standard notation falls back to the scientific one.
    /// </summary>
    [Theory]
    //          amount        standard    untrimmed    scientific  untrimmed
    [InlineData("0", "0", "0", "0", "0")]
    [InlineData("999999", "999,999", "999,999", "999,999", "999,999")]
    [InlineData("-12345", "-12,345", "-12,345", "-12,345", "-12,345")]
    [InlineData("1000000", "1M", "1.000M", "1e6", "1.000e6")]
    [InlineData("-1234567", "-1.234M", "-1.234M", "-1.234e6", "-1.234e6")]
    [InlineData("12345678", "12.34M", "12.34M", "1.234e7", "1.234e7")]
    [InlineData("123456789", "123.4M", "123.4M", "1.234e8", "1.234e8")]
    [InlineData("999999999", "999.9M", "999.9M", "9.999e8", "9.999e8")]
    [InlineData("1000000000", "1B", "1.000B", "1e9", "1.000e9")]
    [InlineData("2e15", "2Qa", "2.000Qa", "2e15", "2.000e15")]
    [InlineData("1e305", "100C", "100.0C", "1e305", "1.000e305")]
    [InlineData("1e308", "100Uc", "100.0Uc", "1e308", "1.000e308")]
    [InlineData("1e309", "1e309", "1.000e309", "1e309", "1.000e309")]
    public void Shortens_amounts(string amount, string standard, string standardLong, string scientific, string scientificLong)
    {
        BigInteger number = new(amount);
        Assert.Equal(standard, BigIntegerUtil.AbbreviateStandardNotation(number, 4, true));
        Assert.Equal(standardLong, BigIntegerUtil.AbbreviateStandardNotation(number, 4, false));
        Assert.Equal(scientific, BigIntegerUtil.AbbreviateScientificNotation(number, 3, true));
        Assert.Equal(scientificLong, BigIntegerUtil.AbbreviateScientificNotation(number, 3, false));
    }

    [Fact]
    public void Follows_the_players_choice_of_notation()
    {
        using var world = new World();
        // The setting is read from the current user, so one with game settings has to be in place
        // before Abbreviate is called.
        UserManager.instance.SetUser(new UserModel { gameSettings = new() });
        // The 3 counts the digits after the first one in both notations, so the standard text here
        // has four.
        Assert.Equal("123.4M", BigIntegerUtil.Abbreviate(123456789, 3, true));
        UserGameSettingsManager.instance.scientificNotation = true;
        Assert.Equal("1.234e8", BigIntegerUtil.Abbreviate(123456789, 3, true));
        Assert.Equal("0", BigIntegerUtil.Abbreviate(null, 3, true));
    }

    /// <summary>
    /// Decimals beyond the wanted places are cut, so two thirds give 66. 1e40 does not fit a float,
    /// so the division must happen before the conversion. A result too large for a float becomes
    /// float.MaxValue.
    /// </summary>
    [Theory]
    [InlineData("1", "3", 2, 33.33f)]
    [InlineData("2", "3", 0, 66f)]
    [InlineData("3", "2", 1, 150f)]
    [InlineData("1e40", "4e40", 0, 25f)]
    [InlineData("1e60", "1", 0, float.MaxValue)]
    public void Gives_the_share_of_one_amount_in_another(string numerator, string denominator, int places, float percent) =>
        Assert.Equal(percent, BigIntegerUtil.CalculatePercent(new(numerator), new(denominator), places));

    [Fact]
    public void A_share_of_nothing_is_zero_and_logged()
    {
        using var log = new LogCapture();
        // A zero denominator gives 0 and one log line instead of an exception.
        Assert.Equal(0f, BigIntegerUtil.CalculatePercent(5, 0, 2));
        Assert.Equal(["Error: dividing BigInteger by zero, not cool."], log.Lines);
    }
}
