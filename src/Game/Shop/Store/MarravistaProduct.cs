using System.Globalization;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>Something that the publisher's store on the web sells for its own currency.</summary>
public sealed class MarravistaProduct
{
    public string? name;
    public string? game_title;
    public string? description;
    /// <summary>The publisher's own number of it.</summary>
    public int id;
    public int game_id;
    /// <summary>What the game knows it by.</summary>
    public string? identifier;
    public string? image_url;
    public int price;
    public List<string>? tags;

    public Dictionary<string, string?> ToDictionary() => new()
    {
        ["identifier"] = identifier,
        ["description"] = description,
        ["name"] = name,
        ["game_title"] = game_title,
        ["id"] = id.ToString(CultureInfo.InvariantCulture),
        ["game_id"] = game_id.ToString(CultureInfo.InvariantCulture),
        ["image_url"] = image_url,
        ["price"] = price.ToString(CultureInfo.InvariantCulture),
        ["tags"] = JsonUtil.Serialize(tags),
    };
}

/// <summary>Reads products as the backend sends them. One that lacks anything can't be sold.</summary>
public static class MarravistaProductTypeConverter
{
    static readonly string[] s_keys = ["name", "game_title", "description", "id", "game_id", "identifier", "image_url", "price", "tags"];

    /// <summary>Null, with a warning, for what is no product.</summary>
    public static MarravistaProduct? Convert(JsonNode? source)
    {
        if (source is not JsonObject members || !s_keys.All(members.ContainsKey))
        {
            Log.Warning("Not a product of the web store: " + source?.ToJsonString());
            return null;
        }
        string? Text(string key) => members[key] is JsonValue value && value.TryGetValue(out string? text) ? text : null;
        return new()
        {
            name = Text("name"),
            game_title = Text("game_title"),
            description = Text("description"),
            id = members["id"].Int(),
            game_id = members["game_id"].Int(),
            identifier = Text("identifier"),
            image_url = Text("image_url"),
            price = members["price"].Int(),
            tags = members["tags"] is JsonArray list && list.All(tag => tag is JsonValue word && word.TryGetValue(out string? _)) ? [.. list.Select(tag => tag.Text()!)] : null,
        };
    }
}
