using System.Globalization;

namespace Quillfen;

/// <summary>
/// What nearly all effects have in common: while applied they keep a modifier on some stats, and they describe themselves in a sentence with numbers.
/// </summary>
public partial class BaseEffect
{
    /// <summary>A modifier and the stats that have it.</summary>
    protected readonly record struct StatChange(IEnumerable<string> stats, GameplayStatModifier modifier, bool isMultiplier);

    /// <summary>What it does to stats while it is applied.</summary>
    protected virtual StatChange[] GetStatChanges() => [];

    protected virtual void OnApply()
    {
        var manager = GameplayStatManager.instance;
        foreach (var change in GetStatChanges())
        {
            foreach (var stat in change.stats)
            {
                if (change.isMultiplier)
                    manager.AddGameplayStatMultiplier(stat, change.modifier);
                else
                    manager.AddGameplayStatAdditive(stat, change.modifier);
            }
        }
    }

    protected virtual void OnRemove()
    {
        var manager = GameplayStatManager.instance;
        foreach (var change in GetStatChanges())
        {
            foreach (var stat in change.stats)
            {
                if (change.isMultiplier)
                    manager.RemoveGameplayStatMultipliersWithId(stat, id);
                else
                    manager.RemoveGameplayStatAdditiveWithId(stat, id);
            }
        }
    }

    protected static StatChange Multiply(IEnumerable<string> stats, GameplayStatModifier by) => new(stats, by, true);

    protected static StatChange Multiply(string stat, GameplayStatModifier by) => new([stat], by, true);

    protected static StatChange Add(IEnumerable<string> stats, GameplayStatModifier modifier) => new(stats, modifier, false);

    protected static StatChange Add(string stat, GameplayStatModifier modifier) => new([stat], modifier, false);

    // ---- Stats of investments ----

    protected static IEnumerable<string> Bonus(IEnumerable<string> investments) => investments.Select(StatUtil.GetInvestmentBonusStatName);

    protected static IEnumerable<string> Cost(IEnumerable<string> investments) => investments.Select(StatUtil.GetInvestmentCostStatName);

    protected static IEnumerable<string> Speed(IEnumerable<string> investments) => investments.Select(StatUtil.GetInvestmentSpeedStatName);

    protected static IEnumerable<string> AllInvestments() => InvestmentManager.instance.GetAllInvestmentNames();

    protected IEnumerable<string> NamedInvestments() => GetOptionInvestments() ?? [];

    protected IEnumerable<string> AlignedInvestments() =>
        InvestmentManager.instance.GetInvestmentConfigsByAlignment(GetOptionAlignments()).Select(investment => investment.name);

    // ---- Modifiers: the numbers of content on the scale of the stats ----

    protected GameplayStatModifier Percent(float percent) => new(id, (long)(percent * GameplayStat.GetMultiplierFactorForPercent()));

    protected GameplayStatModifier Hundredths(float value) => new(id, (int)(value * 100));

    protected GameplayStatModifier Whole(float value) => new(id, (long)value);

    // ---- Production time is no stat: the investments keep its changes themselves ----

    protected void AddTimeModifiers(IEnumerable<string> investments, float percent)
    {
        foreach (var investment in investments)
            InvestmentManager.instance.AddInvestmentTimeModifier(investment, id, percent);
    }

    protected void RemoveTimeModifiers(IEnumerable<string> investments)
    {
        foreach (var investment in investments)
            InvestmentManager.instance.RemoveInvestmentTimeModifier(investment, id);
    }

    // ---- Texts ----

    protected static string Describe(string key, params (string name, string value)[] replacements) =>
        LocalizationManager.instance.GetText("effect_desc_" + key, replacements.ToDictionary(entry => entry.name, entry => entry.value));

    protected string DescribeForResource(string key, float percent) =>
        Describe(key, ("resource", GetLocalizedResourceName()), ("perResourcePercent", Format(percent)),
            ("totalPercent", Format(BonusByResourceAmountModifier.GetBonusBoost(GetOptionResource(), percent))));

    protected static string Format(int value) => value.ToString("#,##0", CultureInfo.InvariantCulture);

    /// <summary>"1,234.5": at most two decimals.</summary>
    protected static string Format(float value)
    {
        var text = value.ToString("#,##0.##", CultureInfo.InvariantCulture);
        return text == "-0" ? "0" : text;
    }
}
