using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bandwagon.Engine;

/// <summary>What theme.json holds.</summary>
internal sealed class ThemeFile
{
    public Dictionary<string, string> Colors { get; set; } = [];

    public Dictionary<string, string[]> Palettes { get; set; } = [];

    public Dictionary<string, TextStyle> Texts { get; set; } = [];

    public Dictionary<string, ShapeStyle> Shapes { get; set; } = [];
}

/// <summary>Its reader is made by the compiler: finding out about the classes at run time would hold up the first picture.</summary>
[JsonSourceGenerationOptions(JsonSerializerDefaults.Web, ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true)]
[JsonSerializable(typeof(ThemeFile))]
internal sealed partial class ThemeReader : JsonSerializerContext;
