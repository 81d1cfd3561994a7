/*
 * Holds the catalogue of lobbies for the current mode and changes what the player owns of them.
 * PreInitialize has to run first, as it loads the config, fills the lookup by name and repairs the
 * rank lists that later methods read without a null check. Owned units and production time live in
 * the user's model, while ranks are worked out from the units on each call and never stored.
 * PurchaseInvestment checks, takes payment, adds the units and then informs stats, listeners and
 * achievements. Time modifiers are kept apart by lobby name and only affect GetProductionInterval.
 */
namespace Quillfen;

/// <summary>
/// The lobbies: what there is to buy in the mode being played, how much of it the player owns, its ranks, prices and how fast it works.
/// What a lobby pays and costs is worked out by its stats (<see cref="InvestmentBonusStat"/>, <see cref="InvestmentCostStat"/>); texts are in InvestmentManager.Texts.cs.
/// </summary>
public sealed partial class InvestmentManager : ManagerSingleton<InvestmentManager>
{
    /// <summary>No cycle is shorter, whatever the bonuses.</summary>
    const float SHORTEST_INTERVAL = 0.01f;

    /// <summary>Told of each purchase: the lobby and how many units.</summary>
    public readonly Callbacks<InvestmentItemConfig, int> investmentPurchasedCallbacks = new();

    /// <summary>
    /// PreInitialize gives each lobby in the catalogue its list, so a name without one is not a
    /// valid lobby. The modifiers are not saved with the user.
    /// </summary>
    readonly Dictionary<string, List<InvestmentTimeModifier>> investmentTimeModifiers = [];

    public InvestmentsConfig? config { get; private set; }

    /// <summary>In the order of the catalogue.</summary>
    public Dictionary<string, InvestmentItemConfig> investmentConfigsByName { get; } = [];
    public IReadOnlyList<InvestmentItemConfig> investmentConfigs { get; private set; } = [];
    public float investmentCostMultiplier => config?.investmentCostMultiplier ?? 0;
    /// <summary>
    /// Without a config this is 0, which leaves no room to buy even one unit.
    /// </summary>
    public int maxInvestmentAmount => config?.maxInvestmentAmount ?? 0;

    public override Steps PreInitialize()
    {
        // Emptied before loading, so that a failed load leaves no lobbies of an earlier run
        // behind. Time modifiers are dropped as well, and effects that still hold have to add
        // theirs again.
        investmentConfigsByName.Clear();
        investmentTimeModifiers.Clear();
        investmentConfigs = [];
        config = LoadModeConfig("investments", template => template.GetInvestmentsConfig());
        if (config == null)
        {
            Log.Error("Unable to load investment config.");
            yield break;
        }
        foreach (var investment in (config.investments ?? []).OfType<InvestmentItemConfig>())
        {
            // The first lobby of a name wins. A later one is skipped before it can reset the
            // modifier list or have its ranks checked.
            if (!investmentConfigsByName.TryAdd(investment.name, investment))
            {
                Log.Error("There are two investments named " + investment.name + ".");
                continue;
            }
            investmentTimeModifiers[investment.name] = [];
            CheckRanks(investment);
        }
        investmentConfigs = [.. investmentConfigsByName.Values];
        yield return Wait.Frame;
    }

    protected override string alreadyInitialized => "already initialized";

    public InvestmentItemConfig? GetInvestmentConfig(string investmentName)
    {
        if (investmentConfigsByName.TryGetValue(investmentName, out var investment))
            return investment;
        Log.Error("Cannot find investment config for " + investmentName + ".");
        return null;
    }

    public List<string> GetAllInvestmentNames() => [.. investmentConfigsByName.Keys];

    public List<InvestmentItemConfig> GetUnlockedInvestmentConfigs() => [.. investmentConfigs.Where(IsInvestmentUnlocked)];

    public bool IsInvestmentUnlocked(string investmentName) =>
        !string.IsNullOrEmpty(investmentName) && IsInvestmentUnlocked(GetInvestmentConfig(investmentName));

    /// <summary>
    /// A null config counts as locked, so an unknown name given to the overload above ends here as
    /// false.
    /// </summary>
    public bool IsInvestmentUnlocked(InvestmentItemConfig? investmentConfig) =>
        investmentConfig != null && PrerequisiteHelper.CheckPrerequisites(investmentConfig.prereqs);

    public List<InvestmentItemConfig> GetInvestmentConfigsByAlignment(ICollection<string> alignmentNames) =>
        [.. investmentConfigs.Where(investment => alignmentNames.Contains(investment.alignment))];

