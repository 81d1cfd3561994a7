using System.IO.Enumeration;
using System.Text.Json;

namespace Bandwagon.Engine;

/// <summary>
/// All content by path: that of the downloaded <see cref="Bundles"/> first, then the built-in files under assets/.
/// Paths are written with slashes and without the folder: "sprites/coin.svg".
/// </summary>
public static class AssetFiles
{
    private static ILookup<string, string>? s_byPlainPath;

    /// <summary>Other content may lie behind the same names now, so whoever keeps some reads it anew.</summary>
    public static event Action? Changed;

    /// <summary>The folder of the built-in files; tests may point it elsewhere.</summary>
    public static string Folder
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>Downloaded content. Of several bundles with the same file the first one counts.</summary>
    public static IReadOnlyList<AssetBundle> Bundles
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = [];

    /// <summary>Templates, pictures and sounds that others stand in for, by their plain names. A stand-in that isn't there changes nothing.</summary>
    public static IReadOnlyDictionary<string, string> Variants
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = new Dictionary<string, string>();

    public static bool IsDownloaded(string path) => Bundles.Any(b => b.Contains(path));

    public static bool Exists(string path) => IsDownloaded(path) || File.Exists(FileOf(path));

    /// <summary>Null if there is no such file.</summary>
    public static byte[]? ReadBytes(string path) => Load(path)?.Bytes;

    /// <summary>Null if there is no such file.</summary>
    public static string? ReadText(string path) => Load(path)?.Text;

    /// <summary>What a JSON file holds, comments allowed; null, which is logged, if there is none or it can't be read.</summary>
    public static T? ReadJson<T>(string path) where T : class
    {
        try
        {
            if (ReadText(path) is { } text)
                return PlainJson.Read<T>(text);
            Log.Warning($"There is no {path}.");
        }
        catch (JsonException e)
        {
            Log.Error($"{path} can't be read: {e.Message}");
        }
        return null;
    }

    /// <summary>By a path without the file's ending, letter case ignored ("config/game"); null if there is none of this kind.</summary>
    public static Asset? Find(string plainPath, AssetKind kind = AssetKind.Any) =>
        FindPaths(plainPath, kind).FirstOrDefault() is { } path ? Load(path) : null;

    /// <summary>The same among the built-in files alone.</summary>
    public static Asset? FindBuiltIn(string plainPath, AssetKind kind = AssetKind.Any) =>
        FindPaths(plainPath, kind).Select(LoadBuiltIn).FirstOrDefault(file => file is not null);

    /// <summary>Files in a folder and below it, sorted, with slashes.</summary>
    public static string[] List(string folder, string pattern = "*")
    {
        var root = FileOf(folder);
        var files = new SortedSet<string>(StringComparer.Ordinal);
        if (Directory.Exists(root))
        {
            var found = Directory.GetFiles(root, pattern, SearchOption.AllDirectories);
            files.UnionWith(found.Select(f => Path.GetRelativePath(Folder, f).Replace('\\', '/')));
        }
        var within = folder == "" ? "" : folder.TrimEnd('/') + "/";
        foreach (var bundle in Bundles)
        {
            files.UnionWith(bundle.AssetNames.Where(n =>
                n.StartsWith(within, StringComparison.Ordinal) && FileSystemName.MatchesSimpleExpression(pattern, Path.GetFileName(n))));
        }
        return [.. files];
    }

    /// <summary>Names, without their ending, of the files that lie in a folder itself.</summary>
    public static IEnumerable<string> Names(string folder, string pattern) =>
        List(folder, pattern).Where(f => f.LastIndexOf('/') == folder.Length).Select(f => Path.GetFileNameWithoutExtension(f));

    /// <summary>Puts what stands in for others into their places.</summary>
    internal static void ApplyVariants<T>(Dictionary<string, T> known)
    {
        if (Variants.Count == 0)
            return;
        var plain = new Dictionary<string, T>(known);
        foreach (var name in Variants.Keys.Where(plain.ContainsKey))
            known[name] = plain[FindVariant(name, plain.ContainsKey)];
    }

    /// <summary>A stand-in may have one of its own; two may also have changed places.</summary>
    internal static string FindVariant(string name, Func<string, bool> exists)
    {
        var seen = new HashSet<string> { name };
        while (Variants.TryGetValue(name, out var next) && exists(next) && seen.Add(next))
            name = next;
        return name;
    }

    /// <summary>Windows names a deep folder in a way that allows for no slashes behind it.</summary>
    private static string FileOf(string path) => Path.Combine(Folder, path.Replace('/', Path.DirectorySeparatorChar));

    private static Asset? Load(string path)
    {
        foreach (var bundle in Bundles)
        {
            if (bundle.Contains(path) && bundle.Load(path) is { } found)
                return found;
        }
        return LoadBuiltIn(path);
    }

    private static Asset? LoadBuiltIn(string path)
    {
        var file = FileOf(path);
        return File.Exists(file) ? new Asset(path, File.ReadAllBytes(file)) : null;
    }

    private static IEnumerable<string> FindPaths(string plainPath, AssetKind kind)
    {
        s_byPlainPath ??= List("").ToLookup(p => Path.ChangeExtension(p, null), StringComparer.OrdinalIgnoreCase);
        return s_byPlainPath[plainPath].Where(p => Asset.Fits(p, kind));
    }

    private static void Refresh()
    {
        s_byPlainPath = null;
        Changed?.Invoke();
    }
}
