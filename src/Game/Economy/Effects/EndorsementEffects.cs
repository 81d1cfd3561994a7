/*
 * Turns the options and the learned level of a skill into stat modifiers and into the text that
 * players read. Each concrete class makes its modifiers, mostly in GetStatChanges, and words the
 * same options in GetLocalizedDescription, so a change on one side has to be matched on the other.
 * Flat rates are multiplied by currLevel, while bonuses tied to amounts of investments, staffers
 * or trophies hand the bare rate to a modifier class and leave the level out.
 * EndorsementEffect.CreateEffect sets the level and leaves count at 0, so the level has to be the
 * scale here.
 */
namespace Quillfen;

// Effects of the skills that supporters learn. Nearly all grow with the level of the skill.

/// <summary>An effect on some investments that is so much stronger with each level.</summary>
public abstract class EndorsementInvestmentEffect : EndorsementEffect
{
    /// <summary>A skill with a single level tells one number, any other what a level gives and what all learned ones give together.</summary>
    protected string DescribeLevels(string key, string number, float perLevel)
    {
        var investments = ("investments", GetLocalizedInvestmentNames());
        // Nothing grows with a single level, so the text gets the bare number under its own name,
        // as "percent". Its key also lacks the "_per_level" ending, so the two texts need
        // different placeholders.
        if (maxLevel == 1)
            return Describe("endorsement_investment_" + key, investments, (number, Format(perLevel)));
        // Growing puts its prefixes before the name, hence the capital: "percent" gives
        // "perLevelPercent", "totalPercent", "givenPercent" and "nextPercent". With 5 per level
        // these are 5, 15, 15 and 20 at level 3, but 5, 0, 5 and 5 at level 0.
        return Describe($"endorsement_investment_{key}_per_level", [investments, .. Growing(StringUtil.FirstLetterToUpper(number), perLevel)]);
    }
}

public sealed class EndorsementInvestmentBonus : EndorsementInvestmentEffect
{
    /// <summary>
    /// One modifier carries the sum of the learned levels: 10 percent per level makes 30 at level 3
    /// and 0 at level 0.
    /// </summary>
    protected override StatChange[] GetStatChanges() => [Multiply(Bonus(NamedInvestments()), Percent(GetOptionPercent(false) * currLevel))];

    public override string GetLocalizedDescription() => DescribeLevels("bonus", "percent", GetOptionPercent(false));
}

public sealed class EndorsementInvestmentCost : EndorsementInvestmentEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(Cost(NamedInvestments()), Percent(GetOptionPercent(false) * currLevel))];

    /// <summary>
    /// A cut of the cost is a negative option, so the sign is turned for the text: -5 is told as 5
    /// per level, while at level 3 the stat gets -15.
    /// </summary>
    public override string GetLocalizedDescription() => DescribeLevels("cost", "percent", -GetOptionPercent(false));
}

public sealed class EndorsementInvestmentSpeed : EndorsementInvestmentEffect
{
    /// <summary>
    /// Speed is added to, not multiplied, and the option is a multiplier, not a percent: 0.5 per
    /// level at level 4 hands 2 to Hundredths.
    /// </summary>
    protected override StatChange[] GetStatChanges() => [Add(Speed(NamedInvestments()), Hundredths(GetOptionMultiplier(false) * currLevel))];

    public override string GetLocalizedDescription() => DescribeLevels("speed", "multiplier", GetOptionMultiplier(false));
}

public sealed class EndorsementInvestmentTime : EndorsementInvestmentEffect
{
    /// <summary>
    /// Time goes on through AddTimeModifiers when the effect is applied instead of through
    /// GetStatChanges. The level is multiplied in beforehand, so -5 at level 4 passes -20.
    /// </summary>
    protected override void OnApply() => AddTimeModifiers(NamedInvestments(), GetOptionPercent(false) * currLevel);

    public override string GetLocalizedDescription() => DescribeLevels("time", "percent", -GetOptionPercent(false));
}

public sealed class EndorsementInvestmentBonusByInvestmentAmount : EndorsementEffect
{
    /// <summary>
    /// The modifier gets the source investment and the rate, not a finished number, as the bonus
    /// depends on how much of the source there is. The boosted investments and the source are
    /// separate options.
    /// </summary>
    protected override StatChange[] GetStatChanges() =>
        [Multiply(Bonus(NamedInvestments()), new BonusByInvestmentAmountModifier(id, GetOptionSource(), GetOptionPercent(false)))];

    public override string GetLocalizedDescription()
    {
        var (source, percent) = (GetOptionSource(), GetOptionPercent(false));
        // The total is asked of the modifier class whenever the text is made, so the formula isn't
        // repeated here. The 1 stands where DescribeChunks passes its chunk size.
        return Describe("endorsement_investment_bonus_by_investment_amount",
            ("investments", GetLocalizedInvestmentNames()), ("investment", InvestmentManager.instance.GetLocalizedName(source)),
            ("perInvestmentBonus", Format(percent)), ("totalBonus", Format(BonusByInvestmentAmountModifier.GetBonusBoost(source, percent, 1))));
    }
}