    /// <summary>
    /// Null means that there is no user. A user without a dictionary gets one that is stored in the
    /// model, so entries added by callers belong to that user.
    /// </summary>
    public Dictionary<string, InvestmentModel>? GetInvestments() => UserManager.instance.GetUser(GameMode.None) is { } user ? user.investments ??= [] : null;

    /// <summary>
    /// By default a lobby never bought gives null and leaves no entry behind. Even with
    /// createIfEmpty the result is null when there is no user.
    /// </summary>
    public InvestmentModel? GetInvestment(string investmentName, bool createIfEmpty = false)
    {
        var investments = GetInvestments();
        var investment = investments?.GetValueOrDefault(investmentName);
        return investment == null && createIfEmpty && investments != null ? investments[investmentName] = new InvestmentModel() : investment;
    }

    public int GetInvestmentAmount(string investmentName) => GetInvestment(investmentName)?.amount ?? 0;

    /// <summary>
    /// An amount of 0 resets an existing entry but doesn't create one for a lobby that has none.
    /// </summary>
    public void SetInvestmentAmount(string investmentName, int amount)
    {
        if (GetInvestment(investmentName, createIfEmpty: amount > 0) is { } investment)
            investment.amount = amount;
    }

    /// <summary>
    /// Returns the new total, or 0 without a user. The maximum is not checked here;
    /// PurchaseInvestment does that before it calls.
    /// </summary>
    public int ModifyInvestmentAmount(string investmentName, int delta) =>
        GetInvestment(investmentName, createIfEmpty: true) is { } investment ? investment.amount += delta : 0;

    public double GetInvestmentProductionTime(string investmentName) => GetInvestment(investmentName)?.productionTime ?? 0;

    /// <summary>
    /// Creates no entry: for a lobby without one the time is dropped and 0 is returned.
    /// </summary>
    public double ModifyInvestmentProductionTime(string investmentName, double delta) =>
        GetInvestment(investmentName) is { } investment ? investment.productionTime += delta : 0;

    /// <summary>
    /// Adds up the user's entries without looking at the catalogue, so units of a lobby that the
    /// current config lacks count too.
    /// </summary>
    public int GetAllInvestmentsAmount()
    {
        var amount = 0;
        foreach (var investment in GetInvestments()?.Values ?? Enumerable.Empty<InvestmentModel?>())
            amount += investment?.amount ?? 0;
        return amount;
    }

    public List<string> GetActiveInvestmentNames() => [.. (GetInvestments() ?? []).Where(owned => owned.Value?.amount >= 1).Select(owned => owned.Key)];

    /// <summary>How many ranks are reached, from the first on without a gap.</summary>
    public int GetCurrentRank(InvestmentItemConfig? investmentConfig)
    {
        if (investmentConfig == null)
            return 0;
        var owned = GetInvestmentAmount(investmentConfig.name);
        var rank = 0;
        // Stops at the first amount not met. With ranks at 10, 25 and 50 and 30 units owned, it
        // passes 10 and 25 and returns 2. That is also the index of the next rank in the list,
        // since ranks count from 1.
        while (rank < investmentConfig.ranks.Count && owned >= investmentConfig.ranks[rank].requiredAmount)
            rank++;
        return rank;
    }

    public int GetCurrentRank(string investmentName) => GetCurrentRank(GetInvestmentConfig(investmentName));

    public int GetMaxRank(InvestmentItemConfig? investmentConfig) => investmentConfig?.ranks.Count ?? 0;

    public int GetMaxRank(string investmentName)
    {
        if (!string.IsNullOrEmpty(investmentName))
            return GetMaxRank(GetInvestmentConfig(investmentName));
        Log.Warning("Unable to get investment max rank. Null or empty investment name. Returning 0 as result");
        return 0;
    }

    /// <summary>
    /// Rank 0, a null config or an empty list gives 0, but a rank past the last gives the last
    /// one's amount. Callers that ask for the next rank must therefore compare it with GetMaxRank
    /// themselves.
    /// </summary>
    public int GetRequiredAmountForRank(InvestmentItemConfig? investmentConfig, int investmentRank) =>
        FindRank(investmentConfig, investmentRank)?.requiredAmount ?? 0;

    public float GetBonusPercentForRank(InvestmentItemConfig? investmentConfig, int investmentRank) =>
        FindRank(investmentConfig, investmentRank)?.bonusPercent ?? 0;

    public float GetTimePercentForRank(InvestmentItemConfig? investmentConfig, int investmentRank) =>
        FindRank(investmentConfig, investmentRank)?.timePercent ?? 0;

