using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Bandwagon.Engine;

/// <summary>
/// Fills plain classes from JSON by the names of their <see cref="JsonMembers"/>. The platform's serializer prepares each class for heavy use, which
/// takes far longer than reading it once, and the first picture waits for a hundred of them.
/// </summary>
public sealed class PlainJson
{
    private const DateTimeStyles Utc = DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal;
    private static readonly PlainJson s_files = new() { IsHandwritten = true };

    private readonly Dictionary<Type, ValueReader> _readers = [];

    /// <summary>How many lists are open.</summary>
    private int _lists;

    /// <summary>Reads the value at which the reader stands.</summary>
    public delegate object ValueReader(ref Utf8JsonReader reader);

    /// <summary>
    /// For files that people write: comments and a last comma are welcome, while an unknown name or a null is a slip. Otherwise the text may come from an
    /// older or newer version, and what nobody knows is passed over.
    /// </summary>
    public bool IsHandwritten { get; init; }

    /// <summary>Hears of each entry that can't be read and is left out, so that one slip doesn't take the whole file with it. Only entries of the outermost lists are.</summary>
    public Action<string>? LeftOut { get; init; }

    /// <summary>Reads a handwritten file. Throws a <see cref="JsonException"/> that tells what is wrong, and where.</summary>
    public static T Read<T>(string text) where T : class => (T)s_files.Read(text, typeof(T))!;

    /// <summary>Has values of a type read in another way, also where they are null.</summary>
    public PlainJson With<T>(ValueReader read)
    {
        _readers[typeof(T)] = read;
        return this;
    }

    public object? Read(string text, Type type)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text), new JsonReaderOptions
        {
            CommentHandling = IsHandwritten ? JsonCommentHandling.Skip : JsonCommentHandling.Disallow,
            AllowTrailingCommas = IsHandwritten,
        });
        reader.Read();
        var value = Read(ref reader, type);
        if (reader.Read())
            throw new JsonException("There is more text after the end.");
        return value;
    }

    private object? Read(ref Utf8JsonReader reader, Type type)
    {
        var optional = !IsHandwritten && (!type.IsValueType || Nullable.GetUnderlyingType(type) != null);
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (_readers.TryGetValue(type, out var read))
            return read(ref reader);
        if (reader.TokenType == JsonTokenType.Null)
            return optional ? null : throw new JsonException("A value is missing.");
        if (type.IsEnum)
            return reader.TokenType == JsonTokenType.Number ? Enum.ToObject(type, reader.GetInt32()) : Enum.Parse(type, reader.GetString()!, true);
        if (type.IsAssignableTo(typeof(IDictionary)))
            return ReadMap(ref reader, type);
        if (type.IsAssignableTo(typeof(IList)))
            return ReadList(ref reader, type);
        return Type.GetTypeCode(type) switch
        {
            TypeCode.String => reader.TokenType == JsonTokenType.Number ? Encoding.UTF8.GetString(reader.ValueSpan) : reader.GetString(),
            TypeCode.Boolean => reader.GetBoolean(),
            TypeCode.Int32 => reader.GetInt32(),
            TypeCode.Int64 => reader.GetInt64(),
            TypeCode.Single => (float)ReadDouble(ref reader),
            TypeCode.Double => ReadDouble(ref reader),
            TypeCode.DateTime => ReadTime(ref reader),
            _ when type == typeof(object) => ReadOpen(ref reader),
            _ when type.IsAssignableTo(typeof(JsonNode)) => JsonNode.Parse(ref reader),
            _ => ReadObject(ref reader, type),
        };
    }

    private object ReadObject(ref Utf8JsonReader reader, Type type)
    {
        Expect(ref reader, JsonTokenType.StartObject);
        var result = Activator.CreateInstance(type)!;
        var members = JsonMembers.Of(type);
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var name = reader.GetString()!;
            reader.Read();
            if (members.Find(name) is { } member)
                member.Set(result, ReadMember(ref reader, member.Type, name));
            else if (IsHandwritten)
                throw new JsonException($"{type.Name} has no \"{name}\".");
            else
                reader.Skip();
        }
        return result;
    }

    private IDictionary ReadMap(ref Utf8JsonReader reader, Type type)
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

    private IList ReadList(ref Utf8JsonReader reader, Type type)
    {
        _lists++;
        try
        {
            return ReadEntries(ref reader, type);
        }
        finally
        {
            _lists--;
        }
    }

    private IList ReadEntries(ref Utf8JsonReader reader, Type type)
    {
        Expect(ref reader, JsonTokenType.StartArray);
        var element = type.GetElementType() ?? type.GenericTypeArguments[0];
        var list = (IList)Activator.CreateInstance(type.IsArray ? typeof(List<>).MakeGenericType(element) : type)!;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
        {
            var entry = reader;
            var name = list.Count.ToString(CultureInfo.InvariantCulture);
            try
            {
                list.Add(ReadMember(ref reader, element, name));
            }
            catch (JsonException failure) when (LeftOut != null && _lists == 1)
            {
                LeftOut(failure.Message);
                entry.Skip();
                reader = entry;
            }
        }
        if (!type.IsArray)
            return list;
        var array = Array.CreateInstance(element, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    // A failure tells the way to the value that caused it: "items: 3: limit: ...".
    private object? ReadMember(ref Utf8JsonReader reader, Type type, string name)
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

    /// <summary>A value whose kind the class leaves open: a text, a long, a double, a bool or a node.</summary>
    private static object? ReadOpen(ref Utf8JsonReader reader) => reader.TokenType switch
    {
        JsonTokenType.String => reader.GetString(),
        JsonTokenType.Number => reader.TryGetInt64(out var whole) ? (object)whole : reader.GetDouble(),
        JsonTokenType.True or JsonTokenType.False => reader.GetBoolean(),
        _ => JsonNode.Parse(ref reader),
    };

    // Infinity and the like have no other form than a text.
    private static double ReadDouble(ref Utf8JsonReader reader) =>
        reader.TokenType == JsonTokenType.String ? double.Parse(reader.GetString()!, CultureInfo.InvariantCulture) : reader.GetDouble();

    // To read any date that there is, .NET first learns all calendars, and the start would wait half a frame for that.
    private static DateTime ReadTime(ref Utf8JsonReader reader) => reader.TryGetDateTime(out var time) && time.Kind == DateTimeKind.Utc
        ? time : DateTime.Parse(reader.GetString()!, CultureInfo.InvariantCulture, Utc);

    private static void Expect(ref Utf8JsonReader reader, JsonTokenType token)
    {
        if (reader.TokenType != token)
            throw new JsonException($"{token} expected, {reader.TokenType} found.");
    }
}
