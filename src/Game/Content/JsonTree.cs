using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>
/// Forgiving reads of a JSON tree: what is missing, at any depth, reads as absent, and a value of another kind as its nearest equivalent.
/// </summary>
public static class JsonTree
{
    public static JsonNode? Member(this JsonNode? node, string name) => (node as JsonObject)?[name];

    /// <summary>The text of a text, number or bool, or null.</summary>
    public static string? Text(this JsonNode? node) => node is JsonValue value
        ? value.GetValueKind() is JsonValueKind.String ? value.GetValue<string>() : value.ToJsonString()
        : null;

    public static bool Bool(this JsonNode? node) => bool.TryParse(node.Text(), out var value) && value;

    public static int Int(this JsonNode? node) => (int)Math.Clamp(node.Long(), int.MinValue, int.MaxValue);

    public static long Long(this JsonNode? node) => ParameterReads.ToWhole(node.Text()) ?? 0;

    public static float Float(this JsonNode? node) => (float)node.Double();

    public static double Double(this JsonNode? node) => ParameterReads.ToNumber(node.Text()) ?? 0;
}
