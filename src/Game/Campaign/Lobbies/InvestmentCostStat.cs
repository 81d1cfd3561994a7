namespace Quillfen;

/// <summary>What the units of a lobby cost, each more than the one before.</summary>
public sealed class InvestmentCostStat(InvestmentItemConfig config, string statName, BigInteger statBase) : GameplayStat(statName, statBase)
{
    /// <summary>Up to here the growth is worked out; from here on it is looked up.</summary>
    public const int MAX_FLOATING_POINT_COEFFICIENT_CALCULATION = 100;

    readonly Dictionary<(int Owned, int Amount), BigInteger> cachedPurchaseCosts = [];
    readonly Dictionary<int, BigInteger> cachedTierCosts = [];
    BigInteger m_sumOfMultipliers = 0;
    int m_checkedFrame = -1;
    int m_maxPurchasableAmount;
    int m_maxPurchasableOwned = -1;
    BigInteger m_nextMaxPurchasableCost;

    public InvestmentItemConfig config { get; } = config;

    /// <summary>The price of the unit that makes the player own so many. Whatever the discounts, a hundredth of it is left.</summary>
    public BigInteger CalculateInvestmentTierCost(int newAmountOwned)
    {
        FollowModifiers();
        if (cachedTierCosts.TryGetValue(newAmountOwned, out var cost))
            return cost;
        var manager = InvestmentManager.instance;
        cost = baseValue;
        if (newAmountOwned >= MAX_FLOATING_POINT_COEFFICIENT_CALCULATION)
            cost *= manager.GetCostCoefficient(newAmountOwned - 2);
        else if (newAmountOwned >= 2)
            cost = BigInteger.Multiply(cost, MathF.Pow(manager.investmentCostMultiplier, newAmountOwned - 1));
        var least = cost > 100 ? cost / 100 : cost > 0 ? 1 : 0;
        foreach (var multiplier in multipliers)
            cost = Raise(cost, multiplier.modValue);
        foreach (var additive in additives)
            cost += additive.modValue;
        return cachedTierCosts[newAmountOwned] = cost < least ? least : cost;
    }

    public BigInteger GetPurchaseCost(int amountToPurchase)
    {
        if (amountToPurchase < 1)
            return 0;
        FollowModifiers();
        var owned = InvestmentManager.instance.GetInvestmentAmount(config.name);
        if (cachedPurchaseCosts.TryGetValue((owned, amountToPurchase), out var cost))
            return cost;
        cost = 0;
        for (var n = 1; n <= amountToPurchase; n++)
            cost += CalculateInvestmentTierCost(owned + n);
        return cachedPurchaseCosts[(owned, amountToPurchase)] = cost;
    }

    /// <summary>The most units that the player can pay now and may own.</summary>
    public int GetMaxPurchasableAmount()
    {
        FollowModifiers();
        var manager = InvestmentManager.instance;
        var owned = manager.GetInvestmentAmount(config.name);
        var points = ResourceManager.instance.GetResourceAmount(ResourceType.POINTS);
        var room = manager.maxInvestmentAmount - owned;
        if (owned == m_maxPurchasableOwned && points >= GetPurchaseCost(m_maxPurchasableAmount)
            && (points < m_nextMaxPurchasableCost || m_maxPurchasableAmount == room))
            return m_maxPurchasableAmount;
        var count = 0;
        var sum = CalculateInvestmentTierCost(owned + 1);
        while (count < room && sum <= points)
        {
            count++;
            sum += CalculateInvestmentTierCost(owned + count + 1);
        }
        (m_maxPurchasableOwned, m_maxPurchasableAmount, m_nextMaxPurchasableCost) = (owned, count, sum);
        return count;
    }

    public void OnInvestmentPurchased()
    {
        cachedPurchaseCosts.Clear();
        m_nextMaxPurchasableCost = 0;
    }

    public override void ModifyBase(BigInteger delta) => Reprice(() => base.ModifyBase(delta));

    public override void AddMultiplier(GameplayStatModifier mod) => Reprice(() => base.AddMultiplier(mod));

    public override void RemoveMultipliersWithId(string id) => Reprice(() => base.RemoveMultipliersWithId(id));

    public override void AddAdditive(GameplayStatModifier mod) => Reprice(() => base.AddAdditive(mod));

    public override void RemoveAdditivesWithId(string id) => Reprice(() => base.RemoveAdditivesWithId(id));

    /// <summary>Looks once a frame whether the modifiers have changed: some follow what the player has, and report nothing.</summary>
    void FollowModifiers()
    {
        if (m_checkedFrame == GameTime.Frame)
            return;
        m_checkedFrame = GameTime.Frame;
        var sum = multipliers.Aggregate((BigInteger)0, (total, modifier) => total + modifier.modValue);
        if (sum == m_sumOfMultipliers)
            return;
        m_sumOfMultipliers = sum;
        cachedTierCosts.Clear();
        OnInvestmentPurchased();
    }

    /// <summary>A change of base or modifiers changes every price.</summary>
    void Reprice(Action change)
    {
        change();
        cachedTierCosts.Clear();
        OnInvestmentPurchased();
    }
}
