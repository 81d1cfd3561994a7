using System.Text;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class AssetTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("assets").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void A_bundle_gives_its_assets_by_path_or_name_and_kind_until_it_is_unloaded()
    {
        var packed = AssetBundle.Pack(Files(("sprites/Coin.svg", "<svg/>"), ("config/coin.json", "{}"), ("config/game.json", "\uFEFF{\"a\":1}")));
        var bundle = AssetBundle.Open(new MemoryStream(packed))!;

        Assert.Equal(["config/coin.json", "config/game.json", "sprites/Coin.svg"], bundle.AssetNames);
        Assert.Equal("config/coin.json", bundle.Load("coin")!.Path);
        Assert.Equal("<svg/>", bundle.Load("coin", AssetKind.Picture)!.Text);
        Assert.Equal("{\"a\":1}", bundle.Load("config/GAME.json")!.Text);
        Assert.Null(bundle.Load("coin", AssetKind.Sound));
        Assert.Null(bundle.Load("co"));

        bundle.Unload();
        Assert.Null(bundle.Load("coin"));
    }

    [Fact]
    public void What_is_no_bundle_opens_as_none()
    {
        var file = Path.Combine(_folder, "broken");
        File.WriteAllBytes(file, AssetBundle.Pack(Files(("a.txt", "a")))[..20]);
        Assert.Null(AssetBundle.Open(file));
        Assert.Null(AssetBundle.Open(file + "missing"));
    }

    [Fact]
    public void A_manifest_lists_bundles_with_hashes_and_all_they_need()
    {
        var written = new BundleManifest();
        var content = AssetBundle.Pack(Files(("b.txt", "b"), ("a.txt", "a")));
        written.Add("default_data", content, "art", "sound");
        written.Add("art", [], "fonts");
        written.Add("fonts", [], "art");
        written.Add("sound", []);

        var read = BundleManifest.Find(AssetBundle.Open(new MemoryStream(written.Pack()))!)!;

        Assert.Equal(["default_data", "art", "fonts", "sound"], read.Bundles);
        Assert.Equal(Hash128.Of(AssetBundle.Pack(Files(("a.txt", "a"), ("b.txt", "b")))), read.HashOf("default_data"));
        Assert.Equal((content.Length, 0), (read.SizeOf("default_data"), read.SizeOf("nobody")));
        Assert.Equal(["art", "fonts", "sound"], read.DependenciesOf("default_data"));
        Assert.Equal(["fonts"], read.DependenciesOf("art"));
        Assert.Equal((false, default), (read.Contains("Art"), read.HashOf("Art")));
        Assert.Null(BundleManifest.Find(AssetBundle.Open(new MemoryStream(AssetBundle.Pack([])))!));
    }

    [Fact]
    public void Hashes_survive_their_text() =>
        Assert.All([default, Hash128.Of("x"u8), new Hash128(UInt128.MaxValue)], h => Assert.Equal((h, 32), (Hash128.Parse(h.ToString()), h.ToString().Length)));

    [Fact]
    public void Files_come_from_the_first_bundle_that_has_them_or_else_from_the_disk()
    {
        using var assets = new AssetFolder();
        assets.Write("config/game.json", "built-in");
        assets.Write("config/other.json", "built-in");
        assets.Write("config/game.svg", "<svg/>");
        var changes = 0;
        AssetFiles.Changed += () => changes++;
        AssetFiles.Bundles = [Bundle(("config/game.json", "first"), ("templates/a/New.ui", "New")), Bundle(("config/game.json", "second"))];

        Assert.Equal(["first", "built-in", null], new[] { "config/game.json", "config/other.json", "game.json" }.Select(AssetFiles.ReadText));
        Assert.Equal(["config/game.json", "config/other.json"], AssetFiles.List("config", "*.json"));
        Assert.Equal(["first", "<svg/>"], new[] { AssetKind.Text, AssetKind.Picture }.Select(k => AssetFiles.Find("Config/Game", k)!.Text));
        Assert.Null(AssetFiles.Find("game"));
        Assert.True(Template.Exists("New"));

        AssetFiles.Bundles[0].Unload();
        Assert.Equal("second", AssetFiles.ReadText("config/game.json"));
        AssetFiles.Bundles = [];
        Assert.Equal(("built-in", false, 2), (AssetFiles.ReadText("config/game.json"), Template.Exists("New"), changes));
    }

    [Theory]
    [InlineData("hat=cap", "cap")]
    [InlineData("hat=cap cap=hat", "cap")]
    [InlineData("hat=cap cap=flag flag=cap", "flag")]
    [InlineData("hat=crown", "hat")]
    public void A_template_stands_in_for_another_if_it_is_there(string variants, string found)
    {
        using var assets = new AssetFolder();
        foreach (var name in new[] { "hat", "cap", "flag" })
            assets.Write($"templates/{name}.ui", $"- Text text={name}");
        AssetFiles.Variants = variants.Split(' ').ToDictionary(variant => variant.Split('=')[0], variant => variant.Split('=')[1]);
        using var world = new World();
        Assert.Equal(found, Template.Build("hat").GetComponent<Text>()!.Value);
        AssetFiles.Variants = new Dictionary<string, string>();
    }

    private static AssetBundle Bundle(params (string Path, string Text)[] files) => AssetBundle.Open(new MemoryStream(AssetBundle.Pack(Files(files))))!;

    private static IEnumerable<KeyValuePair<string, byte[]>> Files(params (string Path, string Text)[] files) =>
        files.Select(f => KeyValuePair.Create(f.Path, Encoding.UTF8.GetBytes(f.Text)));
}
