using System.Globalization;
using System.Runtime.CompilerServices;
using Exact = System.Numerics.BigInteger;

namespace Quillfen;

/// <summary>
/// The signed integer of unlimited size that holds every amount of the game. What fits a long is kept in one and
/// costs no memory; only larger values use the platform's big integer. An amount that may be missing is a
/// <c>BigInteger?</c>: it can be compared for equality, and every other operation on a missing one raises an error.
/// </summary>
public readonly struct BigInteger : IEquatable<BigInteger>, IComparable<BigInteger>
{
    // Far beyond any amount in play, and small enough that a hostile text cannot keep the game busy.
    const int MAX_EXPONENT = 100_000;

    // Large is null as long as the value fits small. The two fit into two registers: sums of small amounts are two to four
    // times as fast as with the platform's integer as a field, for a little more memory where an amount is large.
    readonly long m_small;
    readonly Large? m_large;

    sealed class Large(Exact value)
    {
        public readonly Exact Value = value;
    }

    public BigInteger(long value) => m_small = value;

    public BigInteger(ulong value) => this = From(value);

    /// <summary>Reads decimal digits ("-1500") or the scientific form ("1.2e5").</summary>
    public BigInteger(string digits) : this(digits, 10) { }

    public BigInteger(string digits, int radix)
    {
        var text = digits.ToLowerInvariant();
        this = text.Contains('e') ? ReadScientific(text) : ReadDigits(text, radix);
    }

    /// <summary>The value of the bytes, most significant first, without a sign.</summary>
    public BigInteger(byte[] bytes) => this = From(new Exact(bytes, isUnsigned: true, isBigEndian: true));

    BigInteger(Exact value) => m_large = new Large(value);

    static BigInteger From(Exact value) =>
        value.GetBitLength() < 64 ? new BigInteger((long)value) : new BigInteger(value);

    public static implicit operator BigInteger(int value) => new((long)value);
    public static implicit operator BigInteger(uint value) => new((long)value);
    public static implicit operator BigInteger(long value) => new(value);
    public static implicit operator BigInteger(ulong value) => new(value);

    public BigInteger Clone() => this;

    public bool IsZero => m_small == 0 && m_large is null;
    public bool IsNegative => m_small < 0 || m_large?.Value.Sign < 0;
    public string Value => ToString();

    /// <summary>How many bits the value takes.</summary>
    internal int BitLength => (int)ToExact().GetBitLength();

    bool IsSmall => m_large is null;
    Exact ToExact() => m_large is null ? m_small : m_large.Value;

    // ---- Arithmetic ----

    public static BigInteger operator +(BigInteger leftSide, BigInteger rightSide)
    {
        if (leftSide.IsSmall && rightSide.IsSmall)
        {
            var sum = unchecked(leftSide.m_small + rightSide.m_small);
            // It overflowed when both operands have the sign that the sum lacks.
            if (((leftSide.m_small ^ sum) & (rightSide.m_small ^ sum)) >= 0)
                return new BigInteger(sum);
        }
        return From(leftSide.ToExact() + rightSide.ToExact());
    }

    public static BigInteger operator -(BigInteger leftSide, BigInteger rightSide)
    {
        if (leftSide.IsSmall && rightSide.IsSmall)
        {
            var difference = unchecked(leftSide.m_small - rightSide.m_small);
            if (((leftSide.m_small ^ rightSide.m_small) & (leftSide.m_small ^ difference)) >= 0)
                return new BigInteger(difference);
        }
        return From(leftSide.ToExact() - rightSide.ToExact());
    }

    public static BigInteger operator *(BigInteger leftSide, BigInteger rightSide)
    {
        if (leftSide.IsSmall && rightSide.IsSmall)
        {
            var high = Math.BigMul(leftSide.m_small, rightSide.m_small, out var low);
            if (high == low >> 63)
                return new BigInteger(low);
        }
        return From(leftSide.ToExact() * rightSide.ToExact());
    }

    /// <summary>The quotient, truncated toward zero.</summary>
    public static BigInteger operator /(BigInteger leftSide, BigInteger rightSide)
    {
        // The smallest long divided by -1 fits no long.
        if (leftSide.IsSmall && rightSide.IsSmall && rightSide.m_small != -1)
            return new BigInteger(leftSide.m_small / rightSide.m_small);
        return From(leftSide.ToExact() / rightSide.ToExact());
    }

    public static BigInteger operator -(BigInteger value) => 0 - value;
    public static BigInteger operator ++(BigInteger value) => value + 1;
    public static BigInteger operator --(BigInteger value) => value - 1;

    public static BigInteger operator %(BigInteger leftSide, BigInteger rightSide) => From(leftSide.ToExact() % rightSide.ToExact());
    public static BigInteger operator &(BigInteger leftSide, BigInteger rightSide) => From(leftSide.ToExact() & rightSide.ToExact());
    public static BigInteger operator |(BigInteger leftSide, BigInteger rightSide) => From(leftSide.ToExact() | rightSide.ToExact());
    public static BigInteger operator ^(BigInteger leftSide, BigInteger rightSide) => From(leftSide.ToExact() ^ rightSide.ToExact());
    public static BigInteger operator ~(BigInteger value) => From(~value.ToExact());
    public static BigInteger operator <<(BigInteger value, int count) => From(value.ToExact() << count);
    public static BigInteger operator >>(BigInteger value, int count) => From(value.ToExact() >> count);

    public static BigInteger Add(BigInteger? leftSide, BigInteger? rightSide) => Left(leftSide) + Right(rightSide);
    public static BigInteger Subtract(BigInteger? leftSide, BigInteger? rightSide) => Left(leftSide) - Right(rightSide);
    [OverloadResolutionPriority(1)] // A whole number must not lose digits as a float.
    public static BigInteger Multiply(BigInteger? leftSide, BigInteger? rightSide) => Left(leftSide) * Right(rightSide);
    public static BigInteger Divide(BigInteger? leftSide, BigInteger? rightSide) => Left(leftSide) / Right(rightSide);
    public static BigInteger Negate(BigInteger? leftSide) => -Left(leftSide);
    public static BigInteger Increment(BigInteger? leftSide) => Left(leftSide) + 1;
    public static BigInteger Decrement(BigInteger? leftSide) => Left(leftSide) - 1;

    public static BigInteger Abs(BigInteger? leftSide)
    {
        var value = Left(leftSide);
        return value.IsNegative ? -value : value;
    }

    /// <summary>The value times a factor of which two decimals count (0.999 is taken as 0.99), truncated toward zero.</summary>
    public static BigInteger Multiply(BigInteger? leftSide, float factor) => Left(leftSide) * Hundredths(factor) / 100;

    /// <summary>The hundredths in the factor as it is written: 28 for 0.289 and 29 for 0.29, though its bits lie just below.</summary>
    internal static BigInteger Hundredths(float factor)
    {
        // Below 65536 a float tells all hundredths apart, so no text is needed: either the factor is written with
        // two decimals at most, and then the nearest hundredth leads back to it, or cutting it off is right.
        if (Math.Abs(factor) < 65536)
        {
            var exact = factor * 100.0;
            var nearest = Math.Round(exact);
            return (long)((float)(nearest / 100) == factor ? nearest : exact);
        }
        var text = factor.ToString(CultureInfo.InvariantCulture);
        return text.Contains('E') ? new BigInteger(text) * 100 : new BigInteger(text + "e2");
    }

    // ---- Missing operands ----
    // Without these the language would answer an operation on a missing amount with null, or "less than" with false.

    public static BigInteger operator +(BigInteger? leftSide, BigInteger? rightSide) => Add(leftSide, rightSide);
    public static BigInteger operator -(BigInteger? leftSide, BigInteger? rightSide) => Subtract(leftSide, rightSide);
    public static BigInteger operator *(BigInteger? leftSide, BigInteger? rightSide) => Multiply(leftSide, rightSide);
    public static BigInteger operator /(BigInteger? leftSide, BigInteger? rightSide) => Divide(leftSide, rightSide);
    public static BigInteger operator -(BigInteger? leftSide) => Negate(leftSide);
    public static bool operator <(BigInteger? leftSide, BigInteger? rightSide) => Left(leftSide) < Right(rightSide);
    public static bool operator >(BigInteger? leftSide, BigInteger? rightSide) => Left(leftSide) > Right(rightSide);
    public static bool operator <=(BigInteger? leftSide, BigInteger? rightSide) => Compare(leftSide, rightSide) <= 0;
    public static bool operator >=(BigInteger? leftSide, BigInteger? rightSide) => Compare(leftSide, rightSide) >= 0;

    static BigInteger Left(BigInteger? leftSide) => leftSide ?? throw new ArgumentNullException(nameof(leftSide));
    static BigInteger Right(BigInteger? rightSide) => rightSide ?? throw new ArgumentNullException(nameof(rightSide));

    // ---- Comparison ----

    public static bool operator ==(BigInteger leftSide, BigInteger rightSide) => leftSide.Equals(rightSide);
    public static bool operator !=(BigInteger leftSide, BigInteger rightSide) => !leftSide.Equals(rightSide);
    public static bool operator <(BigInteger leftSide, BigInteger rightSide) => leftSide.CompareTo(rightSide) < 0;
    public static bool operator >(BigInteger leftSide, BigInteger rightSide) => leftSide.CompareTo(rightSide) > 0;
    public static bool operator <=(BigInteger leftSide, BigInteger rightSide) => leftSide.CompareTo(rightSide) <= 0;
    public static bool operator >=(BigInteger leftSide, BigInteger rightSide) => leftSide.CompareTo(rightSide) >= 0;

    /// <summary>-1, 0 or 1. Two missing values are equal, one missing value is an error.</summary>
    public static int Compare(BigInteger? leftSide, BigInteger? rightSide) =>
        leftSide is null && rightSide is null ? 0 : Left(leftSide).CompareTo(Right(rightSide));

    public int CompareTo(BigInteger other)
    {
        if (m_large is null && other.m_large is null)
            return m_small.CompareTo(other.m_small);
        // A large value lies beyond every small one, so its sign alone decides.
        if (other.m_large is null)
            return m_large!.Value.Sign;
        if (m_large is null)
            return -other.m_large.Value.Sign;
        return Math.Sign(m_large.Value.CompareTo(other.m_large.Value));
    }

    public bool Equals(BigInteger other) =>
        m_small == other.m_small && (m_large == other.m_large || m_large?.Value == other.m_large?.Value);

    /// <summary>Comparing an amount with anything but an amount is a mistake of the caller and raises a cast error.</summary>
    public override bool Equals(object? obj) => obj is not null && Equals((BigInteger)obj);

    public override int GetHashCode() => m_large is null ? m_small.GetHashCode() : m_large.Value.GetHashCode();

    // ---- Smaller integers: an overflow error when the value does not fit ----

    public static short ToInt16(BigInteger? value) => (short)Whole(value);
    public static ushort ToUInt16(BigInteger? value) => (ushort)Whole(value);
    public static int ToInt32(BigInteger? value) => (int)Whole(value);
    public static uint ToUInt32(BigInteger? value) => (uint)Whole(value);
    public static long ToInt64(BigInteger? value) => (long)Whole(value);
    public static ulong ToUInt64(BigInteger? value) => (ulong)Whole(value);

    static Exact Whole(BigInteger? value) => (value ?? throw new ArgumentNullException(nameof(value))).ToExact();

    // ---- Text ----

    public override string ToString() =>
        m_large is null ? m_small.ToString(CultureInfo.InvariantCulture) : m_large.Value.ToString(CultureInfo.InvariantCulture);

    /// <summary>The digits in another radix; only radix 10 shows a sign.</summary>
    public string ToString(int radix)
    {
        if (radix is < 2 or > 36)
            throw new ArgumentOutOfRangeException(nameof(radix));
        if (radix == 10)
            return ToString();

        var digits = new Stack<char>();
        var rest = Exact.Abs(ToExact());
        do
        {
            rest = Exact.DivRem(rest, radix, out var digit);
            digits.Push("0123456789abcdefghijklmnopqrstuvwxyz"[(int)digit]);
        }
        while (!rest.IsZero);
        return string.Concat(digits);
    }

    public string ToHexString() => ToString(16);

    static BigInteger ReadDigits(string digits, int radix)
    {
        var first = digits[0] == '-' ? 1 : 0;
        if (digits.AsSpan(first).ContainsAnyExceptInRange('0', (char)('0' + Math.Min(radix, 10) - 1)))
            throw new ArgumentOutOfRangeException(nameof(digits));

        if (digits.Length > 18)
            return From(radix == 10 ? Exact.Parse(digits, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture) : ReadLong(digits, first, radix));

        long value = 0;
        foreach (var digit in digits.AsSpan(first))
            value = value * radix + (digit - '0');
        return first == 1 ? -value : value;
    }

    static Exact ReadLong(string digits, int first, int radix)
    {
        Exact value = 0;
        foreach (var digit in digits.AsSpan(first))
            value = value * radix + (digit - '0');
        return first == 1 ? -value : value;
    }

    static BigInteger ReadScientific(string text)
    {
        var pieces = text.Replace("+", "").Split('e');
        BigInteger exponent = pieces.Length == 2 ? ReadDigits(pieces[1], 10) : MAX_EXPONENT + 1;
        if (Abs(exponent) > MAX_EXPONENT)
            throw new FormatException("Incorrect format of big integer scientific notation conversion: " + text);

        var mantissa = pieces[0].Split('.');
        if (mantissa.Length > 2)
            throw new FormatException("Float portion is incorrect: " + text);
        if (mantissa.Length == 2)
            exponent -= mantissa[1].Length;

        var digits = ReadDigits(string.Concat(mantissa), 10);
        var power = From(Exact.Pow(10, ToInt32(Abs(exponent))));
        return exponent.IsNegative ? digits / power : digits * power;
    }
}
