using Xunit;

namespace Quillfen.Tests;

/// <summary>What becomes of effects when the stats or the lobbies that they changed are replaced.</summary>
public sealed class EffectLifeTests
{
    [Fact]
    public void An_effect_that_outlives_its_stats_leaves_the_new_ones_alone()
    {
        using var campaign = new SmallCampaign();
        BaseEffect Apply() => EffectManager.instance.ApplyEffect("AddStaffers", new() { ["amount"] = 3L }, "Item-Megaphone", 0)!;
        var old = Apply();
        GameplayStatManager.instance.StartStep(GameplayStatManager.instance.Reset());
        campaign.NextFrame();
        var successor = Apply();
        EffectManager.instance.RemoveEffect(old);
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
        Assert.Equal("toys 1 2, coal 1 3, tea 1 4.5", Raised());
        using var log = new LogCapture();
        LiveEvent.Enter(campaign.game, new() { name = "fair", investments = "fair_investments" });
        Assert.Equal("toys 1 1, balloons 1 2", Raised());
        LiveEvent.Leave(campaign.game);
        Assert.Equal("toys 1 2, coal 1 3, tea 1 4.5", Raised());
        ItemManager.instance.RemoveItem("poster", 1);
        Assert.Equal("toys 0 4, coal 0 6, tea 0 9", Raised());
        Assert.DoesNotContain(log.Lines, line => line.Contains("gameplay stat") || line.Contains("investment speed"));
    }

    /// <summary>The lobbies with the number of multipliers on their income, and the seconds of their cycle.</summary>
    static string Raised() => string.Join(", ", InvestmentManager.instance.investmentConfigs.Select(lobby => FormattableString.Invariant(
        $"{lobby.name} {InvestmentManager.instance.GetBonusStat(lobby.name)!.multipliers.Count} {InvestmentManager.instance.GetProductionInterval(lobby)}")));
}
