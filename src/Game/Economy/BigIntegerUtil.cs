/*
 * Turns big amounts into short display texts, and works out percentages and doubles from them.
 * Abbreviate picks the notation by the player's setting. Both notations put the minus sign aside,
 * work on the string of decimal digits, print short numbers in full with commas and let Mantissa
 * cut the rest. Standard notation hands over to the scientific one when the suffixes run out.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Amounts as the short texts that the screens show: "999,999", "1.234M" or "1.234e6". They never round up.</summary>
public static class BigIntegerUtil
{
    public const int SCIENTIFIC_NOTATION_REQUIRED_LENGTH = 7;
    /// <summary>
    /// Also the offset into s_suffixes, whose first entry belongs to this length: raised to 10, it
    /// would label billions with M.
    /// </summary>
    public const int STANDARD_NOTATION_REQUIRED_LENGTH = 7;

    // Each stands for three lengths of a number; the first for 7 to 9 digits.
    static readonly string[] s_suffixes =
        ("M B T Qa Qi Sx Sp Oc No " +
         "Dc Ud Dd Td Qad Qid Sxd Spd Ocd Nod " +
         "Vg Uvg Dvg Tvg Qavg Qivg Sxvg Spvg Ocvg Novg " +
         "Tg Utg Dtg Ttg Qatg Qitg Sxtg Sptg Octg Notg " +
         "Qag Uqag Dqag Tqag Qaqag Qiqag Sxqag Spqag Ocqag Noqag " +
         "Qig Uqig Dqig Tqig Qaqig Qiqig Sxqig Spqig Ocqig Noqig " +
         "Sxg Usxg Dsxg Tsxg Qasxg Qisxg Sxsxg Spsxg Ocsxg Nosxg " +
         "Spg Uspg Dspg Tspg Qaspg Qispg Sxspg Spspg Ocspg Nospg " +
         "Ocg Uocg Docg Tocg Qaocg Qiocg Sxocg Spocg Ococg Noocg " +
         "Nog Unog Dnog Tnog Qanog Qinog Sxnog Spnog Ocnog Nonog " +
         "C Uc").Split(' ');

    /// <summary>
    /// The last length that has a suffix: 101 suffixes give 7 + 303 - 1 = 309 digits. It must stay
    /// below s_suffixes, as static fields are initialised in the order of the text.
    /// </summary>
    static readonly int s_longestWithSuffix = STANDARD_NOTATION_REQUIRED_LENGTH + s_suffixes.Length * 3 - 1;

    /// <summary>The amount in the notation that the player chose.</summary>
    public static string Abbreviate(BigInteger? number, int placesAfterDecimal = 3, bool trimTrailingZeros = true) =>
        UserGameSettingsManager.instance.scientificNotation
            ? AbbreviateScientificNotation(number, placesAfterDecimal, trimTrailingZeros)
            : AbbreviateStandardNotation(number, placesAfterDecimal + 1, trimTrailingZeros);

    /// <summary>"12.34M": placesToShow counts all digits, at least 3.</summary>
    public static string AbbreviateStandardNotation(BigInteger? number, int placesToShow, bool trimTrailingZeros)
    {
        if (number is not { } amount)
            return "0";
        if (amount.IsNegative)
            return "-" + AbbreviateStandardNotation(-amount, placesToShow, trimTrailingZeros);

        var digits = amount.ToString();
        // At most six digits pass here, so the conversion to a long cannot overflow.
        if (digits.Length < STANDARD_NOTATION_REQUIRED_LENGTH)
            return StringUtil.AddCommasAtThousands(BigInteger.ToInt64(amount));
        // One less, as the scientific form counts only the digits after the point: 4 shown digits
        // become 3 places.
        if (digits.Length > s_longestWithSuffix)
            return AbbreviateScientificNotation(amount, placesToShow - 1, trimTrailingZeros);

        // Digits before the point, 1 to 3. Eight digits leave 2, so 12345678 with 4 places gives
        // 12.34 and M; nine leave 0, which stands for 3.
        var whole = digits.Length % 3 == 0 ? 3 : digits.Length % 3;
        return Mantissa(digits, whole, placesToShow, trimTrailingZeros) + GetAbbreviation(digits.Length);
    }

    public static string AbbreviateScientificNotation(BigInteger? number, int placesAfterDecimal, bool trimTrailingZeros)
    {
        if (number is not { } amount)
            return "0";
        if (amount.IsNegative)
            return "-" + AbbreviateScientificNotation(-amount, placesAfterDecimal, trimTrailingZeros);

        var digits = amount.ToString();
        if (digits.Length < SCIENTIFIC_NOTATION_REQUIRED_LENGTH)
            return StringUtil.AddCommasAtThousands(BigInteger.ToInt64(amount));
        // The exponent counts the digits after the first: 1234567 has 7 digits and gives 1.234e6.
        return Mantissa(digits, 1, placesAfterDecimal + 1, trimTrailingZeros) + "e" + (digits.Length - 1);
    }

    static string Mantissa(string digits, int whole, int places, bool trimTrailingZeros)
    {
        // Whole digits are never dropped and no bare point is left: 123456789 with 3 places gives
        // 123.
        if (places <= whole)
            return digits[..whole];
        var mantissa = digits[..whole] + "." + digits[whole..Math.Min(places, digits.Length)];
        return trimTrailingZeros ? StringUtil.TrimTrailingZeroes(mantissa) : mantissa;
    }

    /// <summary>All suffixes, from millions on.</summary>
    public static IReadOnlyList<string> suffixes => s_suffixes;

    /// <summary>The suffix for a number of that many digits.</summary>
    public static string GetAbbreviation(int numberLength) =>
        numberLength < STANDARD_NOTATION_REQUIRED_LENGTH ? "" : s_suffixes[(numberLength - STANDARD_NOTATION_REQUIRED_LENGTH) / 3];

    /// <summary>100 x numerator / denominator, cut off after the decimal places.</summary>
    public static float CalculatePercent(BigInteger numerator, BigInteger denominator, int decimalPlaces)
    {
        if (denominator.IsZero)
        {
            Log.Error("dividing BigInteger by zero, not cool.");
            return 0;
        }
        var percent = numerator * 100;
        float scale = 1;
        // Scaling before the integer division saves the decimals: 1 of 3 with 2 places is 10000 /
        // 3 = 3333, and 3333 / 100 gives 33.33.
        for (var i = 0; i < decimalPlaces; i++)
        {
            percent *= 10;
            scale *= 10;
        }
        var value = float.Parse((percent / denominator).ToString(), CultureInfo.InvariantCulture);
        // A value too big for a float parses as infinity; the largest float takes its place before
        // the scale is divided out.
        return (float.IsFinite(value) ? value : float.MaxValue) / scale;
    }

    /// <summary>
    /// A value beyond the range of a double comes back as infinity.
    /// </summary>
    public static double SlowConvertToDouble(BigInteger value) => double.Parse(value.ToString(), CultureInfo.InvariantCulture);
}
