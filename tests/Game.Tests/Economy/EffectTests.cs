/*
 * Applies every class of effect by its name, looks at what it changes, removes it and looks again.
 * The Effects table covers modifiers of gameplay stats, which Changes collects by the id "test",
 * along with the numbers in the descriptions. OtherEffects covers what shows elsewhere, such as
 * intervals, free shop items and automatic clicks. Further tests deal with granted levels, bonuses
 * that build on each other and texts for large numbers and skill levels. The campaign is shared by
 * all the cases, so a modifier left under "test" would turn up in the next one.
 */
using System.Text.RegularExpressions;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Every class of effect, with the player owning 25 toys and 75 coal lobbies, 40 prestige and 3 staffers.</summary>
public sealed partial class EffectTests : IClassFixture<SmallCampaign>
{
    readonly SmallCampaign campaign;

    /// <summary>
    /// A new instance is made for each case, so this runs before every one of them while the
    /// campaign stays the same. The reset is needed because ModifyGameplayStatBase leaves its
    /// change in the base of staffers. The new frame lets counts that are read once a frame catch
    /// up.
    /// </summary>
    public EffectTests(SmallCampaign campaign)
    {
        this.campaign = campaign;
        var staffers = GameplayStatManager.instance.GetGameplayStat("staffers")!;
        staffers.ResetBase();
        staffers.ModifyBase(3);
        // This makes tea the one lobby that AdSuperLobbyBonusEffect raises.
        UserManager.instance.SetTag("AdHocSuperLobbyBonusTarget", "tea", GameMode.None);
        campaign.NextFrame();
    }

