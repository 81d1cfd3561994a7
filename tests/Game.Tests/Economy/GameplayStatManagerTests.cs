/*
 * Tests the manager that owns the gameplay stats: how it builds them from the configs, tells
 * listeners of changes, answers wrong names and starts anew. The tests share one campaign and so
 * one manager. They must therefore leave the stats as the configs made them, or the check of all
 * base values would depend on which test ran first.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class GameplayStatManagerTests(SmallCampaign campaign) : IClassFixture<SmallCampaign>
{
    static GameplayStatManager manager => GameplayStatManager.instance;

    /// <summary>
    /// The order counts as much as the values, because texts that list changes stat by stat follow
    /// it. The two election stats are compared by name only.
    /// </summary>
    [Fact]
    public void The_stats_come_from_the_configs_in_a_fixed_order() =>
        Assert.Equal(
            [
                "click_bonus 10", "staffers 0", "staffer_bonus 0",
                "resource_generator_bonus_AscensionTier1 2", "resource_generator_interval_AscensionTier1 60",
                "investment_bonus_from_prestige_percent 200",
                "investment_cost_toys 50", "investment_bonus_toys 1000", "investment_speed_toys 0",
                "investment_cost_coal 700", "investment_bonus_coal 3000", "investment_speed_coal 0",
                "investment_cost_tea 8000", "investment_bonus_tea 9000", "investment_speed_tea 0",
                "spell_duration_default_2 300", "spell_cooldown_default_2 900",
                "election_funds", "election_goal",
            ],
            manager.gameplayStats.Select(stat => stat.Key.StartsWith("election") ? stat.Key : $"{stat.Key} {stat.Value.baseValue}"));

    [Fact]
    public void Listeners_hear_of_every_change_and_a_wrong_name_only_warns()
    {
        var heard = new List<string>();
        Action<string> listener = heard.Add;
        manager.statChangedCallbacks.Add(listener);
        using var log = new LogCapture();

        manager.AddGameplayStatAdditive("staffers", new("m", 3));
        manager.ModifyGameplayStatBase("staffers", 2);
        // The base of 2 and the additive of 3 make 5.
        Assert.Equal(5, manager.GetGameplayStatValue("staffers"));
        manager.RemoveGameplayStatAdditiveWithId("staffers", "nobody");
        manager.RemoveGameplayStatAdditiveWithId("staffers", "m");
        manager.ModifyGameplayStatBase("staffers", -2);
        // The second stat is refused, so its 99 must not show when the value is read at the end.
        manager.AddGameplayStat(new GameplayStat("staffers", 99));
        manager.AddGameplayStat(null);
        manager.AddGameplayStatMultiplier("luck", new("m", 1));
        Assert.Equal(0, manager.GetGameplayStatValue("spell_duration_party"));

        manager.statChangedCallbacks.Remove(listener);
        // One notice is expected for each of the five changes made to staffers above, and the
        // removal for an id that nobody has is among them. The refused calls add none.
        Assert.Equal(Enumerable.Repeat("staffers", 5), heard);
        Assert.Equal(0, manager.GetGameplayStatValue("staffers"));
        Assert.Equal(
            [
                "Error: There are two gameplay stats called staffers; the first one stays.",
                "Warning: gameplay stat is null.",
                "Warning: luck is not a registered gameplay stat.",
                "Warning: gameplay stat spell_duration_party not found.",
            ],
            log.Lines);
    }

    [Fact]
    public void Only_a_reset_builds_the_stats_anew_and_then_without_modifiers()
    {
        // 10000 is one hundred percent, so a click bonus of 10 becomes 20. It shows below whether
        // the modifier survived.
        manager.AddGameplayStatMultiplier("click_bonus", new("m", 10000));
        using var log = new LogCapture();
        manager.StartStep(manager.Initialize());
        campaign.NextFrame();
        Assert.Equal(["Warning: GameplayStatManager is already initialized."], log.Lines);
        Assert.Equal(20, manager.GetClickBonus());

        // The reset runs as a step, so a frame has to pass before the new stats can be read.
        manager.StartStep(manager.Reset());
        campaign.NextFrame();
        Assert.True(manager.initialized);
        Assert.Equal(10, manager.GetClickBonus());
    }
}
