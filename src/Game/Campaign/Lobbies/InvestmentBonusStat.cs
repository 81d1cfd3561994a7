namespace Quillfen;

/// <summary>What a lobby pays in a production cycle; it also runs the lobby's clock and pays the cycles that are over.</summary>
public sealed class InvestmentBonusStat(InvestmentItemConfig config, string statName, BigInteger baseValue) : GameplayStat(statName, baseValue)
{
    /// <summary>Shorter cycles are paid several at once, in seconds.</summary>
    public const float MIN_TICK_THRESHOLD = 0.2f;
    public const int PRODUCTION_BLOAT_FACTOR = 10000;

    int? _amountOverride;
    BigInteger m_perSecStatValue;
    int m_lastFramePerSecCalculation = -1;

    public InvestmentItemConfig config { get; } = config;

    /// <summary>Income per second, for showing.</summary>
    public BigInteger perSecStatValue
    {
        get
        {
            if (m_lastFramePerSecCalculation == GameTime.Frame)
                return m_perSecStatValue;
            m_lastFramePerSecCalculation = GameTime.Frame;
            var manager = InvestmentManager.instance;
            var cycles = (long)(manager.GetSpeedMultiplier(config.name) / manager.GetProductionInterval(config) * PRODUCTION_BLOAT_FACTOR);
            return m_perSecStatValue = statValue * cycles / PRODUCTION_BLOAT_FACTOR;
        }
    }

    int amount => _amountOverride ?? InvestmentManager.instance.GetInvestmentAmount(config.name);

    /// <summary>The income of a cycle with another number of units.</summary>
    public BigInteger GetArbitraryStatValue(int amount)
    {
        _amountOverride = amount;
        MarkStale();
        var value = statValue;
        _amountOverride = null;
        MarkStale();
        return value;
    }

    /// <summary>Moves the clock on and pays the cycles that are over; null if there are none.</summary>
    public BigInteger? ApplyInvestmentBonus(double deltaTime, IReadOnlyList<string>? statSuffixes, bool ignoreSpeedMultiplier)
    {
        var manager = InvestmentManager.instance;
        if (manager.GetInvestmentAmount(config.name) <= 0)
            return null;
        var time = manager.ModifyInvestmentProductionTime(config.name, Hasten(deltaTime, ignoreSpeedMultiplier));
        var cycles = CountCycles(time, out var interval);
        if (cycles == 0)
            return null;
        var pay = statValue * cycles;
        ResourceManager.instance.ModifyResource(ResourceType.POINTS, pay, statSuffixes, GameMode.None);
        if (pay > 0)
            UserManager.instance.ModifySavedStat(StatConstants.PRE_INVESTMENT_EARNED + config.name, pay, GameMode.None);
        manager.ModifyInvestmentProductionTime(config.name, -interval * cycles);
        return pay;
    }

    /// <summary>What so much time would pay now; nothing changes.</summary>
    public BigInteger? CalculateInvestmentBonus(double deltaTime, bool ignoreSpeedMultiplier) =>
        CalculateInvestmentBonus(deltaTime, InvestmentManager.instance.GetInvestmentAmount(config.name), ignoreSpeedMultiplier);

    /// <summary>The same for a lobby that works only if that amount isn't nothing.</summary>
    public BigInteger? CalculateInvestmentBonus(double deltaTime, int amount, bool ignoreSpeedMultiplier)
    {
        if (amount <= 0)
            return null;
        var cycles = CountCycles(InvestmentManager.instance.GetInvestmentProductionTime(config.name) + Hasten(deltaTime, ignoreSpeedMultiplier), out _);
        return cycles == 0 ? null : statValue * cycles;
    }

    public override void CalculateStatValue()
    {
        ApplyBase();
        ApplyMultipliers();
        m_statValue = Raise(m_statValue, GetRankPercent());
        m_statValue = Raise(m_statValue, GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT)
            * ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE));
        ApplyAdditives();
    }

    public override void ApplyBase() => m_statValue = baseValue * amount;

    double Hasten(double seconds, bool ignoreSpeedMultiplier) =>
        ignoreSpeedMultiplier ? seconds : seconds * AsWritten(InvestmentManager.instance.GetSpeedMultiplier(config.name));

    /// <summary>A float's 0.6 is a little more than that, and ten minutes of such cycles would lack the last one.</summary>
    static double AsWritten(float value) => (double)(decimal)value;

    long CountCycles(double time, out double interval)
    {
        interval = AsWritten(InvestmentManager.instance.GetProductionInterval(config));
        return time < MIN_TICK_THRESHOLD || time < interval ? 0 : (long)(time / interval);
    }

    /// <summary>The bonuses of the reached ranks compound: two of 100 % make four times the income.</summary>
    long GetRankPercent()
    {
        var owned = amount;
        var percent = 0.0;
        foreach (var rank in config.ranks)
        {
            if (owned < rank.requiredAmount)
                break;
            double factor = rank.bonusPercent + 100;
            percent = percent == 0 ? factor : percent * factor / 100;
        }
        return percent == 0 ? 0 : (long)((percent - 100) * GetMultiplierFactorForPercent());
    }
}