    /// <summary>Class, options, stack or level, what it does to stats (* for a multiplier, + for an additive), and the numbers in its description.</summary>
    public static TheoryData<string, string, int, string, string> Effects => new()
    {
        { "AddPrestigeBonus", """{"bonus": 150}""", 2, "bonus_from_prestige_percent+300", "3" },
        {
            "AddPrestigeBonusByResourceAmount", """{"resource": "Prestige", "percent": 0.5}""", 1,
            "bonus_from_prestige_percent+2000", "0.5 20"
        },
        { "AddStaffers", """{"amount": 12345678}""", 1, "staffers+12345678", "12,345,678" },
        { "AddStaffers", """{"amount": 1000000000}""", 3, "staffers+2147483647", "2,147,483,647" },
        { "AdInvestmentBonusEffect", """{"percent": 50}""", 1, "bonus_toys*5000 bonus_coal*5000 bonus_tea*5000", "" },
        { "AdSuperLobbyBonusEffect", """{"percent": 900}""", 1, "bonus_tea*90000", "" },
        { "BaseEffect", "{}", 1, "", "" },
        { "CandidateAutoElectEffect", "{}", 1, "", "" },
        { "EndorsementAddGameplayStat", """{"stat": "staffers", "bonus": 2.5}""", 3, "staffers+7", "7.5" },
        { "EndorsementEffect", "{}", 1, "", "" },
        {
            "EndorsementInvestmentBonus", """{"investments": ["toys", "tea"], "percent": 10}""", 3,
            "bonus_toys*3000 bonus_tea*3000", "30"
        },
        { "EndorsementInvestmentBonus", """{"investment": "toys", "percent": 10}""", 1, "bonus_toys*1000", "10" },
        {
            "EndorsementInvestmentBonusByInvestmentAmount", """{"investment": "tea", "source": "toys", "percent": 2}""", 3,
            "bonus_tea*5000", "2 50"
        },
        { "EndorsementInvestmentBonusByStafferAmount", """{"investment": "tea", "percent": 2}""", 3, "bonus_tea*600", "2 6" },
        { "EndorsementInvestmentBonusByTrophyCount", """{"investment": "tea", "percent": 2}""", 3, "bonus_tea*0", "2 0" },
        { "EndorsementInvestmentCost", """{"investment": "tea", "percent": -5}""", 2, "cost_tea*-1000", "-10" },
        { "EndorsementInvestmentSpeed", """{"investment": "tea", "multiplier": 1.5}""", 2, "speed_tea+300", "x3" },
        { "EndorsementInvestmentTime", """{"investment": "tea", "percent": -5}""", 2, "", "-10" },
        { "EndorsementMultiplyGameplayStat", """{"stat": "election_goal", "percent": -2}""", 4, "election_goal*-800", "-8" },
        {
            "EndorsementPrestigeBonusByInvestmentAmount", """{"source": "coal", "bonus": 50, "count": 10}""", 3,
            "bonus_from_prestige_percent+350", "0.5 10 3.5"
        },
        { "EndorsementStafferBonusByInvestmentAmount", """{"source": "coal", "percent": 2}""", 3, "staffer_bonus*15000", "2 x2.5" },
        { "EndorsementStaffersByInvestmentAmount", """{"source": "", "bonus": 1, "count": 30}""", 3, "staffers+3", "1 30 3" },
        { "ExtendInvestmentSpeedBoostMaxDuration", """{"duration": 600}""", 2, "", "1,200" },
        { "GrantCandidateLevels", """{"count": 3}""", 1, "", "" },
        { "InvestmentDisplayPerSecondEffect", "{}", 1, "", "" },
        {
            "InvestmentFocus", """{"investment": "coal", "bonusPercent": 40, "costPercent": -20}""", 5,
            "cost_coal*-2000 bonus_coal*4000", "40 -20"
        },
        { "LobbyCost", """{"investment": "coal", "percent": -50}""", 2, "cost_coal*-9900", "-99" },
        { "LobbyCost", """{"investment": "coal", "percent": -99.5}""", 1, "cost_coal*-9950", "-99.5" },
        { "ModifyGameplayStatBase", """{"stat": "investment_bonus_from_prestige_percent", "bigDelta": "25"}""", 1, "", "0.25" },
        { "ModifyGameplayStatBase", """{"stat": "click_bonus", "bigDelta": "1.5e7"}""", 1, "", "15" },
        { "MultiplyAdInvestmentBonusEffect", """{"percent": 20}""", 1, "", "" },
        { "MultiplyAlignmentInvestmentBonus", """{"alignment": "liberal", "percent": 10}""", 3, "bonus_toys*3000", "30" },
        {
            "MultiplyAlignmentInvestmentBonus", """{"alignment": "all", "percent": 0.01}""", 1,
            "bonus_toys*1 bonus_coal*1 bonus_tea*1", "0.01"
        },
        {
            "MultiplyAlignmentInvestmentBonusByInvestmentAmount", """{"alignment": "ideology_specific", "source": "toys", "percent": 2}""", 3,
            "bonus_toys*5000 bonus_coal*5000", "2 50"
        },
        {
            "MultiplyAlignmentInvestmentBonusByResourceAmount", """{"alignment": "all", "resource": "Prestige", "percent": 1}""", 3,
            "bonus_toys*4000 bonus_coal*4000 bonus_tea*4000", "1 40"
        },
        { "MultiplyAlignmentInvestmentBonusByStafferAmount", """{"alignment": "neutral", "percent": 1}""", 3, "bonus_tea*300", "1 3" },
        { "MultiplyAlignmentInvestmentCost", """{"alignment": "neutral", "percent": -1}""", 3, "cost_tea*-300", "-3" },
        { "MultiplyAlignmentInvestmentSpeed", """{"alignment": "neutral", "multiplier": 0.29}""", 1, "speed_tea+29", "x0.29" },
        { "MultiplyAlignmentInvestmentTime", """{"alignment": "neutral", "percent": -1}""", 3, "", "-3" },
        { "MultiplyGameplayStat", """{"stat": "election_goal", "percent": -12.5}""", 3, "election_goal*-1250", "-12.5" },
        {
            "MultiplyGameplayStatByResourceAmount", """{"stat": "election_goal", "resource": "Prestige", "percent": -1}""", 3,
            "election_goal*-4000", "-1 -40"
        },
        { "MultiplyInvestmentBonus", """{"investment": "coal", "percent": 25}""", 4, "bonus_coal*10000", "x2" },
        { "MultiplyInvestmentBonusByStafferAmount", """{"investment": "coal", "percent": 25}""", 4, "bonus_coal*7500", "25 75" },
        { "MultiplyInvestmentSpeed", """{"investment": "coal", "multiplier": 2}""", 2, "speed_coal+400", "x4" },
        {
            "MultiplyResourceGeneratorBonus", """{"resource": "AscensionTier1", "percent": 50}""", 2,
            "resource_generator_bonus_AscensionTier1*10000", "x2"
        },
        {
            "MultiplyResourceGeneratorInterval", """{"resource": "AscensionTier1", "percent": -10}""", 2,
            "resource_generator_interval_AscensionTier1*-2000", "-20"
        },
        { "MultiplyStafferBonus", """{"percent": 10}""", 2, "staffer_bonus*2000", "20" },
        { "ProgressToLevel", """{"count": 3}""", 1, "", "" },
        { "ShopItemResourceFree", """{"shopItem": "hat"}""", 1, "", "" },
        { "SpellDefault1Effect", """{"perSecond": 4}""", 1, "", "4" },
        { "SpellDefault2Effect", "{}", 1, "bonus_toys*2128 bonus_coal*2128 bonus_tea*2128", "21.28" },
        { "TapPercentageBonusEffect", """{"percent": 5}""", 2, "click_bonus*1000", "10" },
        { "TapPercentageBonusEffect", """{"percent": 2.2}""", 3, "click_bonus*660", "6.6" },
    };

