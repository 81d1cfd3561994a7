using System.Text;

namespace Bandwagon.Engine;

public enum AssetKind
{
    /// <summary>Whatever has the name.</summary>
    Any,
    Text,
    Picture,
    Sound,

    /// <summary>A screen or effect, see <see cref="Bandwagon.Engine.Template"/>.</summary>
    Template,
}

/// <summary>A piece of content as it lies in its file.</summary>
public sealed record Asset(string Path, byte[] Bytes)
{
    private static readonly Dictionary<string, AssetKind> s_kinds = new(StringComparer.OrdinalIgnoreCase)
    {
        [".json"] = AssetKind.Text, [".csv"] = AssetKind.Text, [".txt"] = AssetKind.Text, [".info"] = AssetKind.Text,
        [".svg"] = AssetKind.Picture, [".png"] = AssetKind.Picture, [".jpg"] = AssetKind.Picture, [".webp"] = AssetKind.Picture,
        [".wav"] = AssetKind.Sound, [".ogg"] = AssetKind.Sound, [".mp3"] = AssetKind.Sound,
        [".ui"] = AssetKind.Template,
    };

    /// <summary>File name without its ending.</summary>
    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    public AssetKind Kind => KindOf(Path);

    public string Text => new StreamReader(new MemoryStream(Bytes), Encoding.UTF8).ReadToEnd();

    /// <summary>By the file's ending; <see cref="AssetKind.Any"/> for unknown ones.</summary>
    public static AssetKind KindOf(string path) => s_kinds.GetValueOrDefault(System.IO.Path.GetExtension(path));

    internal static bool Fits(string path, AssetKind kind) => kind == AssetKind.Any || KindOf(path) == kind;
}
