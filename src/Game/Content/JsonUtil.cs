using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>
/// The one way in which the game reads and writes JSON. Records are plain classes whose public fields carry the names of
/// the JSON members; letter case is forgiven, unknown members are ignored, and what the text leaves out keeps its initial value.
/// </summary>
public static class JsonUtil
{
    // Apostrophes and accents stay readable in saves; none of this text ever becomes part of a web page.
    static readonly JsonWriterOptions s_compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, SkipValidation = true };
    static readonly JsonWriterOptions s_readable = s_compact with { Indented = true, NewLine = "\n" };

    static readonly BigIntegerConverter s_amounts = new();
    static readonly JsonSerializerOptions s_options = new();
    static readonly PlainJson s_reader = MakeReader(null);

    public static string Serialize(object? data) => Serialize(data, s_compact);

    public static string ConvertToJSONStringReadable(object? data) => Serialize(data, s_readable);

    public static T? Deserialize<T>(string text) => (T?)Deserialize(text, typeof(T));

    public static object? Deserialize(string text, Type type) => s_reader.Read(text, type);

    /// <summary>Entries that can't be read are told of and left out. For content only: in a save nothing may get lost.</summary>
    public static T? DeserializeContent<T>(string text, Action<string> leftOut) => (T?)MakeReader(leftOut).Read(text, typeof(T));

    /// <summary>What can be read of a damaged record. Each value that can't be is told of, and left out alone.</summary>
    public static object? Salvage(string text, Type type, Action<string> leftOut) => MakeReader(leftOut, isSalvaging: true).Read(text, type);

    // ---- Parsed trees as plain maps and arrays ----

    public static Parameters DeserializeDictionary(string data) => ConvertJObjectsAndJArrays(Deserialize<Parameters>(data) ?? []);

    public static Parameters ConvertJObject(JsonObject node) => DeserializeDictionary(node.ToJsonString());

    public static Dictionary<T1, T2> ConvertJObject<T1, T2>(JsonObject node) where T1 : notnull =>
        Deserialize<Dictionary<T1, T2>>(node.ToJsonString())!;

    public static object?[] ConvertJArray(JsonArray node) =>
        [.. Deserialize<List<object?>>(node.ToJsonString())!.Select(ConvertNode)];

    public static Parameters ConvertJObjectsAndJArrays(Parameters map)
    {
        foreach (var key in map.Keys.ToList())
            map[key] = ConvertNode(map[key]);
        return map;
    }

    static PlainJson MakeReader(Action<string>? leftOut, bool isSalvaging = false) => new PlainJson { LeftOut = leftOut, IsSalvaging = isSalvaging }
        .With<BigInteger>((ref Utf8JsonReader reader) => s_amounts.Read(ref reader, typeof(BigInteger), s_options));

    static object? ConvertNode(object? value) => value switch
    {
        JsonObject members => ConvertJObject(members),
        JsonArray elements => ConvertJArray(elements),
        _ => value,
    };

    static string Serialize(object? data, JsonWriterOptions options)
    {
        var buffer = new ArrayBufferWriter<byte>();
        using (var writer = new Utf8JsonWriter(buffer, options))
            RecordWriter.Write(writer, data);
        return Encoding.UTF8.GetString(buffer.WrittenSpan);
    }
}