    /// <summary>
    /// A class of effect without a row fails here, as does a row whose class is gone. Some classes
    /// have several rows with different options, hence the Distinct.
    /// </summary>
    [Fact]
    public void The_table_misses_no_effect() =>
        Assert.Equal(BaseEffect.effectTypes.Order(), Effects.Select(row => (string)row[0]).Distinct().Order());

    [Theory]
    [MemberData(nameof(Effects))]
    public void Each_effect_changes_its_stats_tells_what_it_does_and_leaves_no_trace(string type, string options, int strength, string changes, string numbers)
    {
        var effect = Create(type, options, strength);
        effect.Apply();
        Assert.Equal(changes, Changes("test"));
        // Removal has to work from what was remembered at the time of applying, since the options
        // are gone by then.
        RemoveWithOtherOptions(effect);
        Assert.Equal("", Changes("test"));

        // The text is read after the removal, so it may not depend on the effect being applied.
        // Template marks that are still in it mean a placeholder was not filled.
        var description = effect.GetLocalizedDescription();
        Assert.DoesNotMatch("<effect_desc|<alignment|{{", description);
        Assert.Equal(numbers, string.Join(' ', Number().Matches(description).Select(match => match.Value)));
    }

    /// <summary>Class, options, what to look at, and how that is before, while and after the effect is applied.</summary>
    public static TheoryData<string, string, Func<object>, string> OtherEffects => new()
    {
        { "MultiplyAlignmentInvestmentTime", """{"alignment": "liberal", "percent": -25}""", () => Interval("toys"), "4 3 4" },
        { "EndorsementInvestmentTime", """{"investments": ["nobody", "coal"], "percent": 50}""", () => Interval("coal"), "6 9 6" },
        {
            "ExtendInvestmentSpeedBoostMaxDuration", """{"duration": 600}""",
            () => InvestmentSpeedBoostManager.instance.maxDurationExtension, "0 600 0"
        },
        {
            "ModifyGameplayStatBase", """{"stat": "staffers", "bigDelta": 5}""",
            () => GameplayStatManager.instance.GetGameplayStatValue("staffers"), "3 8 8"
        },
        {
            "ShopItemResourceFree", """{"shopItem": "hat"}""",
            () => ShopManager.instance.GetShopItemConfigByName("hat")!.IsFreeViaSpell(), "False True False"
        },
        { "SpellDefault1Effect", """{"perSecond": 4}""", () => World.Current.FindAll<AutoClick>().Sum(hand => hand.interval), "0 0.25 0" },
    };

