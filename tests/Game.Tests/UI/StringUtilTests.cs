/*
 * Pins down the text helpers of StringUtil by tables of input and expected output: changes in
 * percent, short numbers, rounding, masking, joining, prices, capitals and ids. Each test calls a
 * static method directly and keeps no state. Only the one for changes needs a World around the
 * call.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class StringUtilTests
{
    [Theory]
    [InlineData("50", false, "+50%")]
    [InlineData("99.5", false, "+99.5%")]
    [InlineData("100", false, "x2")]
    [InlineData("1,150", false, "x12.5")]
    [InlineData("289,850.7", false, "x2,900")]
    [InlineData("-99.99", false, "÷10,000")]
    [InlineData("100", true, "-100%")]
    [InlineData("1,299,999,872", false, "x13M")]
    [InlineData("-20", false, "-20%")]
    [InlineData("20", true, "-20%")]
    [InlineData("-25", true, "+25%")]
    [InlineData("0", true, "0%")]
    [InlineData("more", false, "more")]
    public void A_change_is_a_percentage_up_to_twice_as_much(string percent, bool isLess, string expected)
    {
        using var world = new World(); // Where the player's settings are asked for.
        // A change of p percent is a factor of 1 + p / 100: 1,150 gives x12.5, and -99.99 gives
        // 0.0001, written as ÷10,000. Below +100 it stays a percentage, and isLess turns the sign
        // round. Large factors are rounded, not cut: 289,850.7 makes 2,899.507 and then x2,900.
        // Text that is no number comes back as it was.
        Assert.Equal(expected, StringUtil.FormatChange(percent, isLess));
    }

    /// <summary>
    /// Digits are cut off, so 1,999 without decimals is 1K and never 2K. Trimming drops zeroes at
    /// the end, as in 1K for 1.00K. Zero is "0" even untrimmed, and negative numbers are grouped
    /// instead of abbreviated.
    /// </summary>
    [Theory]
    [InlineData(0, 2, false, "0")]
    [InlineData(999, 2, true, "999")]
    [InlineData(999, 2, false, "999.00")]
    [InlineData(1_000, 2, true, "1K")]
    [InlineData(1_234, 2, true, "1.23K")]
    [InlineData(1_500, 2, false, "1.50K")]
    [InlineData(1_999, 0, false, "1K")]
    [InlineData(100_000, 0, true, "100K")]
    [InlineData(1_999_999, 2, true, "1.99M")]
    [InlineData(2_147_483_647, 2, true, "2.14G")]
    [InlineData(-5_000, 2, true, "-5,000")]
    public void Abbreviates_numbers_without_rounding_up(int value, int digits, bool trim, string expected) =>
        Assert.Equal(expected, StringUtil.AbbreviateNumber(value, digits, trim));

    /// <summary>
    /// Down means towards minus infinity, so -1.001 becomes -1.01. Negative places count to the
    /// left of the point: -2 cuts 1999 to whole hundreds. The numbers are strings because an
    /// attribute can't hold a decimal.
    /// </summary>
    [Theory]
    [InlineData("1.999", 2, "1.99")]
    [InlineData("-1.001", 2, "-1.01")]
    [InlineData("1999", -2, "1900")]
    public void Rounds_down(string number, int places, string expected) =>
        Assert.Equal(decimal.Parse(expected), StringUtil.RoundDown(decimal.Parse(number), places));

    /// <summary>
    /// A point left bare at the end goes too, as 2.000 shows, but not in 1.2.0, which is no number.
    /// </summary>
    [Theory]
    [InlineData("100", "100")]
    [InlineData("1.50", "1.5")]
    [InlineData("2.000", "2")]
    [InlineData("1.2.0", "1.2.")]
    public void Trims_zeroes_after_the_point_only(string text, string expected) =>
        Assert.Equal(expected, StringUtil.TrimTrailingZeroes(text));

    /// <summary>
    /// Three characters stay at each end, so six or fewer leave nothing to mask. The mask keeps the
    /// length: 16 characters get 10 stars.
    /// </summary>
    [Theory]
    [InlineData(null, "")]
    [InlineData("abcdef", "abcdef")]
    [InlineData("abcdefg", "abc*efg")]
    [InlineData("0123456789ABCDEF", "012**********DEF")]
    public void Masks_the_middle(string? text, string expected) =>
        Assert.Equal(expected, StringUtil.Obfuscate(text, '*', 3, 3));

    [Theory]
    [InlineData(null, null, null)]
    [InlineData(null, "a", "a")]
    [InlineData("", "a", "a")]
    [InlineData("a", "", "a")]
    [InlineData("a", "b", "a, b")]
    public void Separates_parts_only_between_them(string? original, string? append, string? expected)
    {
        // One expected text serves all three methods, with the separator exchanged: two line
        // breaks for a count of 2, and nothing at all for a count of -1. Two nulls stay null.
        Assert.Equal(expected, StringUtil.AppendWithCommas(original, append));
        Assert.Equal(expected?.Replace(", ", "\n\n"), StringUtil.AppendWithNewLines(original, append, 2));
        Assert.Equal(expected?.Replace(", ", ""), StringUtil.AppendWithSpaces(original, append, -1));
    }

    /// <summary>
    /// The sign is added only for USD, and only where the price doesn't have it yet.
    /// </summary>
    [Theory]
    [InlineData("USD", "1.99", "$1.99")]
    [InlineData("USD", "$1.99", "$1.99")]
    [InlineData("EUR", "1.99", "1.99")]
    public void Marks_dollar_prices(string code, string price, string expected) =>
        Assert.Equal(expected, StringUtil.FormatPrice(code, price));

    [Theory]
    [InlineData(null, null)]
    [InlineData("", "")]
    [InlineData("a", "A")]
    [InlineData("aBc", "ABc")]
    public void Capitalizes_the_first_letter(string? text, string? expected) =>
        Assert.Equal(expected, StringUtil.FirstLetterToUpper(text));

    [Fact]
    public void Unique_ids_are_four_hexadecimal_fields() =>
        Assert.Matches("^([1-9A-F][0-9A-F]*-|0-){3}([1-9A-F][0-9A-F]*|0)$", StringUtil.GenerateUID());
}
