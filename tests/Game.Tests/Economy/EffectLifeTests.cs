/*
 * Checks that effects neither vanish, double nor linger when stats or lobbies are rebuilt
 * underneath them. Each test applies effects, forces a rebuild through a stat reset, an event or a
 * restart, and compares the numbers before and after. The helpers turn the live state into text,
 * so one comparison covers many modifiers and shows which of them differs.
 */
using Xunit;

namespace Quillfen.Tests;

/// <summary>What becomes of effects when the stats or the lobbies that they changed are replaced.</summary>
public sealed class EffectLifeTests
{
    [Fact]
    public void An_effect_that_outlives_its_stats_leaves_the_new_ones_alone()
    {
        using var campaign = new SmallCampaign();
        // Both effects get the same name, amount and source, so only the effect object itself
        // tells the old one from its successor.
        BaseEffect Apply() => EffectManager.instance.ApplyEffect("AddStaffers", new() { ["amount"] = 3L }, "Item-Megaphone", 0)!;
        var old = Apply();
        // The reset runs as a step over frames, so a frame has to pass before the successor is
        // applied to the new stats.
        GameplayStatManager.instance.StartStep(GameplayStatManager.instance.Reset());
        campaign.NextFrame();
        var successor = Apply();
        EffectManager.instance.RemoveEffect(old);
        // Removing the old effect must not take away the successor's 3, although both look alike.
        Assert.Equal(3, GameplayStatManager.instance.GetGameplayStatValue("staffers"));
        EffectManager.instance.RemoveEffect(successor);
        Assert.Equal(0, GameplayStatManager.instance.GetGameplayStatValue("staffers"));
    }

    /// <summary>An event has other lobbies, so what an item did to those of the campaign is taken back there and done anew here.</summary>
    [Fact]
    public void Effects_follow_the_player_from_mode_to_mode()
    {
        using var campaign = new SmallCampaign();
        ItemManager.instance.AddItem("poster", 1, true);
        // Each entry is the lobby's name, its count of multipliers and its cycle in seconds,
        // written in the invariant culture so that 4.5 has a point everywhere.
        Assert.Equal("toys 1 2, coal 1 3, tea 1 4.5", Raised());
        // Logging is captured from here on, so that complaints raised by the changes of mode are
        // seen.
        using var log = new LogCapture();
        LiveEvent.Enter(campaign.game, new() { name = "fair", investments = "fair_investments" });
        Assert.Equal("toys 1 1, balloons 1 2", Raised());
        LiveEvent.Leave(campaign.game);
        // The counts must be 1 again; 2 would mean that the poster was applied a second time on
        // the return.
        Assert.Equal("toys 1 2, coal 1 3, tea 1 4.5", Raised());
        ItemManager.instance.RemoveItem("poster", 1);
        // Without the poster the multiplier is gone and the cycles double, from 2 to 4 seconds for
        // toys, so its effect was fully taken back.
        Assert.Equal("toys 0 4, coal 0 6, tea 0 9", Raised());
        Assert.DoesNotContain(log.Lines, line => line.Contains("gameplay stat") || line.Contains("investment speed"));
    }

    /// <summary>A player with everything: items, upgrades, friends, a spell and a sponsor's bonus.</summary>
    [Fact]
    public void All_that_helps_helps_as_much_after_a_restart_and_an_event()
    {
        using var game = new HeadlessGame().Start();
        game.SetLevel(40);
        game.SetAlignment("liberal");
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        // An item whose limit is 0 still gets one, so that its effect takes part.
        foreach (var item in ItemManager.instance.GetItemConfigs()!.Where(item => item.name != ItemManager.ALL_EVENT_BADGE))
            ItemManager.instance.SetItemCount(item, Math.Max(item.limit, 1), true);
        foreach (var upgrade in UpgradeManager.instance.upgradeItemConfigs!)
            UpgradeManager.instance.SetUpgradeCreatedAt(upgrade.name, 1);
        AdManager.instance.SetLastBonusPeriodStartTime(TimeManager.instance.serverTime);
        AdManager.instance.SetStackedAdsCount(3);
        game.Away(1);
        SpellManager.instance.CastSpell("AllInvestmentBonus", 1, 0);
        var before = Modifiers();
        // A large minimum keeps the comparisons below from passing on lists that are nearly empty.
        Assert.InRange(before.Count, 500, int.MaxValue);

        game.Away(1);
        Assert.Equal(before, Modifiers());
        // The restart runs over several frames, so the modifiers may be read only once the game
        // reports that it is ready.
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        game.WaitUntil(GameManager.IsReady);
        Assert.Equal(before, Modifiers());
        LiveEvent.EnterFair(game);
        LiveEvent.Leave(game);
        Assert.Equal(before, Modifiers());
    }

    /// <summary>
    /// Sorting makes the list independent of the order in which effects were applied again.
    /// Intervals are written with three decimals, so tiny rounding differences from repeated
    /// multiplying and dividing do not count.
    /// </summary>
    static List<string> Modifiers() =>
    [
        .. GameplayStatManager.instance.gameplayStats.Values
            .SelectMany(stat => stat.multipliers.Concat(stat.additives).Select(modifier => $"{stat.statName} {modifier.id} {modifier.modValue}")).Order(),
        .. InvestmentManager.instance.investmentConfigs.Select(lobby => $"{lobby.name} {InvestmentManager.instance.GetProductionInterval(lobby):0.000}"),
    ];

    /// <summary>The lobbies with the number of multipliers on their income, and the seconds of their cycle.</summary>
    static string Raised() => string.Join(", ", InvestmentManager.instance.investmentConfigs.Select(lobby => FormattableString.Invariant(
        $"{lobby.name} {InvestmentManager.instance.GetBonusStat(lobby.name)!.multipliers.Count} {InvestmentManager.instance.GetProductionInterval(lobby)}")));
}
