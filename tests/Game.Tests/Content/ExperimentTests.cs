using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class ExperimentTests : IDisposable
{
    const string TWO = """
        { "experiments": [
          { "name": "shop_layout", "variants": [
            { "name": "a", "isDefault": true },
            { "name": "b", "replacementAssetPaths": { "AlertDialog": "templates/ConfirmDialog", "ratings": "data/config/marravista", "gone": "nowhere" } }] },
          { "name": "intro", "variants": [{ "name": "control_2", "isDefault": true, "replacementAssetPaths": { "ratings": "data/config/ads", "credits": "data/config/shop" } }] }
        ] }
        """;

    readonly HeadlessGame m_game = new();

    static ExperimentManager Experiments => ExperimentManager.instance;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void The_players_own_variant_comes_before_the_publishers_and_that_before_the_default()
    {
        m_game.Configs["experiments"] = TWO;
        m_game.Start();
        Assert.Equal(("a", "data/config/ads"), (Experiments.GetActiveVariantName("shop_layout"), Experiments.GetActiveAssetPath("ratings")));

        SetRemotely("b");
        m_game.Quit().Start();
        Assert.Equal("\n  shoplayout: b,\n  intro: control2\n", Experiments.GetActiveExperimentsTag());
        Assert.Equal(("data/config/marravista", "data/config/shop"), (Experiments.GetActiveAssetPath("ratings"), Experiments.GetActiveAssetPath("credits")));
        Assert.Contains("loginBonusItemName", AssetBundleManager.LoadConfig("ratings"));
        Assert.Null(Template.Get("AlertDialog").RootComponent<AlertDialog>());

        SetRemotely("c");
        m_game.Minimise().Wait(1).Restore().Wait(1);
        Assert.Equal(("b", true), (Experiments.GetActiveVariantName("shop_layout"), Experiments.marravistaResourcesChanged));

        Experiments.SetExperiment("shop_layout", "a", saveUser: true);
        Assert.Equal("data/config/marravista", Experiments.GetActiveAssetPath("ratings")); // A screen doesn't change while one looks at it.
        m_game.Quit().Start();
        Assert.Equal(("a", "data/config/ads"), (Experiments.GetActiveVariantName("shop_layout"), Experiments.GetActiveAssetPath("ratings")));
        Assert.NotNull(Template.Get("AlertDialog").RootComponent<AlertDialog>());
    }

    [Fact]
    public void A_choice_goes_with_its_variant_but_not_because_the_list_is_missing()
    {
        m_game.Configs["experiments"] = TWO;
        m_game.Start();
        Experiments.SetExperiment("shop_layout", "b", saveUser: false);
        Experiments.SetExperiment("intro", "control_2", saveUser: true);
        m_game.Configs["experiments"] = null;
        m_game.Quit().Start();
        Assert.Equal("b", Experiments.GetExperiment("shop_layout"));

        m_game.Configs["experiments"] = TWO.Replace("\"b\"", "\"c\"");
        m_game.Quit().Start();
        Assert.Equal((null, "control_2"), (Experiments.GetExperiment("shop_layout"), Experiments.GetExperiment("intro")));
        m_game.Configs.Clear();
        m_game.Quit().Start();
        Assert.Null(Experiments.GetActiveExperimentsTag());
    }

    void SetRemotely(string variant) =>
        File.WriteAllText(Path.Combine(m_game.SharedFolder, "remote_values.json"), $$"""{ "shop_layout": { "variant": "{{variant}}" } }""");
}
