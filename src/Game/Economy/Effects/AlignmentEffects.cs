/*
 * Turns the options of an effect into changes to the bonus, cost, speed or production time of the
 * investments in the chosen camps. The base class asks for the stat changes when the effect is
 * applied, puts the modifier on each stat and notes how to take it back; production time goes its
 * own way, as it is no stat. The camps are resolved at that moment. Descriptions read the same
 * options separately, so a change to how a number is computed has to be made in both places.
 */
namespace Quillfen;

/// <summary>An effect on all investments of a political camp, or of every camp.</summary>
public abstract class AlignmentEffect : BaseEffect
{
    /// <summary>
    /// With "cost" the text key ends in "cost_all" for every camp and in "cost" for a chosen one.
    /// The second adds the "alignment" replacement itself, so callers must not pass one: a
    /// duplicate name makes the dictionary of replacements throw.
    /// </summary>
    protected string DescribeForAlignment(string key, params (string name, string value)[] replacements) =>
        TargetsAllAlignments()
            ? Describe($"multiply_alignment_investment_{key}_all", replacements)
            : Describe($"multiply_alignment_investment_{key}", [("alignment", GetLocalizedAlignmentName()), .. replacements]);
}

public sealed class MultiplyAlignmentInvestmentBonus : AlignmentEffect
{
    /// <summary>
    /// A stack is one modifier with the summed percentage: 20 percent at a count of 3 gives 60, not
    /// three raises on top of each other.
    /// </summary>
    protected override StatChange[] GetStatChanges() => [Multiply(Bonus(AlignedInvestments()), Percent(GetOptionPercent(true)))];

    public override string GetLocalizedDescription() => DescribeForAlignment("bonus", ("percent", Format(GetOptionPercent(true))));
}

public sealed class MultiplyAlignmentInvestmentBonusByInvestmentAmount : AlignmentEffect
{
    /// <summary>
    /// The percentage goes in without the stack, here and in the description. The id lets the
    /// modifier be found again on removal.
    /// </summary>
    protected override StatChange[] GetStatChanges() =>
        [Multiply(Bonus(AlignedInvestments()), new BonusByInvestmentAmountModifier(id, GetOptionSource(), GetOptionPercent(false)))];

    public override string GetLocalizedDescription()
    {
        var (source, percent) = (GetOptionSource(), GetOptionPercent(false));
        return DescribeForAlignment("bonus_by_investment_amount", ("investment", InvestmentManager.instance.GetLocalizedName(source)),
            ("percent", Format(percent)), ("bonus", Format(BonusByInvestmentAmountModifier.GetBonusBoost(source, percent, 1))));
    }
}

public sealed class MultiplyAlignmentInvestmentBonusByResourceAmount : AlignmentEffect
{
    protected override StatChange[] GetStatChanges() =>
        [Multiply(Bonus(AlignedInvestments()), new BonusByResourceAmountModifier(id, GetOptionResource(), GetOptionPercent(false)))];

    public override string GetLocalizedDescription()
    {
        var percent = GetOptionPercent(false);
        return DescribeForAlignment("bonus_by_resource_amount", ("resource", GetLocalizedResourceName()),
            ("percent", Format(percent)), ("bonus", Format(BonusByResourceAmountModifier.GetBonusBoost(GetOptionResource(), percent))));
    }
}

public sealed class MultiplyAlignmentInvestmentBonusByStafferAmount : AlignmentEffect
{
    protected override StatChange[] GetStatChanges() =>
        [Multiply(Bonus(AlignedInvestments()), new BonusByStafferAmountModifier(id, GetOptionPercent(false)))];

    public override string GetLocalizedDescription()
    {
        var percent = GetOptionPercent(false);
        return DescribeForAlignment("bonus_by_staffer_amount",
            ("percent", Format(percent)), ("bonus", Format(BonusByStafferAmountModifier.GetBonusBoost(percent))));
    }
}

public sealed class MultiplyAlignmentInvestmentCost : AlignmentEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(Cost(AlignedInvestments()), Percent(GetOptionPercent(true)))];

    /// <summary>
    /// Content writes a reduction as a negative percentage and the sentence wants it positive: -10
    /// at a count of 2 changes the cost by -20 and reads "20".
    /// </summary>
    public override string GetLocalizedDescription() => DescribeForAlignment("cost", ("percent", Format(-GetOptionPercent(true))));
}

public sealed class MultiplyAlignmentInvestmentSpeed : AlignmentEffect
{
    /// <summary>
    /// Speed is added in hundredths instead of multiplied: a multiplier of 1.5 at a count of 2 adds
    /// 300, and the text says 3.
    /// </summary>
    protected override StatChange[] GetStatChanges() => [Add(Speed(AlignedInvestments()), Hundredths(GetOptionMultiplier(true)))];

    public override string GetLocalizedDescription() => DescribeForAlignment("speed", ("multiplier", Format(GetOptionMultiplier(true))));
}

public sealed class MultiplyAlignmentInvestmentTime : AlignmentEffect
{
    /// <summary>
    /// Replaces the stat handling entirely, so stat changes returned by this class would be
    /// ignored. The helper notes the removal for each investment.
    /// </summary>
    protected override void OnApply() => AddTimeModifiers(AlignedInvestments(), GetOptionPercent(true));

    public override string GetLocalizedDescription() => DescribeForAlignment("time", ("percent", Format(-GetOptionPercent(true))));
}
