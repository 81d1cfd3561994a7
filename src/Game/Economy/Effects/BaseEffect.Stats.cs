using System.Globalization;

namespace Quillfen;

/// <summary>
/// What nearly all effects have in common: while applied they keep a modifier on some stats, and they describe themselves in a sentence with numbers.
/// </summary>
public partial class BaseEffect
{
    /// <summary>A modifier and the stats that have it.</summary>
    protected readonly record struct StatChange(IEnumerable<string> stats, GameplayStatModifier modifier, bool isMultiplier);

    /// <summary>Up to here a double holds every whole number exactly.</summary>
    const double MOST_DIGITS = 1e15;

    readonly List<Action> m_takeBacks = [];

    /// <summary>What it does to stats while it is applied.</summary>
    protected virtual StatChange[] GetStatChanges() => [];

    protected virtual void OnApply()
    {
        foreach (var change in GetStatChanges())
        {
            foreach (var stat in change.stats)
                AddModifier(stat, change.modifier, change.isMultiplier);
        }
    }

    protected virtual void OnRemove()
    {
        foreach (var takeBack in m_takeBacks)
            takeBack();
        m_takeBacks.Clear();
    }

    /// <summary>
    /// Notes how to undo a change when the effect is removed. The action must hold the very objects that were changed: after a mode switch, names and options
    /// lead to others.
    /// </summary>
    protected void WhenRemoved(Action takeBack) => m_takeBacks.Add(takeBack);

    void AddModifier(string statName, GameplayStatModifier modifier, bool isMultiplier)
    {
        var manager = GameplayStatManager.instance;
        if (isMultiplier)
            manager.AddGameplayStatMultiplier(statName, modifier);
        else
            manager.AddGameplayStatAdditive(statName, modifier);
        if (manager.gameplayStats.TryGetValue(statName, out var stat))
            WhenRemoved(() => RemoveModifiers(stat, isMultiplier));
    }

    void RemoveModifiers(GameplayStat stat, bool isMultiplier)
    {
        var manager = GameplayStatManager.instance;
        // After a reset there are new stats, which never had the modifier.
        if (manager.gameplayStats.GetValueOrDefault(stat.statName) != stat)
            return;
        if (isMultiplier)
            manager.RemoveGameplayStatMultipliersWithId(stat.statName, id);
        else
            manager.RemoveGameplayStatAdditiveWithId(stat.statName, id);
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
        {
            InvestmentManager.instance.AddInvestmentTimeModifier(investment, id, percent);
            WhenRemoved(() => InvestmentManager.instance.RemoveInvestmentTimeModifier(investment, id));
        }
    }

    // ---- Texts ----

    protected virtual string Describe(string key, params (string name, string value)[] replacements) =>
        LocalizationManager.instance.GetText("effect_desc_" + key, replacements.ToDictionary(entry => entry.name, entry => entry.value));

    protected string DescribeForResource(string key, float percent) =>
        Describe(key, ("resource", GetLocalizedResourceName()), ("perResourcePercent", Format(percent)),
            ("totalPercent", Format(BonusByResourceAmountModifier.GetBonusBoost(GetOptionResource(), percent))));

    protected static string Format(int value) => StringUtil.AddCommasAtThousands(value);

    /// <summary>"1,234.5": at most two decimals. What has more digits than anybody reads is abbreviated like the amounts of the game.</summary>
    protected static string Format(double value) => Math.Abs(value) < MOST_DIGITS
        ? Round(value, "#,##0.##")
        : BigIntegerUtil.Abbreviate(new BigInteger(value.ToString("F0", CultureInfo.InvariantCulture)));

    /// <summary>"-1234.5" as content writes it, without the traces of its arithmetic: three times 2.2 are 6.6 and not 6.6000004.</summary>
    protected static string Plain(float value) => Round(value, "0.####");

    static string Round(double value, string format)
    {
        var text = value.ToString(format, CultureInfo.InvariantCulture);
        return text == "-0" ? "0" : text;
    }
}