    /// <summary>Units missing to the next rank; 0 at the top.</summary>
    public int GetNecessaryPurchasableInvestmentAmountToRankUp(string investmentName)
    {
        if (!investmentConfigsByName.TryGetValue(investmentName, out var investment))
        {
            Log.Warning("Config is null for " + investmentName);
            return 0;
        }
        var rank = GetCurrentRank(investment);
        // With ranks at 10 and 25 and 12 units owned, the rank is 1 and 25 - 12 = 13 are missing.
        // At the top the lookup would return the last rank's amount again and the difference would
        // be 0 or negative, hence the check.
        return rank >= GetMaxRank(investment) ? 0 : GetRequiredAmountForRank(investment, rank + 1) - GetInvestmentAmount(investmentName);
    }

    /// <summary>The price of the next units, as many of them as the player may still own.</summary>
    public BigInteger GetInvestmentPurchaseCost(string investmentName, int amountToPurchase) =>
        GetCostStat(investmentName)?.GetPurchaseCost(Math.Min(amountToPurchase, GetRoom(investmentName))) ?? 0;

    /// <summary>
    /// The smaller of what the cost stat allows and what the maximum leaves; 0 if the lobby has no
    /// cost stat.
    /// </summary>
    public int GetMaxPurchasableInvestmentAmount(string investmentName) =>
        Math.Min(GetCostStat(investmentName)?.GetMaxPurchasableAmount() ?? 0, GetRoom(investmentName));

    /// <summary>
    /// The room is checked before the price, because GetInvestmentPurchaseCost cuts the amount to
    /// the room and would otherwise quote a price for fewer units than asked.
    /// </summary>
    public bool CanPurchaseInvestment(string investmentName, int amount) =>
        GetInvestments() != null && investmentConfigsByName.ContainsKey(investmentName) && amount <= GetRoom(investmentName)
        && ResourceManager.instance.HasResourceAmount(ResourceType.POINTS, GetInvestmentPurchaseCost(investmentName, amount));

    public bool PurchaseInvestment(string investmentName, int amount)
    {
        if (GetInvestments() == null)
        {
            Log.Error("user model is null.");
            return false;
        }
        if (GetInvestmentConfig(investmentName) is not { } investment)
        {
            Log.Error("investment config for " + investmentName + " is null.");
            return false;
        }
        if (amount > GetRoom(investmentName))
        {
            Log.Error($"Buying {amount} {investmentName} will break the max of {maxInvestmentAmount}.");
            return false;
        }
        // Has to be read before the units are added, since the price covers no more units than
        // there is room for. With a maximum of 100 and 95 owned, buying 5 leaves no room, and the
        // price would then be that of 0 units.
        var price = GetInvestmentPurchaseCost(investmentName, amount);
        var resources = ResourceManager.instance;
        // Units are added only after ModifyResource has reported success, so a refused payment
        // leaves the lobby and the counters unchanged.
        if (!resources.HasResourceAmount(ResourceType.POINTS, price) || !resources.ModifyResource(ResourceType.POINTS, -price, null, GameMode.None))
            return false;
        ModifyInvestmentAmount(investmentName, amount);
        UserManager.instance.ModifySavedStat(StatConstants.PRE_INVESTMENT_COUNT + "all", amount, GameMode.None);
        UserManager.instance.ModifySavedStat(StatConstants.PRE_INVESTMENT_COUNT + investmentName, amount, GameMode.None);
        // From here on the new amount is in place: the stat and the listeners see it, and both run
        // before the save. Achievements get the total over all lobbies, this purchase included.
        GetCostStat(investmentName)?.OnInvestmentPurchased();
        investmentPurchasedCallbacks.Raise(investment, amount);
        SessionManager.instance.SaveUser();
        AchievementManager.instance.NotifyInvestmentPurchased(GetAllInvestmentsAmount());
        return true;
    }

    public float GetProductionInterval(InvestmentItemConfig investmentConfig) =>
        GetProductionInterval(investmentConfig, GetInvestmentAmount(investmentConfig.name));

