namespace Quillfen;

public sealed partial class IdleManager
{
    /// <summary>Boosts of fewer seconds are over before a time told with them comes true.</summary>
    const int SHORT_BOOST = 600;

    BigInteger m_steadyIncome = 0;

    /// <summary>What lobbies and staffers bring in each second, as it is shown.</summary>
    public BigInteger incomePerSecond
    {
        get
        {
            var income = GameplayStatManager.instance.GetStafferBonus();
            foreach (var stat in GameplayStatManager.instance.gameplayStats.Values)
            {
                if (stat is InvestmentBonusStat investment)
                    income += investment.perSecStatValue;
            }
            return income;
        }
    }

    /// <summary>The same, but while a short boost runs it stays what it was before; 0 if nobody knows.</summary>
    public BigInteger MeasureSteadyIncome()
    {
        var spells = SpellManager.instance;
        var isBoosted = InvestmentSpeedBoostManager.instance.state == InvestmentSpeedBoostState.Active
            || spells.appliedEffects.Keys.Any(spell => spells.GetSpellDuration(spell) < SHORT_BOOST);
        return isBoosted ? m_steadyIncome : m_steadyIncome = incomePerSecond;
    }

    /// <summary>What an hour brings without all that soon runs out: spells, films and the chief of staff.</summary>
    public BigInteger GetLastingIncome()
    {
        var boosts = FindBoosts().ToArray();
        Array.ForEach(boosts, boost => boost.RemoveBonus());
        var income = CalculateTimeWarpPoints(3600);
        Array.ForEach(boosts, boost => boost.ApplyBonus());
        return income;
    }

    static IEnumerable<IOfflineAction> FindBoosts()
    {
        var spells = SpellManager.instance;
        foreach (var spell in spells.appliedEffects.Keys.Where(spell => spells.GetSpellDuration(spell) < TimeHelper.DAY))
            yield return new SpellExpiredOfflineAction(spell);
        var (films, now) = (AdManager.instance, TimeManager.instance.serverTime);
        if (films.GetBonusExpirationTime(AdType.Stackable) > now)
            yield return new StackableAdExpiredOfflineAction();
        if (films.GetBonusExpirationTime(AdType.AdHoc) > now)
            yield return new AdHocAdExpiredOfflineAction();
        if (InvestmentSpeedBoostManager.instance.GetBoostEndTime() > now)
            yield return new SpeedBoostExpiredOfflineAction();
    }
}
