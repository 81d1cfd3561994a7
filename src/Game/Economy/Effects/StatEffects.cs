/*
 * Raises or lowers stats that belong to no single investment: prestige, staffers, taps, resource
 * generators, or whichever stat the options name. Most classes return a change from
 * GetStatChanges, either with a fixed number or with a modifier that follows the amount of a
 * resource, and read the same options again for the text. ModifyGameplayStatBase instead alters
 * the base of a stat when it is applied and registers nothing to undo it.
 */
namespace Quillfen;

// Effects on prestige, staffers, taps, resource generators, and on any stat by its name.

public sealed class AddPrestigeBonus : BaseEffect
{
    protected override StatChange[] GetStatChanges() =>
        [Add(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT, Whole(GetOptionBonus(true)))];

    /// <summary>
    /// The stat counts in hundredths of a percent, so an option of 500 is told as 5.
    /// </summary>
    public override string GetLocalizedDescription() => Describe("add_prestige_bonus", ("bonus", Format(GetOptionBonus(true) / 100)));
}

public sealed class AddPrestigeBonusByResourceAmount : BaseEffect
{
    /// <summary>
    /// The modifier is given the resource and the rate, as the bonus depends on how much of the
    /// resource there is.
    /// </summary>
    protected override StatChange[] GetStatChanges() =>
    [
        Add(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT,
            new BonusByResourceAmountModifier(id, GetOptionResource(), GetOptionPercent(false))),
    ];

    public override string GetLocalizedDescription() => DescribeForResource("add_prestige_bonus_by_resource_amount", GetOptionPercent(false));
}

public sealed class AddStaffers : BaseEffect
{
    /// <summary>
    /// The amount goes into the modifier as it is, without the scaling that percents need.
    /// </summary>
    protected override StatChange[] GetStatChanges() => [Add(StatConstants.STAT_STAFFERS, new GameplayStatModifier(id, GetOptionAmount(true)))];

    public override string GetLocalizedDescription() => Describe("add_staffers", ("amount", Format(GetOptionAmount(true))));
}

public sealed class MultiplyStafferBonus : BaseEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(StatConstants.STAT_STAFFER_BONUS, Percent(GetOptionPercent(true)))];

    public override string GetLocalizedDescription() => Describe("multiply_staffer_bonus", ("percent", Format(GetOptionPercent(true))));
}

public sealed class TapPercentageBonusEffect : BaseEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(StatConstants.STAT_CLICK_BONUS, Hundredths(GetOptionPercent(true)))];

    /// <summary>
    /// The text key is the name of the class, which content also uses to create the effect, so
    /// renaming the class breaks both.
    /// </summary>
    public override string GetLocalizedDescription() => Describe(nameof(TapPercentageBonusEffect), ("percent", Plain(GetOptionPercent(true))));
}

public sealed class MultiplyResourceGeneratorBonus : BaseEffect
{
    /// <summary>
    /// Each resource has its own generator stat, whose name is built from the resource option.
    /// </summary>
    protected override StatChange[] GetStatChanges() =>
        [Multiply(StatUtil.GetResourceGeneratorBonusStatName(GetOptionResource()), Percent(GetOptionPercent(true)))];

    /// <summary>
    /// The base class would match by the investments or alignments in the options. This effect
    /// concerns a resource, so it answers no for every investment.
    /// </summary>
    public override bool TargetsInvestment(string targetInvestment, string targetAlignment) => false;

    public override string GetLocalizedDescription() =>
        Describe("multiply_resource_generator_bonus", ("resource", GetLocalizedResourceName()), ("percent", Format(GetOptionPercent(true))));
}

public sealed class MultiplyResourceGeneratorInterval : BaseEffect
{
    protected override StatChange[] GetStatChanges() =>
        [Multiply(StatUtil.GetResourceGeneratorIntervalStatName(GetOptionResource()), Percent(GetOptionPercent(true)))];

    /// <summary>
    /// A shorter interval is a negative percent, told with its sign turned: -25 reads as 25.
    /// </summary>
    public override string GetLocalizedDescription() =>
        Describe("multiply_resource_generator_interval", ("resource", GetLocalizedResourceName()), ("percent", Format(-GetOptionPercent(true))));
}

public sealed class MultiplyGameplayStat : BaseEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(GetOptionStat(), Percent(GetOptionPercent(false)))];

    /// <summary>
    /// The key ends in the name of the stat and the number loses its sign, so the text for each
    /// stat has to say which way it goes.
    /// </summary>
    public override string GetLocalizedDescription() =>
        Describe("multiply_gameplay_stat_" + GetOptionStat(), ("percent", Format(Math.Abs(GetOptionPercent(false)))));
}

public sealed class MultiplyGameplayStatByResourceAmount : BaseEffect
{
    protected override StatChange[] GetStatChanges() =>
        [Multiply(GetOptionStat(), new BonusByResourceAmountModifier(id, GetOptionResource(), GetOptionPercent(false)))];

    public override string GetLocalizedDescription() =>
        DescribeForResource("multiply_gameplay_stat_by_resource_amount_" + GetOptionStat(), Math.Abs(GetOptionPercent(false)));
}

/// <summary>Changes the base of a stat for good: nothing takes it back but the next restart, after which the upgrades apply it again.</summary>
public sealed class ModifyGameplayStatBase : BaseEffect
{
    /// <summary>
    /// It doesn't look at restored, so the change is made again when the effect is applied after a
    /// restart, which the base needs.
    /// </summary>
    protected override void OnApply() => GameplayStatManager.instance.ModifyGameplayStatBase(GetOptionStat(), GetOptionBigDelta());

    public override string GetLocalizedDescription()
    {
        var (stat, delta) = (GetOptionStat(), GetOptionBigDelta());
        // The prestige stat is a fraction of the default denominator and is told as a percent of
        // it. Other stats are plain amounts, which may be huge and are abbreviated.
        var text = stat == StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT
            ? Format(BigIntegerUtil.CalculatePercent(delta, GameManager.GetDefaultGameStatDenominator(), 2)) + "%"
            : BigIntegerUtil.Abbreviate(delta);
        return Describe("modify_gameplay_stat_base_" + stat, ("delta", text));
    }
}
