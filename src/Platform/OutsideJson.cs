using System.Text.Json;
using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>JSON that somebody else has written.</summary>
public static class OutsideJson
{
    /// <summary>
    /// Throws a <see cref="JsonException"/> also for a name that stands there twice, and for half a letter. Otherwise only whoever looks there later would
    /// stumble over them.
    /// </summary>
    public static JsonNode? Parse(string text)
    {
        var node = JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false });
        try
        {
            _ = node?.ToJsonString();
        }
        catch (InvalidOperationException e)
        {
            throw new JsonException(e.Message, e);
        }
        return node;
    }
}