    /// <summary>
    /// An interval of 4 cut by 25 percent is 3 and then 4 again, and 4 clicks per second are an
    /// interval of 0.25. The change to a stat's base is the exception: staffers go from 3 to 8 and
    /// stay there. The unknown "nobody" in the list of investments must not keep coal from
    /// changing.
    /// </summary>
    [Theory]
    [MemberData(nameof(OtherEffects))]
    public void Effects_on_other_things_take_back_their_own_change(string type, string options, Func<object> look, string states)
    {
        // The config is put straight into the cache by name, so that the lookup of "hat" finds an
        // item.
        ShopManager.instance.cachedShopItemConfigsByName["hat"] = new() { name = "hat" };
        // The campaign is shared, so a dialog from an earlier case is used again instead of adding
        // a second one.
        if (CandidateDialog.instance == null)
            new SceneObject("candidate").AddComponent<CandidateDialog>();
        var effect = Create(type, options, 1);

        var seen = new List<object> { look() };
        effect.Apply();
        seen.Add(look());
        RemoveWithOtherOptions(effect);
        // The look during the effect comes at once, but the last one waits for a new frame.
        campaign.NextFrame();
        seen.Add(look());
        // The invariant culture keeps the point in 0.25 wherever the tests run.
        Assert.Equal(states, string.Join(' ', seen.Select(state => FormattableString.Invariant($"{state}"))));
    }

    /// <summary>
    /// The count is 3 in all cases. GrantCandidateLevels gives that many levels whatever the
    /// candidate has, while ProgressToLevel gives only what is missing up to level 3: two from
    /// level 1, none from level 3. A restored spell gives nothing with either.
    /// </summary>
    [Theory]
    [InlineData("GrantCandidateLevels", 5, false, 3)]
    [InlineData("GrantCandidateLevels", 5, true, 0)]
    [InlineData("ProgressToLevel", 1, false, 2)]
    [InlineData("ProgressToLevel", 3, false, 0)]
    [InlineData("ProgressToLevel", 1, true, 0)]
    public void Levels_are_granted_when_a_spell_is_cast_and_not_again_when_it_is_restored(string type, int level, bool restored, int granted)
    {
        var heard = 0;
        Action<int> listener = levels => heard += levels;
        // One listener hears both classes, so the sum would also show levels announced by the
        // wrong one in addition.
        GrantCandidateLevels.Events.OnApply.Add(listener);
        ProgressToLevel.Events.OnApply.Add(listener);
        UserManager.instance.GetUser(GameMode.None)!.selectedCandidate = new() { level = level };

        var manager = EffectManager.instance;
        var config = new EffectConfig { effectType = type, effectOptions = new() { ["count"] = 3L } };
        // The sum is checked only after the removal, so levels announced while the effect is taken
        // back would show, too.
        manager.RemoveEffects(manager.ApplyEffects([config], "Spell-test", 0, restored));
        Assert.Equal(granted, heard);
        GrantCandidateLevels.Events.OnApply.Remove(listener);
        ProgressToLevel.Events.OnApply.Remove(listener);
    }

    /// <summary>
    /// The two raises add up before they act on the bonus: 50 percent times 1 + 0.2 + 0.3 is 75
    /// percent, or 7500. Compounded they would make 78. The bonus stands last because the raises
    /// have to be in place when it is applied.
    /// </summary>
    [Fact]
    public void Better_sponsors_raise_the_bonuses_that_come_after_them()
    {
        var manager = EffectManager.instance;
        var effects = new (string Type, float Percent)[]
        {
            ("MultiplyAdInvestmentBonusEffect", 20), ("MultiplyAdInvestmentBonusEffect", 30), ("AdInvestmentBonusEffect", 50),
        };
        // ToList applies the effects now, once and in this order. Without it nothing would be
        // applied before the stats are read.
        var applied = effects.Select(effect => manager.ApplyEffect(effect.Type, new() { ["percent"] = effect.Percent }, "test", 0)).ToList();
        Assert.Equal("bonus_toys*7500 bonus_coal*7500 bonus_tea*7500", Changes("test"));
        manager.RemoveEffects(applied!);
        Assert.Equal("", Changes("test"));
    }