    /// <summary>Seconds of one cycle with so many units, after ranks and bonuses.</summary>
    public float GetProductionInterval(InvestmentItemConfig investmentConfig, int amount)
    {
        var time = investmentConfig.time;
        foreach (var rank in investmentConfig.ranks)
        {
            // Each rank met changes the time left by those before it, so changes multiply instead
            // of adding up: two ranks of -50 percent turn 10 seconds into 5 and then 2.5.
            if (amount >= rank.requiredAmount)
                time += time * rank.timePercent / 100;
        }
        if (investmentTimeModifiers.TryGetValue(investmentConfig.name, out var modifiers))
        {
            // Works on the time after ranks in the same way. Two modifiers with the same id both
            // count.
            foreach (var modifier in modifiers)
                time += time * modifier.timePercent / 100;
        }
        // A change of -100 percent brings the time to 0, and the fallback keeps the cycle above
        // zero.
        return time <= 0 ? SHORTEST_INTERVAL : time;
    }

    public float GetSpeedMultiplier(string investmentName) =>
        FindStat(StatUtil.GetInvestmentSpeedStatName(investmentName)) is InvestmentSpeedStat speed ? speed.speedMultiplier : 1;

    public void AddInvestmentTimeModifier(string investmentName, string id, float timePercent)
    {
        if (investmentTimeModifiers.TryGetValue(investmentName, out var modifiers))
            modifiers.Add(new(id, timePercent));
        else
            Log.Error("Unable to modify investment speed, " + investmentName + " is not a valid investment.");
    }

    public void RemoveInvestmentTimeModifier(string investmentName, string id)
    {
        // Removes all entries with this id, however often it was added. An unknown lobby or id is
        // ignored without a log entry.
        if (investmentTimeModifiers.TryGetValue(investmentName, out var modifiers))
            modifiers.RemoveAll(modifier => modifier.id == id);
    }

    /// <summary>How much a price has grown by a unit: the whole part of the growth raised to the tier's power plus one.</summary>
    public BigInteger GetCostCoefficient(int costTier)
    {
        if (costTier < 0)
        {
            Log.Error("costTier was negative");
            return 1;
        }
        var table = CoefficientConfig.costCoefficients;
        // With a table of 5 entries, tiers 0 to 4 are read from it and tier 5 is the first to be
        // computed from the config's multiplier.
        return costTier < table.Count ? table[costTier] : CoefficientConfig.Compute(investmentCostMultiplier, costTier);
    }

    public InvestmentBonusStat? GetBonusStat(string investmentName) => FindStat(StatUtil.GetInvestmentBonusStatName(investmentName)) as InvestmentBonusStat;

    /// <summary>
    /// Null if the stat isn't registered or is of another type, so callers have to allow for a
    /// lobby without one.
    /// </summary>
    public InvestmentCostStat? GetCostStat(string investmentName) => FindStat(StatUtil.GetInvestmentCostStatName(investmentName)) as InvestmentCostStat;

    /// <summary>
    /// Asks whether the stat exists first, which turns a missing one into null for the callers'
    /// type checks.
    /// </summary>
    static GameplayStat? FindStat(string name) =>
        GameplayStatManager.instance.HasGameplayStat(name) ? GameplayStatManager.instance.GetGameplayStat(name) : null;

    static void CheckRanks(InvestmentItemConfig investment)
    {
        if (investment.ranks == null)
            Log.Error("No ranks defined for " + investment.name + ".");
        // The list is repaired in the config itself, so that GetCurrentRank, GetMaxRank and
        // GetProductionInterval can loop over it or count it without a null check.
        investment.ranks ??= [];
        if (investment.ranks.RemoveAll(rank => rank == null) > 0)
            Log.Error(investment.name + " has an empty rank.");
        var previous = 0;
        foreach (var rank in investment.ranks)
        {
            // Amounts have to rise from rank to rank, starting at 1 or more; an equal amount is
            // reported too. The rank stays in the list all the same: with 10, 25 and 20, the 20 is
            // logged, and GetCurrentRank reaches it only once 25 units are owned.
            if (rank.requiredAmount <= previous)
                Log.Error($"{investment.name} has a previous required amount ({previous}) larger the the current required amount ({rank.requiredAmount}).");
            previous = rank.requiredAmount;
        }
    }

    /// <summary>Ranks count from 1; beyond the last one the last one holds.</summary>
    static InvestmentRankConfig? FindRank(InvestmentItemConfig? investment, int rank) =>
        rank <= 0 || investment?.ranks is not { Count: > 0 } ranks ? null : ranks[Math.Min(rank, ranks.Count) - 1];

    /// <summary>Units that the player may still buy.</summary>
    int GetRoom(string investmentName) => maxInvestmentAmount - GetInvestmentAmount(investmentName);

    /// <summary>A change of a lobby's cycle by the effect of this id.</summary>
    sealed record InvestmentTimeModifier(string id, float timePercent);
}
