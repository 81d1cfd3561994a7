/*
 * Checks how ResourceManager changes, generates and collects resources and remembers the chosen
 * buy amount. Each test first starts a SmallStore, then drives the manager through its static
 * instance and compares amounts, saved statistics and callback arguments with figures worked out
 * from the store's config.
 */
using Xunit;

namespace Quillfen.Tests;

public sealed class ResourceManagerTests
{
    static ResourceManager resources => ResourceManager.instance;

    static string Earned(string stat) => UserManager.instance.GetSavedStatAllValue("resource_" + stat, GameMode.None).ToString();

    /// <summary>What there is after a change from 100, and the statistics "all", "from fairs" and "spent".</summary>
    [Theory]
    [InlineData("Points", 50, "150", "50 50 0")]
    [InlineData("Points", -40, "60", "0 0 0")]
    [InlineData("Points", -150, "0", "0 0 0")]
    [InlineData("Event", 5, "105", "5 5 0")]
    [InlineData("Event", -3, "97", "0 0 3")]
    [InlineData("Tulips", 5, "100", "0 0 0")]
    public void A_change_is_counted_and_never_leaves_less_than_nothing(string type, int delta, string amount, string statistics)
    {
        using var store = new SmallStore();
        store.user.resources![type] = 100;
        var heard = new List<BigInteger>();
        resources.eventResourceModifiedCallbacks.Add(heard.Add);
        // Of the three sources only "_fairs" has a statistic to read here; the empty one and null
        // must not count the change again, so +50 leaves the plain statistic at 50. A loss is
        // recorded as spent for Event but not for Points, and Tulips, which the config doesn't
        // name, stay at 100.
        resources.ModifyResource(type, delta, ["_fairs", "", null]);
        Assert.Equal(amount, resources.GetResourceAmount(type).ToString());
        Assert.Equal(statistics, $"{Earned(type)} {Earned(type + "_fairs")} {Earned(type + "_spent")}");
        Assert.Equal(type == "Event" ? [delta] : [], heard);
    }

    [Fact]
    public void An_event_has_resources_of_its_own_beside_the_common_ones()
    {
        using var store = new SmallStore();
        store.Hold("Points 100, Premium 100");
        store.EnterEvent();
        resources.ModifyResource("Points", 7);
        resources.ModifyResource("Premium", 7);
        resources.ModifyResource("EventCorn", 7);
        // The event's own Points start at 50, not at the 100 held before, so 7 more make 57.
        // Premium isn't in the event's config and goes on from 100.
        Assert.Equal(["57", "107", "7"], new[] { "Points", "Premium", "EventCorn" }.Select(type => resources.GetResourceAmount(type).ToString()));
        Assert.Equal("100", resources.GetResource("Points", GameMode.Default).ToString());
        Assert.Equal(["Points", "Water", "Oil", "Dust"], resources.generatedResourceTypes);
        Assert.Equal(["Event", "EventCorn"], resources.eventResourceTypes);
        Assert.Equal("7", UserManager.instance.GetSavedStatAllValue("resource_Premium", GameMode.Default).ToString());
    }

    /// <summary>Seconds run, then what was generated and the seconds left for the next cycle.</summary>
    [Theory]
    [InlineData("Water", 9.5f, 0, 9.5f)]
    [InlineData("Water", 25.75f, 6, 5.75f)]
    [InlineData("Oil", 2f, int.MaxValue, 0f)]
    [InlineData("Dust", 1000f, 0, 1000f)]
    [InlineData("Snow", 1000f, 0, 0f)]
    public void A_generator_pays_whole_cycles_and_keeps_the_rest(string type, float seconds, int generated, float rest)
    {
        using var store = new SmallStore();
        resources.ProcessGeneratedResources(seconds, true, true);
        // Water pays 3 per 10 seconds, so 25.75 seconds give two cycles, 6, and a rest of 5.75.
        // Oil would come to 4,000,000,000 and stops at int.MaxValue. Dust, with interval 0, only
        // gathers time; Snow is disabled and doesn't even do that.
        Assert.Equal((generated, rest), (resources.GetGeneratedResourceAmount(type), resources.GetResourceGeneratorTime(type)));
        var collected = new List<string>();
        resources.resourceCollectedCallbacks.Add((resource, amount) => collected.Add(resource + amount));
        resources.CollectGeneratedResource(type);
        Assert.Equal(generated.ToString(), resources.GetResourceAmount(type).ToString());
        Assert.Equal(0, resources.GetGeneratedResourceAmount(type));
        // Collecting nothing is still announced, as "Dust0", but a disabled generator stays
        // silent.
        Assert.Equal(type == "Snow" ? [] : [type + generated], collected);
    }

    [Fact]
    public void The_buy_amount_goes_round_and_is_kept()
    {
        using var store = new SmallStore();
        var chosen = new List<int>();
        resources.buyAmountUpdatedCallbacks.Add(chosen.Add);
        for (var tap = 0; tap < 7; tap++)
            resources.ChangeBuyAmount();
        Assert.Equal([10, 25, 100, -2, -1, 1, 10], chosen);
        Assert.Equal(1, store.user.gameSettings!.buyAmountIndex);

        // There are six choices, so index 9 points past them. Switching the mode settles on the
        // last one, index 5, and writes it back.
        store.user.gameSettings.buyAmountIndex = 9;
        resources.StartStep(resources.SwitchMode());
        Assert.Equal((ResourceManager.BUY_MAX, 5), (resources.buyAmount, store.user.gameSettings.buyAmountIndex));
    }
}
