using System.Text;

namespace Bandwagon.Engine;

/// <summary>
/// Keeps downloaded bundles by address and version. A file is there whole or not at all: it is written beside its place, flushed and then renamed.
/// </summary>
public sealed class DownloadCache
{
    private readonly string _folder;

    public DownloadCache(string folder)
    {
        _folder = folder;
        try
        {
            Directory.CreateDirectory(folder);
            // Downloads that an earlier run broke off leave their beginnings.
            foreach (var rest in Directory.GetFiles(folder, "*" + Download.Unfinished))
                File.Delete(rest);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, "Download cache");
        }
    }

    public bool Has(string url, Hash128 version) => File.Exists(FileOf(url, version));

    /// <summary>Opens the bundle from the cache, or downloads it first. A download of low priority starts when no other runs.</summary>
    public Download Request(string url, Hash128 version, bool lowPriority = false) => new(url, FileOf(url, version), lowPriority);

    /// <summary>Addresses may hold anything, so files are named by hashes.</summary>
    private string FileOf(string url, Hash128 version) => Path.Combine(_folder, $"{Hash128.Of(Encoding.UTF8.GetBytes(url))}-{version}");
}
