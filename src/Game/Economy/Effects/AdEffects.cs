namespace Quillfen;

// Effects of the sponsors' films.

public sealed class AdInvestmentBonusEffect : BaseEffect
{
    protected override StatChange[] GetStatChanges() => [Multiply(Bonus(AllInvestments()), Percent(GetRaisedPercent()))];

    float GetRaisedPercent()
    {
        var factor = 1f;
        foreach (var effect in EffectManager.instance.GetEffectsByType(nameof(MultiplyAdInvestmentBonusEffect)) ?? [])
            factor += effect.GetOptionPercent(false) / 100;
        var percent = GetOptionPercent(false);
        return factor > 1 ? factor * percent : percent;
    }
}

/// <summary>While it is on, it raises the percentage of every <see cref="AdInvestmentBonusEffect"/> that is applied after it.</summary>
public sealed class MultiplyAdInvestmentBonusEffect : BaseEffect;

/// <summary>A great bonus for the one investment that the film was watched for.</summary>
public sealed class AdSuperLobbyBonusEffect : BaseEffect
{
    string m_targetInvestment = "";

    protected override StatChange[] GetStatChanges() =>
        m_targetInvestment == "" ? [] : [Multiply(StatUtil.GetInvestmentBonusStatName(m_targetInvestment), Percent(GetOptionPercent(false)))];

    protected override void OnApply()
    {
        m_targetInvestment = AdManager.instance.GetAdHocSuperLobbyBonusTarget();
        if (m_targetInvestment == "")
            Log.Warning("Unable to apply super lobby bonus effect, target investment is null.");
        base.OnApply();
    }
}
