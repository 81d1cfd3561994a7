using System.Globalization;

namespace Quillfen;

/// <summary>Reads from the parameters of costs and rewards, which content may write as numbers or as texts.</summary>
static class ParameterReads
{
    /// <summary>The value if it is a text, else null.</summary>
    public static string? Text(this Parameters? parameters, string key) => parameters?.GetValueOrDefault(key) as string;

    /// <summary>The value as it is written, whatever its kind, or null for none.</summary>
    public static string? Written(this Parameters? parameters, string key) =>
        parameters?.GetValueOrDefault(key) is { } value ? value as string ?? Convert.ToString(value, CultureInfo.InvariantCulture) : null;

    /// <summary>The nearest whole number, of two equally near ones the even one; null for none or for what is no number.</summary>
    public static int? Whole(this Parameters? parameters, string key) => parameters.Read(key, Convert.ToInt32);

    public static float? Number(this Parameters? parameters, string key) => parameters.Read(key, Convert.ToSingle);

    static T? Read<T>(this Parameters? parameters, string key, Func<object, IFormatProvider, T> convert) where T : struct
    {
        if (parameters?.GetValueOrDefault(key) is not { } value)
            return null;
        try
        {
            return convert(value, CultureInfo.InvariantCulture);
        }
        catch (Exception failure) when (failure is FormatException or OverflowException or InvalidCastException)
        {
            Log.Warning($"{key}: {value} is no number that can be used.");
            return null;
        }
    }

    /// <summary>The amount, written as a number, as digits or in the scientific form; null for none or for what is no amount.</summary>
    public static BigInteger? Amount(this Parameters? parameters, string key) => parameters?.GetValueOrDefault(key) switch
    {
        null => null,
        long amount => amount,
        var value => ToAmount(value as string ?? Convert.ToString(value, CultureInfo.InvariantCulture)),
    };

    public static BigInteger? ToAmount(string? digits)
    {
        if (string.IsNullOrEmpty(digits))
            return null;
        try
        {
            return new BigInteger(digits);
        }
        catch (Exception failure) when (failure is ArgumentException or FormatException or IndexOutOfRangeException)
        {
            Log.Warning($"\"{digits}\" is not an amount.");
            return null;
        }
    }
}
