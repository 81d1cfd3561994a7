using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>
/// Reads the values that content leaves open: texts, numbers, bools and JSON nodes under any key. Whoever wants one as something else has it made here, so that
/// 2.5 as a whole number is the same for a price, a prize and an effect.
/// </summary>
static class ParameterReads
{
    static readonly Dictionary<Type, Func<object?, object?>> s_kinds = new()
    {
        [typeof(string)] = ToText,
        [typeof(int)] = value => ToInt(value),
        [typeof(float)] = value => ToFloat(value),
        [typeof(BigInteger)] = value => ToAmount(value),
        [typeof(List<string>)] = ToTexts,
    };

    // ---- By key; null for what isn't there, and for what can't be read so. Numbers that are none are told of ----

    /// <summary>The value if it is a text, else null.</summary>
    public static string? Text(this Parameters? parameters, string key) => parameters?.GetValueOrDefault(key) as string;

    /// <summary>The value as it is written, whatever its kind.</summary>
    public static string? Written(this Parameters? parameters, string key) => ToText(parameters?.GetValueOrDefault(key));

    public static List<string>? Texts(this Parameters? parameters, string key) => ToTexts(parameters?.GetValueOrDefault(key));

    /// <summary>The nearest whole number, of two equally near ones the even one.</summary>
    public static int? Whole(this Parameters? parameters, string key) =>
        parameters?.GetValueOrDefault(key) is { } value ? ToInt(value) ?? Refuse<int>(key, value, "a number") : null;

    public static float? Number(this Parameters? parameters, string key) =>
        parameters?.GetValueOrDefault(key) is { } value ? ToFloat(value) ?? Refuse<float>(key, value, "a number") : null;

    /// <summary>Written as a number, as digits or in the scientific form.</summary>
    public static BigInteger? Amount(this Parameters? parameters, string key) =>
        parameters?.GetValueOrDefault(key) is { } value ? ToAmount(value) ?? Refuse<BigInteger>(key, value, "an amount") : null;

    // ---- By value ----

    /// <summary>Reads a value as a text, an int, a float, an amount or a list of texts.</summary>
    public static bool TryRead<T>(object? value, [NotNullWhen(true)] out T? result)
    {
        var read = s_kinds[typeof(T)](value);
        result = read is T found ? found : default;
        return read != null;
    }

    public static long? ToWhole(object? value)
    {
        if (value is long whole || long.TryParse(value as string, NumberStyles.Integer, CultureInfo.InvariantCulture, out whole))
            return whole;
        return ToNumber(value) is { } number ? (long)Math.Round(number) : null;
    }

    public static double? ToNumber(object? value) => value switch
    {
        string text => double.TryParse(text, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number) ? number : null,
        long or double or int or float => Convert.ToDouble(value, CultureInfo.InvariantCulture),
        _ => null,
    };

    public static BigInteger? ToAmount(object? value)
    {
        if (value is long whole)
            return whole;
        if (ToText(value) is not { Length: > 0 } digits)
            return null;
        try
        {
            return new BigInteger(digits);
        }
        catch (Exception failure) when (failure is ArgumentException or FormatException or IndexOutOfRangeException)
        {
            return null;
        }
    }

    static int? ToInt(object? value) => ToWhole(value) is { } whole && (int)whole == whole ? (int)whole : null;

    static float? ToFloat(object? value) => ToNumber(value) is { } number && float.IsFinite((float)number) ? (float)number : null;

    static string? ToText(object? value) => value switch
    {
        string text => text,
        null or JsonNode => null,
        _ => Convert.ToString(value, CultureInfo.InvariantCulture),
    };

    static List<string>? ToTexts(object? value) => value is JsonArray elements ? [.. elements.Select(element => element.Text() ?? "")] : value as List<string>;

    static T? Refuse<T>(string key, object value, string kind) where T : struct
    {
        Log.Warning($"{key}: \"{value}\" is not {kind}.");
        return null;
    }
}
