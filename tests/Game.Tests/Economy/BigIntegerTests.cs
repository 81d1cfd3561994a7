/*
 * Checks the game's own BigInteger against written examples and against System.Numerics, which
 * serves as the exact reference. The tests cover reading texts, arithmetic, multiplying by a
 * float, missing operands, overflow, other radixes and memory use. Random tests use fixed seeds,
 * so a failure comes back with the same values on the next run. Values pass between the two number
 * types as decimal text, so the arithmetic test relies on reading and writing being right.
 */
using System.Globalization;
using Xunit;
using Exact = System.Numerics.BigInteger;

namespace Quillfen.Tests;

public class BigIntegerTests
{
    /// <summary>
    /// Without an exponent, only digits after an optional minus are read. With one, a plus sign and
    /// a fraction are allowed as well. What remains behind the point is cut off, not rounded:
    /// 1.25e1 is 12.5 and gives 12, and 5e-3 gives 0. Zero has no sign, so -0 is written as 0.
    /// </summary>
    [Theory]
    [InlineData("0", "0")]
    [InlineData("-0", "0")]
    [InlineData("000", "0")]
    [InlineData("-", "0")]
    [InlineData("007", "7")]
    [InlineData("-12", "-12")]
    [InlineData("9223372036854775807", "9223372036854775807")]
    [InlineData("-9223372036854775809", "-9223372036854775809")]
    [InlineData("0000000000000000000000000012", "12")]
    [InlineData("1E3", "1000")]
    [InlineData("1e+3", "1000")]
    [InlineData("1.2e5", "120000")]
    [InlineData("2.5E+3", "2500")]
    [InlineData("-1.50e2", "-150")]
    [InlineData("1.e3", "1000")]
    [InlineData(".5e1", "5")]
    [InlineData("+7e0", "7")]
    [InlineData("1.25e1", "12")]
    [InlineData("5e-3", "0")]
    [InlineData("1e30", "1000000000000000000000000000000")]
    public void Reads_digits_and_scientific_texts(string text, string expected) =>
        Assert.Equal(expected, new BigInteger(text).ToString());

    /// <summary>
    /// The plus in +12 is refused, although +7e0 is accepted, because only scientific texts may
    /// carry it. The Arabic digit three is refused too, so a check with char.IsDigit would be too
    /// wide. A huge exponent fails at once instead of building a number with a billion digits. The
    /// message for 1E2e3 shows the text in lower case.
    /// </summary>
    [Theory]
    [InlineData("12a", typeof(ArgumentOutOfRangeException), "digits")]
    [InlineData("+12", typeof(ArgumentOutOfRangeException), "digits")]
    [InlineData(" 12", typeof(ArgumentOutOfRangeException), "digits")]
    [InlineData("1,000", typeof(ArgumentOutOfRangeException), "digits")]
    [InlineData("٣", typeof(ArgumentOutOfRangeException), "digits")]
    [InlineData("", typeof(IndexOutOfRangeException), "")]
    [InlineData("5e", typeof(IndexOutOfRangeException), "")]
    [InlineData("e5", typeof(IndexOutOfRangeException), "")]
    [InlineData("1E2e3", typeof(FormatException), "Incorrect format of big integer scientific notation conversion: 1e2e3")]
    [InlineData("1.2.3e4", typeof(FormatException), "Float portion is incorrect: 1.2.3e4")]
    [InlineData("1e999999999", typeof(FormatException), "Incorrect format of big integer scientific notation conversion: 1e999999999")]
    public void Refuses_texts_that_are_no_amount(string text, Type error, string message)
    {
        // Assert.Throws wants exactly this type; a derived exception would fail the test.
        Exception raised = Assert.Throws(error, () => new BigInteger(text));
        Assert.Contains(message, raised.Message);
    }

    [Fact]
    public void Agrees_with_exact_arithmetic_on_random_values()
    {
        var random = new Random(20_260_101);
        for (int i = 0; i < 20_000; i++)
        {
            // Building both from text keeps the two libraries apart and sends every random value
            // through the parser.
            Exact a = RandomValue(random), b = RandomValue(random);
            BigInteger x = new(a.ToString()), y = new(b.ToString());

            Assert.Equal((a + b).ToString(), (x + y).ToString());
            Assert.Equal((a - b).ToString(), (x - y).ToString());
            Assert.Equal((a * b).ToString(), (x * y).ToString());
            // Small powers of two minus 1 or 2 can give zero, for example 1 - 1, and the reference
            // would throw. Both sides cut quotients towards zero, so -7 / 2 is -3.
            if (!b.IsZero)
                Assert.Equal((a / b).ToString(), (x / y).ToString());
            Assert.Equal((-a).ToString(), (-x).ToString());
            // CompareTo promises only a sign, while the game's Compare has to return exactly -1, 0
            // or 1.
            Assert.Equal(Math.Sign(a.CompareTo(b)), BigInteger.Compare(x, y));
            // A value has one form however it came about, or equality would fail.
            Assert.True(x + y - y == x && (x + y - y).GetHashCode() == x.GetHashCode());
        }
    }

    // Half of the values lie around the powers of two where a long ends or a carry starts.
    static Exact RandomValue(Random random)
    {
        // The first kind is 2^0 to 2^129 plus -2 to 2, so it includes 2^63 - 1 and 2^63 + 1. The
        // second multiplies a random long by a power of up to 19 of a number below 1000, giving
        // values of up to about 250 bits.
        Exact value = random.Next(2) == 0
            ? Exact.Pow(2, random.Next(130)) + random.Next(-2, 3)
            : new Exact(random.NextInt64()) * Exact.Pow(random.Next(1, 1000), random.Next(20));
        return random.Next(2) == 0 ? value : -value;
    }

