using System.Runtime.CompilerServices;

namespace Quillfen;

/// <summary>Powers and roots of exact amounts.</summary>
public static class MathBigInteger
{
    // A whole number in the code would fit both forms as well.
    [OverloadResolutionPriority(1)]
    public static BigInteger Pow(BigInteger baseValue, BigInteger exponent)
    {
        BigInteger result = 1;
        for (var rest = BigInteger.ToInt32(exponent); rest > 0; rest >>= 1)
        {
            if ((rest & 1) == 1)
                result *= baseValue;
            if (rest > 1)
                baseValue *= baseValue;
        }
        return result;
    }

    /// <summary>The power of a factor of which two decimals count, truncated once at the end: 1.5 to the power of 3 is 3.</summary>
    public static BigInteger Pow(float baseValue, BigInteger exponent) =>
        Pow(BigInteger.Hundredths(baseValue), exponent) / Pow(100, exponent);

    /// <summary>The largest integer whose square is not above the value.</summary>
    public static BigInteger Sqrt(BigInteger value)
    {
        if (value.IsZero)
            return 0;

        // Newton's steps lead down to the root from any start above it; a close one saves hundreds of steps.
        var root = (BigInteger)1 << ((value.BitLength + 1) / 2);
        while (true)
        {
            var next = (root + value / root) / 2;
            if (next >= root)
                return root;
            root = next;
        }
    }
}
