namespace Quillfen;

/// <summary>A modifier that follows a count of something the player has. It is worked out anew only when the count has changed.</summary>
public abstract class CountModifier(string? id) : GameplayStatModifier(id)
{
    BigInteger m_lastCount;

    public override void CalculateModValue()
    {
        var count = GetCount();
        if (count == m_lastCount)
            return;
        m_lastCount = count;
        m_modValue = GetValue(count);
    }

    protected abstract BigInteger GetCount();

    protected abstract BigInteger GetValue(BigInteger count);

    /// <summary>So many percent for each, as a multiplier.</summary>
    protected static BigInteger PercentForEach(BigInteger count, float percent)
    {
        var factor = GameplayStat.GetMultiplierFactorForPercent();
        if (BigInteger.Abs(count) <= int.MaxValue)
            return (long)((float)BigInteger.ToInt32(count) * percent * factor);
        // Prestige outgrows single precision by far. Six decimals are as many as a percentage can have.
        return count * (long)Math.Round(percent * 1e6) * factor / 1_000_000;
    }

    /// <summary>The percentage that all bring together, never infinite, as players read it.</summary>
    protected static double GetTotal(BigInteger count, float percent) =>
        Finite(Finite(BigIntegerUtil.SlowConvertToDouble(count)) * Math.Round(percent, 6));

    static double Finite(double value) => Math.Clamp(value, double.MinValue, double.MaxValue);
}

/// <summary>A bonus for each so many units of an investment, or of all investments when none is named.</summary>
public sealed class BonusByInvestmentAmountModifier(string? id, string? investmentName, float chunkBonus, int chunkSize = 1, bool isMultiplier = true)
    : CountModifier(id)
{
    public static float GetBonusBoost(string? investmentName, float chunkBonus, int chunkSize) =>
        GetBonus(GetAmount(investmentName), chunkBonus, chunkSize);

    protected override BigInteger GetCount() => GetAmount(investmentName);

    protected override BigInteger GetValue(BigInteger count)
    {
        var bonus = GetBonus(BigInteger.ToInt32(count), chunkBonus, chunkSize);
        return (long)(isMultiplier ? bonus * GameplayStat.GetMultiplierFactorForPercent() : bonus);
    }

    // Content that leaves the size out means each unit.
    static float GetBonus(int amount, float chunkBonus, int chunkSize) => chunkBonus * (amount / Math.Max(chunkSize, 1));

    static int GetAmount(string? investmentName) =>
        string.IsNullOrEmpty(investmentName)
            ? InvestmentManager.instance.GetAllInvestmentsAmount()
            : InvestmentManager.instance.GetInvestmentAmount(investmentName);
}

/// <summary>A percentage for each unit of a resource.</summary>
public sealed class BonusByResourceAmountModifier(string? id, string resourceType, float perResourceBonus) : CountModifier(id)
{
    public static double GetBonusBoost(string resourceType, float perResourceBonus) => GetTotal(GetAmount(resourceType), perResourceBonus);

    protected override BigInteger GetCount() => GetAmount(resourceType);

    protected override BigInteger GetValue(BigInteger count) => PercentForEach(count, perResourceBonus);

    static BigInteger GetAmount(string resourceType) => ResourceManager.instance.GetResourceAmount(resourceType);
}

/// <summary>A percentage for each staffer.</summary>
public sealed class BonusByStafferAmountModifier(string? id, float perStafferBonus) : CountModifier(id)
{
    public static double GetBonusBoost(float perStafferBonus) => GetTotal(GetAmount(), perStafferBonus);

    protected override BigInteger GetCount() => GetAmount();

    protected override BigInteger GetValue(BigInteger count) => PercentForEach(count, perStafferBonus);

    static BigInteger GetAmount() => GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_STAFFERS);
}

/// <summary>A percentage for each trophy.</summary>
public sealed class BonusByTrophyCountModifier(string? id, float perTrophyBonus) : CountModifier(id)
{
    public static float GetBonusBoost(float perTrophyBonus) => GetAmount() * perTrophyBonus;

    protected override BigInteger GetCount() => GetAmount();

    protected override BigInteger GetValue(BigInteger count) => PercentForEach(count, perTrophyBonus);

    static int GetAmount() => TrophyManager.instance.GetCurrentTrophyCount("Trophy");
}

/// <summary>A percentage that grows a little more slowly than the number of all investments.</summary>
public sealed class SpellDefault2Modifier(string? id) : CountModifier(id)
{
    public static float GetInvestmentBonusBoost() => GetBonus(InvestmentManager.instance.GetAllInvestmentsAmount());

    protected override BigInteger GetCount() => InvestmentManager.instance.GetAllInvestmentsAmount();

    protected override BigInteger GetValue(BigInteger count) =>
        (long)(GetBonus(BigInteger.ToInt32(count)) * GameplayStat.GetMultiplierFactorForPercent());

    static float GetBonus(int investments) => MathF.Pow(investments * 0.25f, 0.95f);
}
