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

    /// <summary>What an operator has sent and lies, or lay, in the inbox.</summary>
    private readonly HashSet<string> _delivered = [];

    public uint Version { get; private set; }

    public Dictionary<string, string> Data { get; } = [];

    public static CloudRecords Parse(string? text)
    {
        var records = new CloudRecords();
        if (text is null)
            return records;
        var file = JsonNode.Parse(text)!;
        records.Version = (uint)file["version"]!;
        records._delivered.UnionWith(file["delivered"]!.AsArray().Select(key => (string)key!));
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
            ["delivered"] = new JsonArray([.. _delivered.Select(key => JsonValue.Create(key))]),
            ["data"] = new JsonObject(Data.Select(record => KeyValuePair.Create(record.Key, (JsonNode?)record.Value))),
        }.ToJsonString(s_plain);
    }

    /// <summary>Puts into the inbox what an operator has sent since the last time. Each entry comes once, also if it is claimed before it leaves his list.</summary>
    public bool Deliver(JsonObject sent)
    {
        var fresh = sent.Where(entry => !_delivered.Contains(entry.Key)).ToArray();
        if (fresh.Length == 0)
            return false;
        var inbox = Data.TryGetValue(Inbox, out var text) ? JsonNode.Parse(text) as JsonObject : null;
        inbox ??= [];
        if (inbox["items"] is not JsonObject items)
            inbox["items"] = items = [];
        foreach (var (key, entry) in fresh)
        {
            items[key] = entry?.DeepClone();
            _delivered.Add(key);
        }
        Data[Inbox] = inbox.ToJsonString(s_plain);
        return true;
    }
}
