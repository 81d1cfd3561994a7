using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>
/// Fills records from JSON. The platform's serializer would do the same, but prepares every type for heavy use, and
/// the game reads a hundred kinds of record once each while the player waits for the first screen.
/// </summary>
static class RecordReader
{
    const DateTimeStyles UTC = DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal;
    static readonly JsonSerializerOptions s_options = new();
    static readonly BigIntegerConverter s_amounts = new();

    public static object? Read(string text, Type type)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
        reader.Read();
        var value = Read(ref reader, type);
        if (reader.Read())
            throw new JsonException("There is more text after the end.");
        return value;
    }

    static object? Read(ref Utf8JsonReader reader, Type type)
    {
        var optional = !type.IsValueType || Nullable.GetUnderlyingType(type) != null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(BigInteger))
            return s_amounts.Read(ref reader, type, s_options);
        if (reader.TokenType == JsonTokenType.Null)
            return optional ? null : throw new JsonException("A value is missing.");
        if (type.IsEnum)
            return reader.TokenType == JsonTokenType.Number ? Enum.ToObject(type, reader.GetInt32()) : Enum.Parse(type, reader.GetString()!, true);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return ReadList(ref reader, type);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return ReadMap(ref reader, type);
        return Type.GetTypeCode(type) switch
        {
            TypeCode.String => reader.TokenType == JsonTokenType.Number ? Encoding.UTF8.GetString(reader.ValueSpan) : reader.GetString(),
            TypeCode.Boolean => reader.GetBoolean(),
            TypeCode.Int32 => reader.GetInt32(),
            TypeCode.Int64 => reader.GetInt64(),
            TypeCode.Single => (float)ReadDouble(ref reader),
            TypeCode.Double => ReadDouble(ref reader),
            TypeCode.DateTime => DateTime.Parse(reader.GetString()!, CultureInfo.InvariantCulture, UTC),
            _ when type == typeof(object) => ReadUntyped(ref reader),
            _ when type.IsAssignableTo(typeof(JsonNode)) => JsonNode.Parse(ref reader),
            _ => ReadRecord(ref reader, type),
        };
    }

    static object ReadRecord(ref Utf8JsonReader reader, Type type)
    {
        Expect(ref reader, JsonTokenType.StartObject);
        var record = Activator.CreateInstance(type)!;
        var fields = RecordFields.Of(type);
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var name = reader.GetString()!;
            reader.Read();
            if (fields.Find(name) is { } field)
                field.SetValue(record, ReadMember(ref reader, field.FieldType, name));
            else
                reader.Skip();
        }
        return record;
    }

    static IDictionary ReadMap(ref Utf8JsonReader reader, Type type)
    {
        Expect(ref reader, JsonTokenType.StartObject);
        var map = (IDictionary)Activator.CreateInstance(type)!;
        var (keyType, valueType) = (type.GenericTypeArguments[0], type.GenericTypeArguments[1]);
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var name = reader.GetString()!;
            reader.Read();
            object key = keyType.IsEnum ? Enum.Parse(keyType, name, true) : Convert.ChangeType(name, keyType, CultureInfo.InvariantCulture);
            map[key] = ReadMember(ref reader, valueType, name);
        }
        return map;
    }

    static IList ReadList(ref Utf8JsonReader reader, Type type)
    {
        Expect(ref reader, JsonTokenType.StartArray);
        var list = (IList)Activator.CreateInstance(type)!;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            list.Add(ReadMember(ref reader, type.GenericTypeArguments[0], list.Count.ToString(CultureInfo.InvariantCulture)));
        return list;
    }

    // A failure tells the way to the value that caused it: "items: 3: limit: ...".
    static object? ReadMember(ref Utf8JsonReader reader, Type type, string name)
    {
        try
        {
            return Read(ref reader, type);
        }
        catch (Exception failure)
        {
            throw new JsonException($"{name}: {failure.Message}", failure);
        }
    }

    static object? ReadUntyped(ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.String:
                return reader.GetString();
            case JsonTokenType.Number:
                return reader.TryGetInt64(out var whole) ? (object)whole : reader.GetDouble();
            case JsonTokenType.True or JsonTokenType.False:
                return reader.GetBoolean();
            default:
                return JsonNode.Parse(ref reader);
        }
    }

    static double ReadDouble(ref Utf8JsonReader reader) =>
        reader.TokenType == JsonTokenType.String ? double.Parse(reader.GetString()!, CultureInfo.InvariantCulture) : reader.GetDouble();

    static void Expect(ref Utf8JsonReader reader, JsonTokenType token)
    {
        if (reader.TokenType != token)
            throw new JsonException($"{token} expected, {reader.TokenType} found.");
    }
}
