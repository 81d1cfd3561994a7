/*
 * Tests how EffectManager applies effects by source, finds them again and takes them back, and how
 * BaseEffect creates them by type name and reads their options. The tests reach the manager
 * through its singleton and share one SmallCampaign, so a test that applies something also removes
 * it, or the next one would start with wrong stats. Results are read from the staffers stat, and
 * LogCapture holds the logged lines, which are compared whole and in order, so one extra warning
 * fails a test.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class EffectManagerTests : IClassFixture<SmallCampaign>
{
    static EffectManager manager => EffectManager.instance;

    [Fact]
    public void A_source_applies_all_its_effects_that_exist_and_can_take_them_back()
    {
        using var log = new LogCapture();
        var staffers = new EffectConfig { effectType = "AddStaffers", effectOptions = new() { ["amount"] = 3L } };
        // The null entry and the type in the wrong case are dropped with a logged line, so two of
        // the four configs become effects. The same config is listed twice to give two effects one
        // id.
        var effects = manager.ApplyEffects([staffers, null, new() { effectType = "addstaffers" }, staffers], "Item-Megaphone", 4);

        Assert.Equal(["Item-Megaphone-AddStaffers", "Item-Megaphone-AddStaffers"], effects.Select(effect => effect.id));
        Assert.Same(effects[0], manager.GetEffectById("Item-Megaphone-AddStaffers"));
        // Amount 3 times count 4 is 12 for each of the two effects, 24 together.
        Assert.Equal(24, GameplayStatManager.instance.GetGameplayStatValue("staffers"));

        // Whoever has the same id loses the same modifiers.
        manager.RemoveEffect(effects[1]);
        Assert.Equal(0, GameplayStatManager.instance.GetGameplayStatValue("staffers"));
        Assert.Null(manager.GetEffectById("Item-Megaphone-AddStaffers"));
        // Removing the second effect emptied the id lookup, but the first is still listed as
        // applied under its type. It has to be removed as well, without pushing the stat below 0.
        Assert.True(manager.HasEffectByType("AddStaffers"));
        manager.RemoveEffectsByType("AddStaffers");
        Assert.False(manager.HasEffectByType("AddStaffers"));
        Assert.Equal(0, GameplayStatManager.instance.GetGameplayStatValue("staffers"));
        // The lines follow the order of the configs: null, unknown type, then the repeated id.
        Assert.Equal(
            [
                "Warning: Unable to get effect id. Null effect config of effect type",
                "Error: unknown effect type: addstaffers",
                "Warning: An effect with the id already exists. Item-Megaphone-AddStaffers",
            ],
            log.Lines);
        Assert.Empty(manager.ApplyEffects(null, "Item-Megaphone", 1));
    }

    [Fact]
    public void An_effect_without_an_id_leaves_its_modifiers_behind()
    {
        manager.RemoveEffect(manager.ApplyEffect("AddStaffers", new() { ["amount"] = 3L }, "", 0));
        Assert.Equal(3, GameplayStatManager.instance.GetGameplayStatValue("staffers"));
        // A modifier without an id is kept under DEFAULT_ID, so removing the effect by its own id
        // misses it. Taking it back here also returns staffers to 0 for the other tests.
        GameplayStatManager.instance.RemoveGameplayStatAdditiveWithId("staffers", GameplayStatModifier.DEFAULT_ID);
        Assert.Equal(0, GameplayStatManager.instance.GetGameplayStatValue("staffers"));
    }

    [Theory]
    [InlineData("AddStaffers", true, false)]
    [InlineData("EndorsementInvestmentCost", true, true)]
    [InlineData("EndorsementInvestmentEffect", false, false)]
    [InlineData("GameplayStat", false, false)]
    [InlineData("", false, false)]
    public void Only_classes_of_effects_can_be_made_and_skills_have_their_own(string type, bool effect, bool skill)
    {
        using var log = new LogCapture();
        Assert.Equal((effect, skill), (BaseEffect.CreateEffect(type, null, "", 0) != null, EndorsementEffect.CreateEffect(type, null, "", 1, 5) != null));
        // Each factory that refuses a type logs one error. AddStaffers is refused only as a skill,
        // which makes one line; GameplayStat is refused by both, which makes two.
        Assert.Equal(Enumerable.Repeat("Error: unknown effect type: " + type, (effect ? 0 : 1) + (skill ? 0 : 1)), log.Lines);
    }

    [Fact]
    public void An_effect_works_once_however_often_it_is_applied()
    {
        using var log = new LogCapture();
        var updates = 0;
        Action listener = () => updates++;
        EffectManager.Events.OnEffectsUpdate.Add(listener);
        var effect = BaseEffect.CreateEffect("AddStaffers", new() { ["amount"] = 3L }, "test", 0)!;
        var staffers = new List<BigInteger>();
        var (apply, remove) = (new Action(() => manager.ApplyEffect(effect)), new Action(() => manager.RemoveEffect(effect)));
        foreach (var step in new[] { apply, apply, remove, manager.Clear })
        {
            step();
            staffers.Add(GameplayStatManager.instance.GetGameplayStatValue("staffers"));
        }
        manager.RemoveEffect(null);
        // The event is reached through the class and outlives this test, so the listener has to
        // leave it.
        EffectManager.Events.OnEffectsUpdate.Remove(listener);

        Assert.Equal([3, 3, 0, 0], staffers);
        // Five calls were made, counting the second apply and the removal of null, and five
        // updates are expected, though not all of them changed a stat.
        Assert.Equal(5, updates);
        Assert.Empty(manager.appliedEffects);
        Assert.Equal(
            ["Warning: An effect with the id already exists. test", "Error: effect is already applied.", "Error: effect hasn't been applied yet."],
            log.Lines);
    }

    /// <summary>
    /// The effect has a count of 4, which is used when the second argument is true. Whole numbers
    /// are rounded half to even before they are multiplied: 2.5 gives 2, and 3.5 gives 4 and then
    /// 16, not 14. A product beyond int stops at int.MaxValue, but an option that is itself too
    /// large is an error and reads as 0. A missing option is 0 without an error, while a null is an
    /// error for a number and fine for a string.
    /// </summary>
    public static TheoryData<string, Func<BaseEffect, object?>, object?, bool> Options => new()
    {
        { "2.5", effect => effect.GetOptionIntValue("option", false), 2, true },
        { "3.5", effect => effect.GetOptionIntValue("option", true), 16, true },
        { "\"12\"", effect => effect.GetOptionIntValue("option", false), 12, true },
        { "\"2.5\"", effect => effect.GetOptionIntValue("option", false), 2, true },
        { "1000000000", effect => effect.GetOptionIntValue("option", true), int.MaxValue, true },
        { "3000000000", effect => effect.GetOptionIntValue("option", false), 0, false },
        { "null", effect => effect.GetOptionIntValue("option", false), 0, false },
        { "[1]", effect => effect.GetOptionFloatValue("option", false), 0f, false },
        { "7", effect => effect.GetOptionFloatValue("option", true), 28f, true },
        { "\"many\"", effect => effect.GetOptionFloatValue("option", true), 0f, false },
        { "12.5", effect => effect.GetOption<string>("option"), "12.5", true },
        { "null", effect => effect.GetOption<string>("option"), null, true },
        { "{}", effect => effect.GetOption<string>("option"), null, false },
        { "\"1.5e12\"", effect => effect.GetOption<BigInteger>("option"), (BigInteger)1_500_000_000_000, true },
        { "\"lots\"", effect => effect.GetOption<BigInteger>("option"), (BigInteger)0, false },
        { "[\"a\", 2]", effect => string.Join(' ', effect.GetOption<List<string>>("option")!), "a 2", true },
        { "\"a\"", effect => effect.GetOption<List<string>>("option"), null, false },
        { "1", effect => effect.GetOptionIntValue("another", true), 0, true },
    };

    [Theory]
    [MemberData(nameof(Options))]
    public void Options_are_read_as_what_is_asked_for(string json, Func<BaseEffect, object?> read, object? value, bool readable)
    {
        using var log = new LogCapture();
        var effect = BaseEffect.CreateEffect("BaseEffect", JsonUtil.Deserialize<Dictionary<string, object?>>($$"""{"option": {{json}}}"""), "", 4)!;
        Assert.Equal(value, read(effect));
        Assert.Equal(readable ? [] : ["Error: Exception getting option option."], log.Lines);
    }

    /// <summary>
    /// A filled list of investments wins over a single investment, and an empty list falls back to
    /// it. With an empty list and no single investment nothing is concerned, even if the alignment
    /// is "all".
    /// </summary>
    [Theory]
    [InlineData("""{"investment": "toys"}""", "toys", 0)]
    [InlineData("""{"investments": ["toys", "tea"], "investment": "coal"}""", "toys tea", 0)]
    [InlineData("""{"investments": [], "investment": "coal"}""", "coal", 0)]
    [InlineData("""{"investments": [], "alignment": "all"}""", "", 0)]
    [InlineData("""{"alignment": "neutral"}""", "tea", 0)]
    [InlineData("""{"alignment": "ideology_specific"}""", "toys coal", 0)]
    [InlineData("""{"alignment": "all"}""", "toys coal tea", 0)]
    [InlineData("{}", "toys coal tea", 3)]
    public void An_effect_knows_which_investments_it_concerns(string options, string investments, int warnings)
    {
        using var log = new LogCapture();
        var effect = BaseEffect.CreateEffect("MultiplyInvestmentBonus", JsonUtil.Deserialize<Dictionary<string, object?>>(options), "", 0)!;
        // The query runs when the names are joined below, and only once. Without any option each
        // of the three configs asked logs a warning, so going through it again would double them.
        var concerned = InvestmentManager.instance.investmentConfigs.Where(config => effect.TargetsInvestment(config.name, config.alignment));
        Assert.Equal(investments, string.Join(' ', concerned.Select(config => config.name)));
        Assert.Equal(Enumerable.Repeat("Warning: alignment is null or empty, defaulting to all alignments.", warnings), log.Lines);
    }
}
