namespace Bandwagon.Engine;

/// <summary>
/// The built-in files under assets/. Paths are written with slashes and without the folder: "sprites/coin.svg".
/// </summary>
public static class AssetFiles
{
    /// <summary>The folder on the disk; tests may point it elsewhere.</summary>
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "assets");

    public static bool Exists(string path) => File.Exists(Path.Combine(Folder, path));

    /// <summary>Null if there is no such file.</summary>
    public static byte[]? ReadBytes(string path) => Exists(path) ? File.ReadAllBytes(Path.Combine(Folder, path)) : null;

    /// <summary>Null if there is no such file.</summary>
    public static string? ReadText(string path) => Exists(path) ? File.ReadAllText(Path.Combine(Folder, path)) : null;

    /// <summary>Files in a folder and below it, sorted, with slashes.</summary>
    public static string[] List(string folder, string pattern = "*")
    {
        var root = Path.Combine(Folder, folder);
        if (!Directory.Exists(root))
            return [];
        var files = Directory.GetFiles(root, pattern, SearchOption.AllDirectories).Select(f => Path.GetRelativePath(Folder, f).Replace('\\', '/')).ToArray();
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }
}