public sealed class EndorsementInvestmentBonusByStafferAmount : EndorsementEffect
{
    protected override StatChange[] GetStatChanges() =>
        [Multiply(Bonus(NamedInvestments()), new BonusByStafferAmountModifier(id, GetOptionPercent(false)))];

    public override string GetLocalizedDescription()
    {
        var percent = GetOptionPercent(false);
        return Describe("endorsement_investment_bonus_by_staffer_amount", ("investments", GetLocalizedInvestmentNames()),
            ("perStafferBonus", Format(percent)), ("totalBonus", Format(BonusByStafferAmountModifier.GetBonusBoost(percent))));
    }
}

public sealed class EndorsementInvestmentBonusByTrophyCount : EndorsementEffect
{
    protected override StatChange[] GetStatChanges() =>
        [Multiply(Bonus(NamedInvestments()), new BonusByTrophyCountModifier(id, GetOptionPercent(false)))];

    public override string GetLocalizedDescription()
    {
        var percent = GetOptionPercent(false);
        return Describe("endorsement_investment_bonus_by_trophy_count", ("investments", GetLocalizedInvestmentNames()),
            ("perTrophyBonus", Format(percent)), ("totalBonus", Format(BonusByTrophyCountModifier.GetBonusBoost(percent))));
    }
}

public sealed class EndorsementAddGameplayStat : EndorsementEffect
{
    /// <summary>
    /// The option may be negative: -3 at level 2 hands -6 to Whole.
    /// </summary>
    protected override StatChange[] GetStatChanges() => [Add(GetOptionStat(), Whole(GetOptionBonus(false) * currLevel))];

    /// <summary>
    /// The sign is dropped, so the text of each stat has to say itself whether it goes up or down.
    /// The stat's name is part of the key, so every stat that content uses here needs a text of its
    /// own.
    /// </summary>
    public override string GetLocalizedDescription() =>
        Describe("endorsement_add_gameplay_stat_" + GetOptionStat(), Growing("Bonus", Math.Abs(GetOptionBonus(false))));
}

public sealed class EndorsementMultiplyGameplayStat : EndorsementEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(GetOptionStat(), Percent(GetOptionPercent(false) * currLevel))];

    public override string GetLocalizedDescription() =>
        Describe("endorsement_multiply_gameplay_stat_" + GetOptionStat(), Growing("Percent", Math.Abs(GetOptionPercent(false))));
}

/// <summary>Something more for each so many units of an investment, whatever the level.</summary>
public abstract class EndorsementChunkEffect : EndorsementEffect
{
    /// <summary>
    /// Content sets the size of a chunk with its count option. The result is meant for Add, hence
    /// isMultiplier is false; a subclass shouldn't pass it to Multiply.
    /// </summary>
    protected GameplayStatModifier ForEachChunk() =>
        new BonusByInvestmentAmountModifier(id, GetOptionSource(), GetOptionBonus(false), GetOptionCount(), isMultiplier: false);

    /// <summary>
    /// The bonus is a parameter because a stat's unit may differ from what players read. The total
    /// is computed from that same converted bonus, so both numbers in the text share a unit.
    /// </summary>
    protected string DescribeChunks(string key, float bonus)
    {
        var (source, count) = (GetOptionSource(), GetOptionCount());
        return Describe(key, ("investment", InvestmentManager.instance.GetLocalizedName(source)),
            ("chunkBonus", Format(bonus)), ("chunkSize", Format(count)),
            ("totalBonus", Format(BonusByInvestmentAmountModifier.GetBonusBoost(source, bonus, count))));
    }
}

public sealed class EndorsementPrestigeBonusByInvestmentAmount : EndorsementChunkEffect
{
    protected override StatChange[] GetStatChanges() => [Add(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT, ForEachChunk())];

    // The stat counts in hundredths of a percent.
    public override string GetLocalizedDescription() =>
        DescribeChunks("endorsement_prestige_bonus_by_investment_amount", GetOptionBonus(false) / 100);
}

public sealed class EndorsementStaffersByInvestmentAmount : EndorsementChunkEffect
{
    protected override StatChange[] GetStatChanges() => [Add(StatConstants.STAT_STAFFERS, ForEachChunk())];

    public override string GetLocalizedDescription() => DescribeChunks("endorsement_staffers_by_investment_amount", GetOptionBonus(false));
}

public sealed class EndorsementStafferBonusByInvestmentAmount : EndorsementEffect
{
    /// <summary>
    /// This isn't a chunk effect: the rate is a percent that multiplies the staffer bonus, so it
    /// builds its own modifier without a chunk size.
    /// </summary>
    protected override StatChange[] GetStatChanges() =>
        [Multiply(StatConstants.STAT_STAFFER_BONUS, new BonusByInvestmentAmountModifier(id, GetOptionSource(), GetOptionPercent(false)))];

    public override string GetLocalizedDescription()
    {
        var (source, percent) = (GetOptionSource(), GetOptionPercent(false));
        return Describe("endorsement_staffer_bonus_by_investment_amount", ("investment", InvestmentManager.instance.GetLocalizedName(source)),
            ("perInvestmentBonus", Format(percent)), ("totalBonus", Format(BonusByInvestmentAmountModifier.GetBonusBoost(source, percent, 1))));
    }
}
