using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>What the backend keeps for a player: texts by key, with a version that rises with each writing.</summary>
internal sealed class CloudRecords
{
    private const string Inbox = "inbox";

    // Nothing of it ever becomes part of a web page.
    private static readonly JsonSerializerOptions s_plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>What an operator has sent and lies, or lay, in the inbox: its key, and a mark of what it was.</summary>
    private readonly Dictionary<string, string> _delivered = [];

    public uint Version { get; private set; }

    public Dictionary<string, string> Data { get; } = [];

    public static CloudRecords Parse(string? text)
    {
        var records = new CloudRecords();
        if (text is null)
            return records;
        var file = JsonNode.Parse(text)!;
        records.Version = (uint)file["version"]!;
        foreach (var (key, mark) in ReadDelivered(file["delivered"]!))
            records._delivered[key] = mark;
        foreach (var (key, value) in file["data"]!.AsObject())
            records.Data[key] = (string)value!;
        return records;
    }

    public string Write()
    {
        Version++;
        return new JsonObject
        {
            ["version"] = Version,
            ["delivered"] = new JsonObject(_delivered.Select(gift => KeyValuePair.Create(gift.Key, (JsonNode?)gift.Value))),
            ["data"] = new JsonObject(Data.Select(record => KeyValuePair.Create(record.Key, (JsonNode?)record.Value))),
        }.ToJsonString(s_plain);
    }

    /// <summary>
    /// Puts into the inbox what an operator has sent since the last time. Each entry comes once, also if it is claimed before it leaves his list. What he has
    /// mended is renewed where it still lies.
    /// </summary>
    public bool Deliver(JsonObject sent)
    {
        if (sent.All(entry => _delivered.GetValueOrDefault(entry.Key) == Mark(entry.Value)))
            return false;
        if (ReadInbox() is not { } inbox)
            return false; // It may still be mended by hand. Until then nothing is added.
        if (inbox["items"] is not JsonObject items)
            inbox["items"] = items = [];
        var fresh = sent.Where(entry => !_delivered.TryGetValue(entry.Key, out var mark) || mark != Mark(entry.Value) && items.ContainsKey(entry.Key)).ToArray();
        if (fresh.Length == 0)
            return false;
        foreach (var (key, entry) in fresh)
        {
            items[key] = entry?.DeepClone();
            _delivered[key] = Mark(entry);
        }
        Data[Inbox] = inbox.ToJsonString(s_plain);
        return true;
    }

    /// <summary>Null for a damaged one.</summary>
    private JsonObject? ReadInbox()
    {
        try
        {
            return Data.GetValueOrDefault(Inbox) is { Length: > 0 } text ? OutsideJson.Parse(text) as JsonObject ?? [] : [];
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>They were a list of keys once.</summary>
    private static IEnumerable<(string Key, string Mark)> ReadDelivered(JsonNode file) =>
        file is JsonArray keys ? keys.Select(key => ((string)key!, "")) : file.AsObject().Select(gift => (gift.Key, (string)gift.Value!));

    private static string Mark(JsonNode? entry) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(entry?.ToJsonString() ?? "")), 0, 8);
}
