using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Quillfen;

/// <summary>Numbers, prices and lists as the texts that the screens show.</summary>
public static class StringUtil
{
    const decimal K = 1_000;
    const decimal M = 1_000_000;
    const decimal G = 1_000_000_000;

    static readonly char[] TRAILING_ZEROES_ARRAY = ['0'];
    static readonly StringBuilder obfuscationSB = new();

    public static string AddCommasAtThousands(long value) => value.ToString("n0", CultureInfo.InvariantCulture);

    /// <summary>1,234 as "1.23K". The shown number never exceeds the real one.</summary>
    public static string AbbreviateNumber(int value, int precisionDigits, bool trimZeroPrecision)
    {
        if (value == 0)
            return "0";

        (decimal unit, string suffix) = (decimal)value switch
        {
            >= G => (G, "G"),
            >= M => (M, "M"),
            >= K => (K, "K"),
            _ => (1, ""),
        };
        var text = RoundDown(value / unit, precisionDigits).ToString("N" + precisionDigits, CultureInfo.InvariantCulture);
        if (precisionDigits >= 1 && trimZeroPrecision)
            text = text.TrimEnd('0').TrimEnd('.');
        return text + suffix;
    }

    /// <summary>
    /// How the game writes that something changes by so many percent: "x3" where at least twice as much comes out, "+50%" or "-10%" where less does,
    /// and "÷10,000" where hardly anything is left. What is no number stays as it is.
    /// </summary>
    public static string FormatChange(string percent, bool isLess = false)
    {
        if (!decimal.TryParse(percent, NumberStyles.Number, CultureInfo.InvariantCulture, out var change))
            return percent;
        if (isLess)
            change = -change;
        return change >= 100 ? "x" + FormatFactor(1 + change / 100)
            : change is <= -99.9m and > -100 ? "÷" + FormatFactor(100 / (100 + change))
            : change.ToString("+0.##;-0.##;0", CultureInfo.InvariantCulture) + "%";
    }

    /// <summary>Decimal places of large factors only say how they were worked out.</summary>
    static string FormatFactor(decimal factor)
    {
        if (factor < 1_000_000)
            return factor.ToString(factor < 1000 ? "#,##0.##" : "#,##0", CultureInfo.InvariantCulture);
        var places = RoundFactor(factor.ToString("0", CultureInfo.InvariantCulture).Length - 4);
        return BigIntegerUtil.Abbreviate(new((Math.Round(factor / places) * places).ToString("0", CultureInfo.InvariantCulture)));
    }

    /// <summary>How likely something is, from 0 to 1, as "25%", "2.5%" or "0.25%".</summary>
    public static string FormatChance(float chance) =>
        (chance * 100).ToString(chance >= 0.1f ? "0" : chance >= 0.01f ? "0.#" : "0.##", CultureInfo.InvariantCulture) + "%";

    /// <summary>Rounds toward negative infinity; negative places round to tens, hundreds and so on.</summary>
    public static decimal RoundDown(decimal number, int places)
    {
        var factor = RoundFactor(places);
        return Math.Floor(number * factor) / factor;
    }

    /// <summary>10 to the power of the places.</summary>
    public static decimal RoundFactor(int places)
    {
        decimal factor = 1;
        for (var i = 0; i < Math.Abs(places); i++)
            factor = places > 0 ? factor * 10 : factor / 10;
        return factor;
    }

    [return: NotNullIfNotNull(nameof(str))]
    public static string? FirstLetterToUpper(string? str) =>
        str is null ? null : str.Length < 2 ? str.ToUpperInvariant() : char.ToUpperInvariant(str[0]) + str[1..];

    /// <summary>"1.50" becomes "1.5" and "2.000" becomes "2", but "100" stays.</summary>
    public static string TrimTrailingZeroes(string str)
    {
        if (!str.Contains('.'))
            return str;
        var trimmed = str.TrimEnd(TRAILING_ZEROES_ARRAY);
        return trimmed.IndexOf('.') == trimmed.Length - 1 ? trimmed[..^1] : trimmed;
    }

    /// <summary>An id of the device's language and kind, the time in seconds, and chance.</summary>
    public static string GenerateUID()
    {
        var language = StableHash(CultureInfo.CurrentUICulture.EnglishName);
        var device = StableHash(RuntimeInformation.RuntimeIdentifier);
        var seconds = (long)Math.Round(DateTime.UtcNow.Ticks / (double)TimeSpan.TicksPerSecond);
        return $"{language:X}-{device:X}-{seconds:X}-{Random.Shared.Next(1_000_000_000):X}";
    }

    // The platform's own hash of a text differs from run to run.
    static int StableHash(string text) => text.Aggregate(17, (hash, letter) => unchecked(hash * 31 + letter));

    public static string FormatPrice(string? code, string price) =>
        code == "USD" && !price.Contains('$') ? "$" + price : price;

    /// <summary>Masks the middle of a text. Only for the main thread, for all calls share one builder.</summary>
    public static string Obfuscate(string? sourceString, char obfuscationChar, int charsToExposeAtStart, int charsToExposeAtEnd)
    {
        if (string.IsNullOrEmpty(sourceString))
            return "";
        var masked = sourceString.Length - charsToExposeAtStart - charsToExposeAtEnd;
        if (masked <= 0)
            return sourceString;
        return obfuscationSB.Clear()
            .Append(sourceString, 0, charsToExposeAtStart)
            .Append(obfuscationChar, masked)
            .Append(sourceString, charsToExposeAtStart + masked, charsToExposeAtEnd)
            .ToString();
    }

    /// <summary>Adds a part to a text, with the substring between them. An empty part or text needs no separator.</summary>
    [return: NotNullIfNotNull(nameof(original))]
    public static string? AppendWithSubstring(string? original, string? append, string substring)
    {
        if (string.IsNullOrEmpty(append))
            return original;
        return string.IsNullOrEmpty(original) ? append : original + substring + append;
    }

    [return: NotNullIfNotNull(nameof(original))]
    public static string? AppendWithNewLines(string? original, string? append, int newlines) =>
        AppendWithSubstring(original, append, new string('\n', Math.Max(newlines, 0)));

    [return: NotNullIfNotNull(nameof(original))]
    public static string? AppendWithSpaces(string? original, string? append, int spaces) =>
        AppendWithSubstring(original, append, new string(' ', Math.Max(spaces, 0)));

    [return: NotNullIfNotNull(nameof(original))]
    public static string? AppendWithCommas(string? original, string? append) => AppendWithSubstring(original, append, ", ");
}
