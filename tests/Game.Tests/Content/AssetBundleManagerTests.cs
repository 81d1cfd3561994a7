/*
 * Checks how AssetBundleManager picks one asset when two loaded bundles hold the same name, and
 * how experiments swap one asset for another. The constructor packs bundles in memory, adds them
 * in order and calls UpdateAssets, which has to come after them. Each packed file holds its bundle
 * and path as text, so a result tells where it came from.
 */
using System.Text;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class AssetBundleManagerTests : IDisposable
{
    readonly World m_world = new();

    public AssetBundleManagerTests()
    {
        AddBundle("one", "data/prices.json", "sprites/hat.svg", "sprites/new/flag.svg");
        AddBundle("two", "data/prices.json", "sprites/hat.svg", "sprites/cap.svg");
        AssetBundleManager.instance.UpdateAssets();
    }

    public void Dispose()
    {
        // A static list, which would otherwise outlive this test and serve its bundles to others.
        AssetFiles.Bundles = [];
        m_world.Dispose();
    }

    [Fact]
    public void Of_texts_the_later_bundle_counts_and_of_pictures_the_earlier()
    {
        Assert.Equal("two: data/prices.json", AssetBundleManager.LoadConfig("Prices"));
        // Folder and case are ignored in the search, but an ending in the path finds nothing.
        Assert.Equal("one: sprites/hat.svg", Picture("elsewhere/HAT"));
        Assert.Null(Picture("elsewhere/hat.svg"));

        // This world has no environment file, and so no leave to use bundles.
        AssetBundleManager.instance.StartStep(AssetBundleManager.instance.Initialize());
        Assert.Equal("two: data/prices.json", AssetBundleManager.LoadConfig("Prices"));
        // The lower-case path was not asked for before, so what was served is remembered by its
        // exact spelling.
        Assert.Null(Picture("elsewhere/hat"));
        Assert.Equal("one: sprites/hat.svg", Picture("elsewhere/HAT")); // It was served before.
    }

    [Theory]
    [InlineData("hat=cap", "two: sprites/cap.svg")]
    [InlineData("hat=cap cap=hat", "two: sprites/cap.svg")]
    [InlineData("hat=elsewhere/hat", "one: sprites/hat.svg")]
    [InlineData("hat=cap cap=flag flag=cap", "one: sprites/new/flag.svg")]
    [InlineData("hat=crown", "one: sprites/hat.svg")]
    public void An_experiment_puts_another_asset_in_the_place_of_one(string variants, string found)
    {
        // Swaps are followed until a name comes up twice: hat, cap, flag, then cap again stops at
        // flag. An unknown target such as crown leaves the hat.
        foreach (var variant in variants.Split(' '))
            ExperimentManager.instance.activeAssets.Add(variant.Split('=')[0], variant.Split('=')[1]);
        Assert.Equal(found, Picture("sprites/hat"));
    }

    static string? Picture(string path) => AssetBundleManager.Load(path, AssetKind.Picture)?.Text;

    static void AddBundle(string name, params string[] files)
    {
        var content = AssetBundle.Pack(files.Select(file => KeyValuePair.Create(file, Encoding.UTF8.GetBytes($"{name}: {file}"))));
        DownloadManager.instance.LoadedAssetBundles.Add(new(name, AssetBundle.Open(new MemoryStream(content)), Hash128.Of(content), ""));
    }
}
