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

    /// <summary>For what can't be had anew: each value that can't be read is left out alone, however deep it lies.</summary>
    public bool IsSalvaging { get; init; }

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
                ReadInto(result, member, ref reader);
            else if (IsHandwritten)
                throw new JsonException($"{type.Name} has no \"{name}\".");
            else
                reader.Skip();
        }
        return result;
    }

    private void ReadInto(object result, JsonMembers.Member member, ref Utf8JsonReader reader)
    {
        if (!TryReadPart(ref reader, member.Type, member.Name, IsSalvaging, out var value))
            return;
        // A null takes nothing away that a class counts on having.
        if (value is not null || member.Get(result) is null || member.IsOptional)
            member.Set(result, value);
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
            if (TryReadPart(ref reader, valueType, name, IsSalvaging, out var value))
                map[key] = value;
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
        var costsOnlyItself = IsSalvaging || LeftOut != null && _lists == 1;
        // Whoever walks a list of things expects one in each place. What lies deeper in content is looked through by its feature, which tells of gaps.
        var hasGaps = LeftOut == null ? !IsThing(element) : !costsOnlyItself;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
        {
            var name = list.Count.ToString(CultureInfo.InvariantCulture);
            if (!TryReadPart(ref reader, element, name, costsOnlyItself, out var value))
                continue;
            if (value is not null || hasGaps)
                list.Add(value);
            else
                LeftOut?.Invoke($"{name}: A value is missing.");
        }
        if (!type.IsArray)
            return list;
        var array = Array.CreateInstance(element, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    /// <summary>False for a value that can't be read and costs only itself.</summary>
    private bool TryReadPart(ref Utf8JsonReader reader, Type type, string name, bool costsOnlyItself, out object? value)
    {
        if (!costsOnlyItself)
        {
            value = ReadMember(ref reader, type, name);
            return true;
        }
        var part = reader;
        try
        {
            value = ReadMember(ref reader, type, name);
            return true;
        }
        catch (JsonException failure)
        {
            LeftOut?.Invoke(failure.Message);
            part.Skip();
            reader = part;
            value = null;
            return false;
        }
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

    /// <summary>A class of the game's own, and neither a list nor something open.</summary>
    private static bool IsThing(Type type) =>
        type.IsClass && type != typeof(object) && !type.IsAssignableTo(typeof(IEnumerable)) && !type.IsAssignableTo(typeof(JsonNode));

    private static void Expect(ref Utf8JsonReader reader, JsonTokenType token)
    {
        if (reader.TokenType != token)
            throw new JsonException($"{token} expected, {reader.TokenType} found.");
    }
}
