/*
 * Checks how LootHelper turns a prize into an amount of a resource and how it draws a prize from a
 * table by odds. The cases share one SmallStore, which the fixture keeps for the whole class, so
 * what a case depends on is set again at its start. Faulty prizes give null and a warning, and the
 * draw is made predictable by replacing Chance.Roll.
 */
using Xunit;

namespace Quillfen.Tests;

public sealed class LootHelperTests(SmallStore store) : IClassFixture<SmallStore>
{
    /// <summary>With nothing in the bank and no income: such prizes are worth 1.</summary>
    [Theory]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":"1e3"}}""", "Premium 1000")]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Premium","resourceAmount":"0"}}""", "Warning: Invalid Resource amount 0")]
    [InlineData("""{"type":"Resource","parameters":{"resourceAmount":"5"}}""", "Warning: Invalid Resource type ")]
    [InlineData("""{"type":"BankedPrestige","parameters":{"multiplier":0.5}}""", "Prestige 1")]
    [InlineData("""{"type":"BankedPrestige","parameters":{"multiplier":-1}}""", "Warning: Invalid BankedPrestige multiplier -1")]
    [InlineData("""{"type":"TimeWarp","parameters":{"period":3600}}""", "Points 1")]
    [InlineData("""{"type":"TimeWarp"}""", "Warning: Invalid TimeWarp period 0")]
    [InlineData("{}", "Warning: Unhandled loot type None")]
    [InlineData("null", "Warning: Invalid loot")]
    public void A_prize_becomes_an_amount_of_a_resource(string loot, string prize)
    {
        // Without investments there is no income, so a TimeWarp of 3600 falls back to 1 point.
        store.user.investments = [];
        using var log = new LogCapture();
        var reward = LootHelper.GetReward(JsonUtil.Deserialize<LootConfig>(loot));
        // For a refused prize the last log line stands in for the result, so the warning must be
        // the last thing logged.
        Assert.Equal(prize, reward == null ? log.Lines[^1] : $"{reward.parameters!["resourceType"]} {reward.parameters["resourceAmount"]}");
    }

    [Theory]
    [InlineData(0f, "a")]
    [InlineData(0.24f, "a")]
    [InlineData(0.25f, "c")]
    [InlineData(0.99f, "c")]
    [InlineData(1f, null)]
    public void Higher_odds_win_more_often(float roll, string? winner)
    {
        // The odds add up to 4, so a roll of 0.24 lands at 0.96, within a's share, and 0.25 lands
        // at 1, where c begins. Odds of 0 leave b no share, and a roll of 1 lies past the end and
        // wins nothing.
        var (dice, names) = (Chance.Roll, new[] { ("a", 1f), ("b", 0f), ("c", 3f) });
        Chance.Roll = () => roll;
        var table = new LootTableConfig
        {
            name = "fair",
            loots = [.. names.Select(name => new LootConfig
            {
                odds = name.Item2, type = LootType.Resource, parameters = new() { ["resourceType"] = name.Item1, ["resourceAmount"] = "1" },
            })],
        };
        Assert.Equal(winner, LootHelper.RollForReward(table)?.parameters!["resourceType"]);
        Chance.Roll = dice;
    }
}
