using System.Text.Json;
using System.Text.Json.Nodes;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>The inbox as it is saved here and at the backend, gift by gift.</summary>
static class InboxMerge
{
    /// <summary>
    /// The inbox with all gifts of the backend's one added that never came before. With <paramref name="renews"/>, gifts that are in both are taken from the
    /// backend, where an operator may have corrected them.
    /// </summary>
    public static string? AddGifts(string? inbox, string? there, List<string> known, bool renews = false)
    {
        var items = GetGifts(inbox);
        bool IsNew(string key, JsonNode? gift) => items.TryGetPropertyValue(key, out var own)
            ? renews && !JsonNode.DeepEquals(InboxModel.Rewrite(own), InboxModel.Rewrite(gift))
            : !known.Contains(key);
        var news = GetGifts(there).Where(gift => IsNew(gift.Key, gift.Value)).ToArray();
        if (news.Length == 0)
            return inbox;
        foreach (var (key, gift) in news)
            items[key] = gift?.DeepClone();
        return new JsonObject { ["items"] = items.DeepClone() }.ToJsonString();
    }

    /// <summary>What is in an inbox, by key.</summary>
    public static JsonObject GetGifts(string? inbox) => ReadGifts(inbox) ?? [];

    /// <summary>Null for a damaged inbox.</summary>
    public static JsonObject? ReadGifts(string? inbox)
    {
        try
        {
            return string.IsNullOrEmpty(inbox) ? [] : OutsideJson.Parse(inbox).Member("items") as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
