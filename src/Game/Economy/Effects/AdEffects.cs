using System.Globalization;

namespace Quillfen;

// Effects of the sponsors' films.

public sealed class AdInvestmentBonusEffect : BaseEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(Bonus(AllInvestments()), Percent(Raise(GetOptionPercent(false))))];

    /// <summary>"3" or "2.1": times as much as before all lobbies would pay with these effects.</summary>
    public static string GetMultiplier(IEnumerable<EffectConfig?> effects) => effects.Where(effect => effect?.effectType == nameof(AdInvestmentBonusEffect))
        .Aggregate(1f, (product, effect) => product * (1 + Raise(effect!.effectOptions.Number("percent") ?? 0) / 100)).ToString("0.##", CultureInfo.InvariantCulture);

    static float Raise(float percent)
    {
        var factor = 1f;
        foreach (var effect in EffectManager.instance.GetEffectsByType(nameof(MultiplyAdInvestmentBonusEffect)) ?? [])
            factor += effect.GetOptionPercent(false) / 100;
        return factor > 1 ? factor * percent : percent;
    }
}

/// <summary>While it is on, it raises the percentage of every <see cref="AdInvestmentBonusEffect"/> that is applied after it.</summary>
public sealed class MultiplyAdInvestmentBonusEffect : BaseEffect;

/// <summary>A great bonus for the one investment that the film was watched for.</summary>
public sealed class AdSuperLobbyBonusEffect : BaseEffect
{
    protected override StatChange[] GetStatChanges()
    {
        var target = AdManager.instance.GetAdHocSuperLobbyBonusTarget();
        if (target != "")
            return [Multiply(StatUtil.GetInvestmentBonusStatName(target), Percent(GetOptionPercent(false)))];
        Log.Warning("Unable to apply super lobby bonus effect, target investment is null.");
        return [];
    }
}
