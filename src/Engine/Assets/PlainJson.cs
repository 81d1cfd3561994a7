using System.Collections;
using System.Reflection;
using System.Text;
using System.Text.Json;

namespace Bandwagon.Engine;

/// <summary>
/// Fills plain classes from JSON: their properties by name, letter case ignored. The platform's serializer prepares each class for heavy use,
/// which takes far longer than reading these small files once, and the first picture waits for them.
/// </summary>
internal static class PlainJson
{
    private static readonly JsonReaderOptions s_options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>Throws a <see cref="JsonException"/> that tells what is wrong.</summary>
    public static T Read<T>(string text) where T : class
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text), s_options);
        reader.Read();
        return (T)Read(ref reader, typeof(T));
    }

    private static object Read(ref Utf8JsonReader reader, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        return reader.TokenType switch
        {
            JsonTokenType.StartObject when type.IsAssignableTo(typeof(IDictionary)) => ReadTable(ref reader, type),
            JsonTokenType.StartObject when type.IsClass => ReadObject(ref reader, type),
            JsonTokenType.StartArray when type.IsAssignableTo(typeof(IList)) => ReadList(ref reader, type),
            JsonTokenType.String when type == typeof(string) => reader.GetString()!,
            JsonTokenType.String when type.IsEnum && Enum.TryParse(type, reader.GetString(), true, out var member) => member!,
            JsonTokenType.Number when type == typeof(float) => reader.GetSingle(),
            JsonTokenType.Number when type == typeof(int) && reader.TryGetInt32(out var whole) => whole,
            JsonTokenType.True or JsonTokenType.False when type == typeof(bool) => reader.GetBoolean(),
            _ => throw new JsonException($"{type.Name} expected, {reader.TokenType} found after {reader.TokenStartIndex} bytes."),
        };
    }

    private static object ReadObject(ref Utf8JsonReader reader, Type type)
    {
        var result = Activator.CreateInstance(type)!;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var name = reader.GetString()!;
            if (type.GetProperty(name, BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase) is not { CanWrite: true } property)
                throw new JsonException($"{type.Name} has no \"{name}\".");
            reader.Read();
            property.SetValue(result, Read(ref reader, property.PropertyType));
        }
        return result;
    }

    private static IDictionary ReadTable(ref Utf8JsonReader reader, Type type)
    {
        var table = (IDictionary)Activator.CreateInstance(type)!;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var key = reader.GetString()!;
            reader.Read();
            table[key] = Read(ref reader, type.GenericTypeArguments[1]);
        }
        return table;
    }

    private static IList ReadList(ref Utf8JsonReader reader, Type type)
    {
        var element = type.IsArray ? type.GetElementType()! : type.GenericTypeArguments[0];
        var items = new ArrayList();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            items.Add(Read(ref reader, element));
        var array = items.ToArray(element);
        return type.IsArray ? array : (IList)Activator.CreateInstance(type, array)!;
    }
}
