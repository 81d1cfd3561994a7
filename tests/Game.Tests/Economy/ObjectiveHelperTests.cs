/*
 * Checks that ObjectiveHelper reports how far the player has come towards an objective, whether
 * that is enough, and how the goal is written. Objectives are read from JSON as the content would
 * give them, and the static helper measures them against the running game that ProfileFixture has
 * set up. That one profile serves the whole class, so the tests read it and must not change its
 * counts.
 */
using Xunit;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Quillfen.Tests;

public sealed class ObjectiveHelperTests(ProfileFixture profile) : IClassFixture<ProfileFixture>
{
    /// <summary>
    /// The type reads backwards: a prerequisite of type disabled passes while its bool is false.
    /// </summary>
    const string Met = """{"type":"prereq","dictionary":{"type":"disabled","bool":false}}""";
    const string Missed = """{"type":"prereq","dictionary":{"type":"disabled","bool":true}}""";

    /// <summary>Progress, goal, and whether that is enough; no numbers where there is nothing to measure.</summary>
    [Theory]
    [InlineData("""{"type":"statValue","statType":"saved_all","statName":"handshakes","bigInt":"6000000000"}""", "6000000000/6000000000", true)]
    [InlineData("""{"type":"statValue","statType":"saved_all","statName":"handshakes","bigInt":"6000000000","comparisonType":"gt"}""", "6000000000/6000000000", false)]
    [InlineData("""{"type":"statValue","statType":"saved_all","statName":"handshakes","bigInt":"1e12"}""", "6000000000/1000000000000", false)]
    [InlineData("""{"type":"statValue","statType":"gameplay","statName":"click_bonus","bigInt":"1"}""", "10/1", true)]
    [InlineData("""{"type":"allInvestmentAmount","int":10}""", "9/10", false)]
    [InlineData("""{"type":"trophiesClaimed","trophyType":"Trophy","bigInt":"1"}""", "0/1", false)]
    [InlineData("""{"type":"eventMaxLevel","int":5}""", "0/5", false)]
    [InlineData("""{"type":"complex","operatorType":"and","list":[""" + Met + "," + Missed + "," + Met + "]}", "2/3", false)]
    [InlineData("""{"type":"complex","operatorType":"or","list":[""" + Missed + "," + Met + "]}", "1/1", true)]
    [InlineData("""{"type":"complex","operatorType":"and","list":[""" + """{"type":"complex","operatorType":"or","list":[""" + Met + "]}]}", "1/1", true)]
    [InlineData("""{"type":"complex","operatorType":"and","list":[]}""", "0/0", true)]
    [InlineData("""{"type":"complex","operatorType":"xor","list":[""" + Missed + "]}", "0/0", true)]
    [InlineData("""{"type":"complex","operatorType":"and"}""", "/", false)]
    [InlineData("""{"type":"prereq"}""", "/", false)]
    [InlineData("""{"type":"statValue","statType":"saved_all","statName":"handshakes"}""", "/", false)]
    [InlineData("""{"type":"glory"}""", null, false)]
    [InlineData("null", null, false)]
    public void An_objective_measures_progress(string objective, string? progress, bool met)
    {
        profile.game.RunFrame(0.01);
        var result = ObjectiveHelper.EvaluateObjective(JsonUtil.Deserialize<Parameters>(objective));
        // A null result, as for an unknown type, differs from a result without numbers, which
        // prints as a bare slash. With "and" the goal is the number of parts, so two met of three
        // give 2/3; with "or" one met part is enough and the goal is 1. allInvestmentAmount takes
        // the smallest holding, 9 among the profile's 9, 12 and 15.
        Assert.Equal(progress, result == null ? null : $"{result.haveAmount}/{result.requiredAmount}");
        // Reaching the goal is enough unless comparisonType says otherwise: 6000000000 of
        // 6000000000 is met, but not with "gt". No result counts as not met.
        Assert.Equal(met, result?.IsMet() == true);
    }

    /// <summary>
    /// Numbers in the thousands are written out and millions are shortened. A complex objective has
    /// no single number to show, so it gives null.
    /// </summary>
    [Theory]
    [InlineData("""{"type":"allInvestmentAmount","int":25000}""", "25,000")]
    [InlineData("""{"type":"trophiesClaimed","trophyType":"Trophy","bigInt":"2500000"}""", "2.5M")]
    [InlineData("""{"type":"complex","operatorType":"and","list":[]}""", null)]
    [InlineData("null", null)]
    public void The_goal_is_shown_where_it_is_a_number(string objective, string? text) =>
        Assert.Equal(text, ObjectiveHelper.LocalizeObjectiveAmount(JsonUtil.Deserialize<Parameters>(objective)));
}
