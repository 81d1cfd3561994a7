using System.Globalization;

namespace Quillfen;

/// <summary>
/// Typed reads from the parameter dictionaries of costs, rewards, prerequisites and the like.
/// What is missing or malformed is logged and reads as an empty value, whatever the content holds.
/// </summary>
public static class DictParserUtil
{
    public enum ValueType
    {
        OBJECT = 0,
        BOOL = 1,
        INT = 2,
        STRING = 3,
        DATE = 4,
    }

    public static string? ParseType(Parameters? dict) => ParseText(dict, DictParserKey.TYPE);

    public static string? ParseName(Parameters? dict) => ParseText(dict, DictParserKey.NAME);

    public static string? ParseString(Parameters? dict) => ParseText(dict, DictParserKey.STRING);

    public static string? ParseTagValue(Parameters? dict) => ParseText(dict, DictParserKey.TAG_VALUE);

    public static string? ParseOperatorType(Parameters? dict) => ParseText(dict, DictParserKey.OPERATOR_TYPE);

    public static string? ParseStatType(Parameters? dict) => ParseText(dict, DictParserKey.STAT_TYPE);

    public static string? ParseStatName(Parameters? dict) => ParseText(dict, DictParserKey.STAT_NAME);

    public static string? ParseInvestment(Parameters? dict) => ParseText(dict, DictParserKey.INVESTMENT);

    public static bool ParseBool(Parameters? dict) =>
        ParseDictionaryValue(dict, DictParserKey.BOOL, ValueType.BOOL, true, false) is true;

    public static int ParseInt(Parameters? dict) =>
        ParseDictionaryValue(dict, DictParserKey.INT, ValueType.INT, true, false) as int? ?? 0;

    public static int ParseCount(Parameters? dict) =>
        ParseDictionaryValue(dict, DictParserKey.COUNT, ValueType.INT, true, false) as int? ?? 0;

    /// <summary>Seconds since 1970, UTC. A date that comes every year is the one closest to now.</summary>
    public static int ParseDate(Parameters? dict) =>
        ParseDictionaryValue(dict, DictParserKey.DATE, ValueType.DATE, true, false) is not int date ? 0 : IsYearly(dict) ? GetClosestYearly(date) : date;

    public static bool IsYearly(Parameters? dict) => dict?.GetValueOrDefault(DictParserKey.YEARLY) is true;

    public static BigInteger ParseBigInt(Parameters? dict)
    {
        if (ParseText(dict, DictParserKey.BIG_INT) is not { } digits)
            return 0;
        if (ParameterReads.ToAmount(digits) is { } amount)
            return amount;
        Log.Error("Unable to parse bigInt value: " + digits);
        return 0;
    }

    public static string ParseComparisonType(Parameters? dict, string defaultValue)
    {
        var type = ParseDictionaryValue(dict, DictParserKey.COMPARISON_TYPE, ValueType.STRING, false, false) as string;
        return string.IsNullOrEmpty(type) ? defaultValue : type;
    }

    /// <summary>The game mode, which may be left out; the flag asks for a warning when it is.</summary>
    public static GameMode ParseGameMode(Parameters? dict, bool muteWarning) =>
        EnumUtil.Parse<GameMode>(ParseDictionaryValue(dict, "gameMode", ValueType.STRING, muteWarning, false) as string);

    public static List<T>? ParseList<T>(Parameters? dict) => ParseNested<List<T>>(dict, DictParserKey.LIST);

    public static Dictionary<T, U>? ParseDictionary<T, U>(Parameters? dict) where T : notnull =>
        ParseNested<Dictionary<T, U>>(dict, DictParserKey.DICTIONARY);

    /// <summary>The value under the key as the wanted kind, or null when there is none that can be read so.</summary>
    public static object? ParseDictionaryValue(Parameters? dict, string key, ValueType type, bool required, bool muteWarning)
    {
        if (dict == null)
            return Fail(muteWarning, "Dictionary is empty.");
        if (!dict.TryGetValue(key, out var value) || value == null)
        {
            if (required && !muteWarning)
                Log.Warning("Dictionary value is missing: " + key);
            return null;
        }
        if (type == ValueType.OBJECT || type == ValueType.STRING && value is string)
            return value;
        var text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        switch (type)
        {
            case ValueType.BOOL:
                text = text.ToLowerInvariant();
                return bool.TryParse(text, out var truth) ? truth : Fail(muteWarning, "Unable to parse bool value: " + text);
            // Nothing is rounded here: under the fixed keys a fraction is a slip of the content.
            case ValueType.INT:
                return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
                    ? number
                    : Fail(muteWarning, "Unable to parse int value: " + text);
            case ValueType.STRING:
                return Fail(muteWarning, "Unable to parse string value: " + text);
            case ValueType.DATE:
                return value is string && TryParseDate(text, out var seconds)
                    ? seconds
                    : Fail(muteWarning, "Unable to parse date value: " + text);
            default:
                return Fail(muteWarning, "Unsupported value type: " + type);
        }
    }

    // The start and the end of a season are then those of one year, as long as it lasts less than half of one.
    static int GetClosestYearly(int date)
    {
        var (first, now) = (DateTime.UnixEpoch.AddSeconds(date), TimeHelper.GetServerDateTime());
        var years = Enumerable.Range(now.Year - first.Year - 1, 3);
        return TimeUtil.ToUnixTimestamp(years.Select(first.AddYears).MinBy(time => (time - now).Duration()));
    }

    static string? ParseText(Parameters? dict, string key) =>
        ParseDictionaryValue(dict, key, ValueType.STRING, true, false) as string;

    static T? ParseNested<T>(Parameters? dict, string key) where T : class
    {
        var value = ParseDictionaryValue(dict, key, ValueType.OBJECT, true, false);
        if (value == null)
            return null;
        var text = JsonUtil.Serialize(value);
        try
        {
            return JsonUtil.Deserialize<T>(text);
        }
        catch (Exception failure)
        {
            Log.Error($"Unable to parse {key} value: {text} ({failure.Message})");
            return null;
        }
    }

    // Dates mean the same moment on every device: UTC unless the text names a zone.
    static bool TryParseDate(string text, out int seconds)
    {
        const DateTimeStyles utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        var parsed = DateTime.TryParse(text, CultureInfo.InvariantCulture, utc, out var date);
        seconds = TimeUtil.ToUnixTimestamp(date);
        return parsed;
    }

    static object? Fail(bool mute, string message)
    {
        if (!mute)
            Log.Error(message);
        return null;
    }
}
