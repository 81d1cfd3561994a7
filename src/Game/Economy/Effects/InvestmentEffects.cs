/*
 * Changes the bonus, cost or speed of the investments that the options name, and how long a speed
 * boost may last. Most classes only list their stat changes in GetStatChanges and read the same
 * options again for their text, so both must use the same getter with the same argument. The speed
 * boost limit isn't a stat, so its class changes the manager directly and registers the way back
 * itself.
 */
namespace Quillfen;

// Effects on the investments that content names one by one.

public sealed class MultiplyInvestmentBonus : BaseEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(Bonus(NamedInvestments()), Percent(GetOptionPercent(true)))];

    public override string GetLocalizedDescription() =>
        Describe("multiply_investment_bonus", ("investment", GetLocalizedInvestmentNames()), ("percent", Format(GetOptionPercent(true))));
}

public sealed class MultiplyInvestmentBonusByStafferAmount : BaseEffect
{
    protected override StatChange[] GetStatChanges() =>
        [Multiply(Bonus(NamedInvestments()), new BonusByStafferAmountModifier(id, GetOptionPercent(false)))];

    public override string GetLocalizedDescription()
    {
        var percent = GetOptionPercent(false);
        return Describe("multiply_investment_bonus_by_staffer_amount", ("investment", GetLocalizedInvestmentNames()),
            ("percent", Format(percent)), ("bonus", Format(BonusByStafferAmountModifier.GetBonusBoost(percent))));
    }
}

public sealed class MultiplyInvestmentSpeed : BaseEffect
{
    /// <summary>
    /// The multiplier is added to the speed stat as hundredths, whereas bonus and cost are
    /// multiplied by a percent.
    /// </summary>
    protected override StatChange[] GetStatChanges() => [Add(Speed(NamedInvestments()), Hundredths(GetOptionMultiplier(true)))];

    public override string GetLocalizedDescription() =>
        Describe("multiply_investment_speed", ("investment", GetLocalizedInvestmentNames()), ("multiplier", Format(GetOptionMultiplier(true))));
}

/// <summary>Better and cheaper, or better and dearer.</summary>
public sealed class InvestmentFocus : BaseEffect
{
    /// <summary>
    /// Both changes come from one effect and so go on and off together. Each has its own percent
    /// option, so the cost can move either way.
    /// </summary>
    protected override StatChange[] GetStatChanges() =>
    [
        Multiply(Bonus(NamedInvestments()), Percent(GetOptionBonusPercent(false))),
        Multiply(Cost(NamedInvestments()), Percent(GetOptionCostPercent(false))),
    ];

    /// <summary>
    /// The cost is told as a saving: an option of -20 reads 20, and one of 20, which makes it
    /// dearer, reads -20.
    /// </summary>
    public override string GetLocalizedDescription() =>
        Describe("investment_focus", ("investment", GetLocalizedInvestmentNames()),
            ("bonusPercent", Format(GetOptionBonusPercent(false))), ("costPercent", Format(-GetOptionCostPercent(false))));
}

/// <summary>A cut of prices that never makes a lobby free, however many of it are stacked.</summary>
public sealed class LobbyCost : BaseEffect
{
    protected override StatChange[] GetStatChanges()
    {
        // The modifier is built by hand, since the limit is checked on the scaled whole number.
        // With a factor of 100, -30 percent becomes -3000 and passes, while -120 becomes -12000
        // and is replaced by -9900.
        var cut = (int)(GetOptionPercent(true) * GameplayStat.GetMultiplierFactorForPercent());
        return [Multiply(Cost(NamedInvestments()), new GameplayStatModifier(id, cut <= -10000 ? -9900 : cut))];
    }

    public override string GetLocalizedDescription()
    {
        var percent = GetOptionPercent(true);
        // The limit is repeated in percent, so that players read the cut that they get: -120 is
        // told as -99.
        return Describe(nameof(LobbyCost), ("percent", Plain(percent <= -100 ? -99 : percent)));
    }
}

/// <summary>While it is on, the rows of the investments also show what comes in each second.</summary>
public sealed class InvestmentDisplayPerSecondEffect : BaseEffect;

public sealed class ExtendInvestmentSpeedBoostMaxDuration : BaseEffect
{
    protected override void OnApply()
    {
        // The seconds are read once and kept for the removal. Reading the options again then could
        // take back another amount than was given, and the limit would drift.
        var seconds = GetOptionDuration(true);
        InvestmentSpeedBoostManager.instance.ExtendMaxDuration(seconds);
        WhenRemoved(() => InvestmentSpeedBoostManager.instance.ExtendMaxDuration(-seconds));
    }

    public override string GetLocalizedDescription() =>
        Describe("extend_investment_speed_boost_max_duration", ("duration", Format(GetOptionDuration(true))));
}