    /// <summary>
    /// The factor is cut to two decimals first and the product is cut afterwards: 1000 times 0.999
    /// is 1000 times 0.99, so 990, and 999 times 0.25 is 249.75, so 249. The decimals are those of
    /// the factor's text. The float 0.29 lies slightly below 0.29, yet 100 times it must give 29,
    /// and 65536.01 must count its final 1 although the nearest float is 65536.0078125.
    /// </summary>
    [Theory]
    [InlineData("250", 1.5f, "375")]
    [InlineData("999", 0.25f, "249")]
    [InlineData("10", -0.5f, "-5")]
    [InlineData("-7", 0.5f, "-3")]
    [InlineData("1000", 0.999f, "990")]
    [InlineData("100", 0.29f, "29")]
    [InlineData("100", 1.1f, "110")]
    [InlineData("1000000000000000000000", 2f, "2000000000000000000000")]
    [InlineData("100", 65536.01f, "6553601")]
    [InlineData("3", 1e20f, "300000000000000000000")]
    [InlineData("100000", 0.00001f, "0")]
    public void Multiplies_by_the_two_written_decimals_of_a_factor(string value, float factor, string expected) =>
        Assert.Equal(expected, BigInteger.Multiply(new BigInteger(value), factor).ToString());

    [Fact]
    public void Cuts_a_factor_off_where_its_text_would_be_cut_off()
    {
        var random = new Random(7);
        for (int i = 0; i < 200_000; i++)
        {
            // Even rounds take hundredths between -90000 and 90000, where the binary value often
            // lies just beside the written one. Odd rounds take sizes from 0.0001 to 100000 with
            // many decimals.
            float factor = i % 2 == 0 ? random.Next(-9_000_000, 9_000_000) / 100f : (float)Math.Pow(10, random.NextDouble() * 9 - 4);
            // The shortest text that reads back as the same float, held as a decimal, is free of
            // binary rounding errors.
            decimal shortest = decimal.Parse(factor.ToString(CultureInfo.InvariantCulture), NumberStyles.Float, CultureInfo.InvariantCulture);
            // Multiplying 100 by the factor shows its cut hundredths as a whole number; the cast
            // to long cuts towards zero, also for negative factors.
            Assert.Equal(((long)(shortest * 100)).ToString(), BigInteger.Multiply(100, factor).ToString());
        }
    }

    [Fact]
    public void A_missing_amount_can_only_be_compared_for_equality()
    {
        BigInteger? missing = null;
        BigInteger? five = 5;
        Assert.True(missing == null);
        Assert.False(missing == 0);
        Assert.False(five.Equals(missing));
        // Two missing amounts compare as equal, whereas one missing amount beside a real one
        // throws, as a case below shows.
        Assert.Equal(0, BigInteger.Compare(missing, missing));

        (string Name, Func<object> Use)[] cases =
        [
            ("leftSide", () => missing + 1),
            ("rightSide", () => five - missing),
            ("rightSide", () => 2 * missing),
            ("leftSide", () => missing / five),
            ("leftSide", () => -missing),
            ("leftSide", () => missing < 5),
            ("rightSide", () => five >= missing),
            ("rightSide", () => BigInteger.Compare(5, missing)),
            ("leftSide", () => BigInteger.Multiply(missing, 0.5f)),
            ("value", () => BigInteger.ToInt32(missing)),
        ];
        // The parameter name tells which operand was missing, so each case also proves that the
        // right side is reported.
        foreach ((string name, Func<object> use) in cases)
            Assert.Equal(name, Assert.Throws<ArgumentNullException>(use).ParamName);
    }

    [Fact]
    public void Reports_what_has_no_answer()
    {
        Assert.Equal(int.MaxValue, BigInteger.ToInt32(2147483647));
        Assert.Throws<OverflowException>(() => BigInteger.ToInt32(2147483648));
        Assert.Throws<OverflowException>(() => BigInteger.ToInt32(new BigInteger("-1e30")));
        // Division by zero is checked once with a value that fits a long and once with one that
        // does not; both must fail alike.
        Assert.Throws<DivideByZeroException>(() => (BigInteger)7 / 0);
        Assert.Throws<DivideByZeroException>(() => new BigInteger("1e30") / 0);
        // Comparing with a foreign type throws instead of returning false, so amounts must not be
        // mixed with other types in collections that call Equals.
        Assert.Throws<InvalidCastException>(() => ((BigInteger)7).Equals("7"));
    }

    /// <summary>
    /// Only radix 10 writes the sign; -255 in radix 16 gives ff. The last value is 2^128 - 1, well
    /// beyond a long.
    /// </summary>
    [Theory]
    [InlineData("-255", 16, "ff")]
    [InlineData("0", 2, "0")]
    [InlineData("-255", 10, "-255")]
    [InlineData("340282366920938463463374607431768211455", 36, "f5lxx1zz5pnorynqglhzmsp33")]
    public void Writes_other_radixes(string value, int radix, string expected) =>
        Assert.Equal(expected, new BigInteger(value).ToString(radix));

    [Fact]
    public void Small_amounts_take_no_memory()
    {
        Play(); // The first call may load types.
        // The counter belongs to the current thread, so tests running beside this one cannot
        // disturb it.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Play();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        static void Play()
        {
            // Each round gives about 0.75 * sum + 0.25 * i, so sum never exceeds i and stays below
            // 1000. The loop therefore uses every operator, and the float factor too, on small
            // amounts only; a single allocation in any of them fails the test.
            BigInteger sum = 0;
            for (int i = 1; i < 1000; i++)
                sum = BigInteger.Multiply((sum + i) * 3 / 2 - i, 0.5f);
        }
    }
}