    /// <summary>Counts without end have a text, too: in full as long as anybody reads it.</summary>
    [Theory]
    [InlineData("123456789", 0.01f, "1,234,567.89")]
    [InlineData("3000000000", 0.1f, "300,000,000")]
    [InlineData("1e40", 1f, "10Dd")]
    [InlineData("1e400", 1f, "179.7Uc")]
    public void The_bonus_of_a_great_following_can_be_read(string followers, float percent, string shown)
    {
        campaign.Hold(ResourceType.PREMIUM, new BigInteger(followers));
        // The shown number is followers times percent: 123456789 at 0.01 is 1,234,567.89 and stays
        // in full, while 1e40 is shortened. 1e400 is more than a double can hold, and the text
        // expected for it has the leading digits of the largest double, about 1.797e308.
        var effect = BaseEffect.CreateEffect("AddPrestigeBonusByResourceAmount", new() { ["resource"] = "Premium", ["percent"] = percent }, "", 0)!;
        Assert.EndsWith($"(now {shown}%)", effect.GetLocalizedDescription());
    }

    /// <summary>
    /// Each level adds 50 percent, and the skill ends at level 5. At level 0 the text tells what
    /// the first level would give, without a "next". Level 1 has 50 percent and would reach 100,
    /// written as x2. Level 5 has 250 percent, so x3.5, and nothing comes after it.
    /// </summary>
    [Theory]
    [InlineData(0, "+50%")]
    [InlineData(1, "+50% (next x2)")]
    [InlineData(2, "x2 (next x2.5)")]
    [InlineData(5, "x3.5")]
    public void A_skill_tells_what_it_gives_and_what_the_next_level_makes_of_it(int level, string given)
    {
        var skill = EndorsementEffect.CreateEffect("EndorsementMultiplyGameplayStat", new() { ["stat"] = "staffers", ["percent"] = 50 }, "", level, 5)!;
        Assert.Equal("Staffers " + given, skill.GetLocalizedDescription());
    }

    /// <summary>By the time an effect ends, its options may lead somewhere else.</summary>
    static void RemoveWithOtherOptions(BaseEffect effect)
    {
        // The id stays "test" while the options become empty and the count 7, so an effect that
        // works out its change anew on removal would take back the wrong thing. The old options
        // are put back afterwards because the description is still read from them.
        var (options, count) = (effect.options, effect.count);
        effect.Populate("test", [], 7);
        effect.Remove();
        effect.Populate("test", options, count);
    }

    static float Interval(string investment) =>
        InvestmentManager.instance.GetProductionInterval(InvestmentManager.instance.GetInvestmentConfig(investment)!);

    static BaseEffect Create(string type, string options, int strength)
    {
        var parameters = JsonUtil.Deserialize<Dictionary<string, object?>>(options);
        // Skills have their own factory, which takes a level and a highest level. Both get the
        // strength here, so the skill is complete and its description has no "next" part, whose
        // numbers would spoil the comparison.
        return type.StartsWith("Endorsement")
            ? EndorsementEffect.CreateEffect(type, parameters, "test", strength, strength)!
            : BaseEffect.CreateEffect(type, parameters, "test", strength)!;
    }

    /// <summary>What the modifiers of an id do now.</summary>
    static string Changes(string id) =>
        string.Join(' ', GameplayStatManager.instance.gameplayStats.Values.SelectMany(stat =>
            stat.multipliers.Where(mod => mod.id == id).Select(mod => $"{stat.statName}*{mod.modValue}")
                .Concat(stat.additives.Where(mod => mod.id == id).Select(mod => $"{stat.statName}+{mod.modValue}")))
            .Select(change => change.Replace("investment_", "")));

    /// <summary>
    /// Finds a number with its x or minus sign and its separators, such as "x2.5" or "1,200". It
    /// may not start after a letter or inside another number, so the digit of a name like
    /// AscensionTier1 is passed over. A full stop or comma at the end belongs to the sentence and
    /// is left out.
    /// </summary>
    [GeneratedRegex(@"(?<!\w|\d[,.])[x-]?\d[\d,.]*(?<![,.])")]
    private static partial Regex Number();
}
