using System.Collections;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>Writes records as the JSON that <see cref="PlainJson"/> reads.</summary>
static class RecordWriter
{
    public static void Write(Utf8JsonWriter writer, object? value)
    {
        switch (value)
        {
            case null: writer.WriteNullValue(); break;
            case string text: writer.WriteStringValue(text); break;
            case int number: writer.WriteNumberValue(number); break;
            case bool truth: writer.WriteBooleanValue(truth); break;
            case BigInteger amount: writer.WriteStringValue(amount.ToString()); break;
            case long number: writer.WriteNumberValue(number); break;
            case float number when float.IsFinite(number): writer.WriteNumberValue(number); break;
            case double number when double.IsFinite(number): writer.WriteNumberValue(number); break;
            // One number gone astray must not make a profile impossible to save.
            case float or double: writer.WriteStringValue(Convert.ToString(value, CultureInfo.InvariantCulture)); break;
            case DateTime time: writer.WriteStringValue(time.ToUniversalTime()); break;
            case Enum member: writer.WriteStringValue(member.ToString()); break;
            case JsonNode node: node.WriteTo(writer); break;
            case Dictionary<string, int> counts: WriteCounts(writer, counts); break;
            case IDictionary map: WriteMap(writer, map); break;
            case IEnumerable list: WriteList(writer, list); break;
            default: WriteRecord(writer, value); break;
        }
    }

    static void WriteRecord(Utf8JsonWriter writer, object record)
    {
        writer.WriteStartObject();
        foreach (var member in JsonMembers.Of(record.GetType()).All)
        {
            writer.WritePropertyName(member.Name);
            Write(writer, member.Get(record));
        }
        writer.WriteEndObject();
    }

    /// <summary>Most of a profile. As any other map they would take twice as long.</summary>
    static void WriteCounts(Utf8JsonWriter writer, Dictionary<string, int> counts)
    {
        writer.WriteStartObject();
        foreach (var (name, count) in counts)
            writer.WriteNumber(name, count);
        writer.WriteEndObject();
    }

    static void WriteMap(Utf8JsonWriter writer, IDictionary map)
    {
        writer.WriteStartObject();
        foreach (DictionaryEntry entry in map)
        {
            writer.WritePropertyName(Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!);
            Write(writer, entry.Value);
        }
        writer.WriteEndObject();
    }

    static void WriteList(Utf8JsonWriter writer, IEnumerable list)
    {
        writer.WriteStartArray();
        foreach (var element in list)
            Write(writer, element);
        writer.WriteEndArray();
    }
}
