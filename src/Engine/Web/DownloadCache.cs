using System.Text;

namespace Bandwagon.Engine;

/// <summary>
/// Keeps downloaded bundles: by the hash of their content where that is known, so that what hasn't changed isn't downloaded again, and otherwise by address
/// and version. A file is there whole or not at all: it is written beside its place, flushed and then renamed.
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

    /// <summary>Whether the content with this hash is there, from wherever it came.</summary>
    public bool Has(Hash128 hash) => File.Exists(FileOf(hash));

    /// <summary>Opens the bundle from the cache, or downloads it first. A download of low priority starts when no other runs.</summary>
    public Download Request(string url, Hash128 version, bool lowPriority = false) => new(url, FileOf(url, version), lowPriority);

    /// <summary>The same for a bundle of which a manifest tells hash and size: it fails if anything else comes.</summary>
    public Download Request(string url, Hash128 hash, long size, bool lowPriority = false) => new(url, FileOf(hash), lowPriority, hash, size);

    /// <summary>What came was a bundle, but no good one: the next one who asks gets another.</summary>
    public void Forget(string url, Hash128 version) => Delete(file => file == FileOf(url, version));

    /// <summary>Deletes all but a manifest and the bundles that it lists. Who has others open can go on using them.</summary>
    public void KeepOnly(string manifestUrl, Hash128 version, BundleManifest manifest)
    {
        var kept = manifest.Bundles.Select(bundle => FileOf(manifest.HashOf(bundle))).Append(FileOf(manifestUrl, version)).ToHashSet();
        Delete(file => !kept.Contains(file));
    }

    private void Delete(Func<string, bool> isOver)
    {
        try
        {
            foreach (var file in Directory.GetFiles(_folder).Where(isOver))
                File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Old downloads can't be deleted: {e.Message}");
        }
    }

    /// <summary>Addresses may hold anything, so files are named by hashes.</summary>
    private string FileOf(string url, Hash128 version) => Path.Combine(_folder, $"{Hash128.Of(Encoding.UTF8.GetBytes(url))}-{version}");

    private string FileOf(Hash128 hash) => Path.Combine(_folder, hash.ToString());
}
