/*
 * Builds JSON text from nested dictionaries and lists, choosing the form of each value by its
 * runtime type. Write goes through the entries of a map and TryWrite handles one value, calling
 * Write again for a map and TryWriteList for a list. When TryWrite returns false, half a value may
 * already be in the builder, and Write cuts it off again. Nothing is kept between calls.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace Bandwagon.Platform;

/// <summary>Writes the values of an event the way the publisher reads them. What he couldn't read is left out and told of; the rest still arrives.</summary>
internal static class AnalyticsJson
{
    private const int LongestKey = 256;

    /// <param name="map">Texts, switches, numbers, and maps and lists of them.</param>
    /// <param name="checkKeys">Leaves out keys that the publisher's tables can't have.</param>
    public static string Write(Dictionary<string, object?> map, bool checkKeys)
    {
        var json = new StringBuilder("{ ");
        var isFirst = true;
        foreach (var (key, value) in map)
        {
            if (checkKeys && !IsKey(key))
            {
                MarravistaAPI.LogWarn($"Entry has invalid key. Skipping. key: {key} val: {value}");
                continue;
            }
            // Taken before the comma, so that cutting back removes comma, key and half-written
            // value together. With a = 1 and an unreadable b, the length returns to 9 and the
            // result is { "a" : 1 }.
            var start = json.Length;
            if (!isFirst)
                json.Append(',');
            WriteText(json, key);
            json.Append(" : ");
            if (TryWrite(json, key, value, checkKeys))
            {
                // Changes only after a success; otherwise a skipped first entry would leave the
                // next one with a leading comma.
                isFirst = false;
                continue;
            }
            json.Length = start;
            MarravistaAPI.LogWarn("Skipping unrecognized object: key=" + key);
        }
        return json.Append(" }").ToString();
    }

    private static bool IsKey(string key) => key.Length is > 0 and <= LongestKey && !key.Contains('.') && key[0] != '$';

    private static bool TryWrite(StringBuilder json, string key, object? value, bool checkKeys)
    {
        switch (value)
        {
            case null:
                json.Append(" null ");
                return true;
            case string text:
                WriteText(json, text);
                return true;
            case bool isOn:
                json.Append(isOn ? "true" : "false");
                return true;
            // Has to stand before the general number case, which would write NaN as a bare word.
            case float or double when !double.IsFinite(Convert.ToDouble(value, CultureInfo.InvariantCulture)):
                json.Append(" null "); // No JSON has a number for it.
                return true;
            case int or long or float or double or decimal or uint or ulong or short or ushort or byte or sbyte:
                // The invariant culture keeps the decimal point; elsewhere 1.5 could become 1,5
                // and read as two values.
                json.Append(CultureInfo.InvariantCulture, $"{value}");
                return true;
            case Dictionary<string, object?> map:
                // A nested map drops its own bad entries and still counts as written.
                json.Append(Write(map, checkKeys));
                return true;
            // Matches int[] through Array, but not List<int>, which ends in the default case.
            case Array or List<object?> or List<string>:
                return TryWriteList(json, key, (IEnumerable)value, checkKeys);
            default:
                MarravistaAPI.LogWarn($"Unrecognized type: {value.GetType()} for {key}");
                return false;
        }
    }

    private static bool TryWriteList(StringBuilder json, string key, IEnumerable list, bool checkKeys)
    {
        json.Append('[');
        var isFirst = true;
        foreach (var value in list)
        {
            if (!isFirst)
                json.Append(',');
            isFirst = false;
            // One unreadable element gives up the whole list, and Write then drops the entry that
            // holds it.
            if (!TryWrite(json, key, value, checkKeys))
                return false;
        }
        json.Append(']');
        return true;
    }

    private static void WriteText(StringBuilder json, string text)
    {
        json.Append('"');
        foreach (var letter in text)
        {
            _ = letter switch
            {
                '"' => json.Append("\\\""),
                '\\' => json.Append("\\\\"),
                '\b' => json.Append("\\b"),
                '\f' => json.Append("\\f"),
                '\n' => json.Append("\\n"),
                '\r' => json.Append("\\r"),
                '\t' => json.Append("\\t"),
                < ' ' or '\x7F' => json.Append(CultureInfo.InvariantCulture, $"\\u{(int)letter:X4}"),
                _ => json.Append(letter),
            };
        }
        json.Append('"');
    }
}
