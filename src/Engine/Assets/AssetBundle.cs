using System.IO.Compression;

namespace Bandwagon.Engine;

/// <summary>
/// Downloaded content: one zip archive with files laid out as under assets/. Assets are found by path or by their plain name, letter case ignored.
/// </summary>
public sealed class AssetBundle : IDisposable
{
    private static readonly DateTimeOffset s_anyTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly Lock _gate = new();
    private readonly ZipArchive _archive;
    private readonly HashSet<string> _paths;

    private AssetBundle(ZipArchive archive)
    {
        _archive = archive;
        AssetNames = [.. archive.Entries.Where(e => !e.FullName.EndsWith('/')).Select(e => e.FullName)];
        _paths = [.. AssetNames];
    }

    /// <summary>Paths of all its assets, in the archive's order; empty once it is unloaded.</summary>
    public IReadOnlyList<string> AssetNames { get; private set; }

    /// <summary>Null, which is logged, if the file is no bundle.</summary>
    public static AssetBundle? Open(string file)
    {
        try
        {
            return Open(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Bundle {file} can't be opened: {e.Message}");
            return null;
        }
    }

    /// <summary>Takes the stream over. Null, which is logged, if it holds no bundle.</summary>
    public static AssetBundle? Open(Stream content)
    {
        try
        {
            return new AssetBundle(new ZipArchive(content, ZipArchiveMode.Read));
        }
        catch (InvalidDataException e)
        {
            content.Dispose();
            Log.Warning($"A bundle can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Packs assets by path. The same assets always give the same bytes, and so the same hash.</summary>
    public static byte[] Pack(IEnumerable<KeyValuePair<string, byte[]>> assets)
    {
        var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create, true))
        {
            foreach (var (path, content) in assets.OrderBy(a => a.Key, StringComparer.Ordinal))
            {
                var entry = archive.CreateEntry(path);
                entry.LastWriteTime = s_anyTime;
                using var stream = entry.Open();
                stream.Write(content);
            }
        }
        return bytes.ToArray();
    }

    public bool Contains(string path) => AssetNames.Count > 0 && _paths.Contains(path);

    /// <summary>Null if there is none of this name and kind, or if it can't be read.</summary>
    public Asset? Load(string name, AssetKind kind = AssetKind.Any)
    {
        lock (_gate)
        {
            var path = Contains(name) && Asset.Fits(name, kind) ? name : AssetNames.FirstOrDefault(p => Asset.Fits(p, kind) && Is(p, name));
            if (path is null)
                return null;
            try
            {
                using var stream = _archive.GetEntry(path)!.Open();
                var bytes = new MemoryStream();
                stream.CopyTo(bytes);
                return new Asset(path, bytes.ToArray());
            }
            catch (Exception e) when (e is InvalidDataException or IOException)
            {
                Log.Error($"Asset {path} of a bundle can't be read: {e.Message}");
                return null;
            }
        }
    }

    /// <summary>Closes its file; from then on it has no assets to load.</summary>
    public void Unload()
    {
        lock (_gate)
        {
            AssetNames = [];
            _archive.Dispose();
        }
    }

    public void Dispose() => Unload();

    private static bool Is(string path, string name) => path.Equals(name, StringComparison.OrdinalIgnoreCase)
        || Path.GetFileNameWithoutExtension(path).Equals(name, StringComparison.OrdinalIgnoreCase);
}
