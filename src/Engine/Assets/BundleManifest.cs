using System.Text.Json;

namespace Bandwagon.Engine;

/// <summary>Lists the bundles of one content version with their hashes and sizes, and which others each of them needs.</summary>
public sealed class BundleManifest
{
    private const string FileName = "manifest.json";

    private readonly Dictionary<string, Entry> _bundles = [];

    /// <summary>Names of all bundles, in the order they were added.</summary>
    public IReadOnlyList<string> Bundles => [.. _bundles.Keys];

    /// <summary>The manifest inside a bundle; null if it has none, or one that can't be right.</summary>
    public static BundleManifest? Find(AssetBundle bundle)
    {
        try
        {
            if (bundle.Load(FileName) is not { } file || JsonSerializer.Deserialize<Dictionary<string, Entry>>(file.Text) is not { } bundles)
                return null;
            if (bundles.FirstOrDefault(bundle => bundle.Value?.Hash is null) is { Key: { } nameless })
                throw new JsonException($"{nameless} has no hash.");
            var manifest = new BundleManifest();
            foreach (var (name, entry) in bundles)
                manifest._bundles[name] = entry;
            return manifest;
        }
        catch (JsonException e)
        {
            Log.Error($"A bundle manifest can't be read: {e.Message}");
            return null;
        }
    }

    public void Add(string bundle, byte[] content, params string[] dependencies) =>
        _bundles[bundle] = new Entry(Hash128.Of(content).ToString(), content.Length, dependencies);

    public bool Contains(string bundle) => _bundles.ContainsKey(bundle);

    /// <summary>Zero for a bundle that it doesn't list.</summary>
    public Hash128 HashOf(string bundle) => _bundles.TryGetValue(bundle, out var entry) ? Hash128.Parse(entry.Hash) : default;

    /// <summary>In bytes; 0 for a bundle that it doesn't list.</summary>
    public long SizeOf(string bundle) => _bundles.GetValueOrDefault(bundle)?.Size ?? 0;

    /// <summary>All that a bundle needs, also what those need in turn, each once and never itself.</summary>
    public IReadOnlyList<string> DependenciesOf(string bundle)
    {
        var found = new List<string>();
        Collect(bundle);
        found.Remove(bundle);
        return found;

        void Collect(string name)
        {
            foreach (var needed in _bundles.GetValueOrDefault(name)?.Dependencies ?? [])
            {
                if (found.Contains(needed))
                    continue;
                found.Add(needed);
                Collect(needed);
            }
        }
    }

    /// <summary>The bundle that carries this manifest.</summary>
    public byte[] Pack() => AssetBundle.Pack([new(FileName, JsonSerializer.SerializeToUtf8Bytes(_bundles))]);

    private sealed record Entry(string Hash, long Size, string[]? Dependencies);
}
