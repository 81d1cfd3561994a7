/*
 * Owns the table of stats through which the rest of the economy reads and changes them. SetUp
 * fills it from the Create methods, TearDown empties it, and Update and LateUpdate pass each frame
 * on to the stats while the game is ready. Changes go through one private method that finds the
 * stat, alters it and then tells the listeners. Values aren't stored here: each stat works out its
 * own when read.
 */
namespace Quillfen;

/// <summary>
/// Every gameplay stat of the running game mode, by name. They are built from the configs at start-up and after each reset or mode switch, without
/// modifiers: the features put theirs back when they apply their effects again.
/// </summary>
public sealed partial class GameplayStatManager : ManagerSingleton<GameplayStatManager>
{
    /// <summary>Raised with the name of a stat that is new or whose base or modifiers have changed.</summary>
    public readonly Callbacks<string> statChangedCallbacks = new();

    /// <summary>In the order in which they were added.</summary>
    public Dictionary<string, GameplayStat> gameplayStats { get; } = [];

    /// <summary>
    /// An unknown name logs a warning on each call; use HasGameplayStat where a missing stat is
    /// normal.
    /// </summary>
    public GameplayStat? GetGameplayStat(string statName)
    {
        if (gameplayStats.TryGetValue(statName, out var stat))
            return stat;
        Log.Warning($"gameplay stat {statName} not found.");
        return null;
    }

    /// <summary>Zero for a stat that doesn't exist.</summary>
    public BigInteger GetGameplayStatValue(string statName) => GetGameplayStat(statName)?.statValue ?? 0;

    public bool HasGameplayStat(string statName) => gameplayStats.ContainsKey(statName);

    public BigInteger GetClickBonus() => GetGameplayStatValue(StatConstants.STAT_CLICK_BONUS);

    public BigInteger GetStafferBonus() => GetGameplayStatValue(StatConstants.STAT_STAFFER_BONUS);

    /// <summary>
    /// The first stat of a name wins, and listeners hear only of one that was really added. A
    /// duplicate is dropped with its base value, so two configs that lead to the same name don't
    /// overwrite each other.
    /// </summary>
    public void AddGameplayStat(GameplayStat? stat)
    {
        if (stat == null)
            Log.Warning("gameplay stat is null.");
        else if (gameplayStats.TryAdd(stat.statName, stat))
            statChangedCallbacks.Raise(stat.statName);
        else
            Log.Error($"There are two gameplay stats called {stat.statName}; the first one stays.");
    }

    public void ModifyGameplayStatBase(string statName, BigInteger delta) =>
        Change(statName, delta, static (stat, delta) => stat.ModifyBase(delta));

    /// <summary>
    /// Multipliers work before additives, whichever was added first. A base of 100 with a
    /// multiplier as large as the denominator becomes 200, and an additive of 5 then makes it 205.
    /// </summary>
    public void AddGameplayStatMultiplier(string statName, GameplayStatModifier mod) =>
        Change(statName, mod, static (stat, mod) => stat.AddMultiplier(mod));

    /// <summary>
    /// Takes away all multipliers with this id. Modifiers created without an id share DEFAULT_ID,
    /// so removing by that one hits them together. Listeners are told even if none matched.
    /// </summary>
    public void RemoveGameplayStatMultipliersWithId(string statName, string id) =>
        Change(statName, id, static (stat, id) => stat.RemoveMultipliersWithId(id));

    public void AddGameplayStatAdditive(string statName, GameplayStatModifier mod) =>
        Change(statName, mod, static (stat, mod) => stat.AddAdditive(mod));

    public void RemoveGameplayStatAdditiveWithId(string statName, string id) =>
        Change(statName, id, static (stat, id) => stat.RemoveAdditivesWithId(id));

    /// <summary>
    /// The argument is passed along so that the lambdas can be static and capture nothing. An
    /// unknown name changes nothing and isn't remembered for later, so the stat must exist before
    /// an effect is applied to it.
    /// </summary>
    void Change<T>(string statName, T argument, Action<GameplayStat, T> change)
    {
        if (!gameplayStats.TryGetValue(statName, out var stat))
        {
            Log.Warning(statName + " is not a registered gameplay stat.");
            return;
        }
        change(stat, argument);
        // Raised after the change, so that a listener that reads the stat gets the new value.
        statChangedCallbacks.Raise(statName);
    }

    // ---- Life ----

    protected override void SetUp()
    {
        // CreateStats returns a finished collection, so all stats are built before the first is
        // added and its callback raised.
        foreach (var stat in CreateStats())
            AddGameplayStat(stat);
    }

    protected override void TearDown() => gameplayStats.Clear();

    public override Steps SwitchMode() => Reset();

    protected override void Update()
    {
        if (!initialized || !GameManager.IsReady())
            return;
        // Walks the live dictionary: a stat added from within a Tick would make the loop throw.
        foreach (var stat in gameplayStats.Values)
            stat.Tick();
    }

    protected override void LateUpdate()
    {
        if (!initialized || !GameManager.IsReady())
            return;
        foreach (var stat in gameplayStats.Values)
            stat.LateTick();
    }

    // ---- The stats of the game: who needs another one adds it here, so that it stands before the first effect looks for it ----

    static IEnumerable<GameplayStat> CreateStats() =>
    [
        .. CreateTapStats(),
        .. ResourceManager.instance.resourceItemConfigs.SelectMany(CreateGeneratorStats),
        .. CreateInvestmentStats(),
        .. CreateSpellStats(),
        new ElectionFundsStat(StatConstants.STAT_ELECTION_FUNDS),
        new ElectionGoalStat(StatConstants.STAT_ELECTION_GOAL),
    ];

    static IEnumerable<GameplayStat> CreateTapStats()
    {
        if (GameManager.GetConfig() is { } config)
        {
            // Staffers start at 0, and multipliers leave a zero at zero. Only a change of the base
            // or an additive gets that stat going.
            return
            [
                new ClickBonusStat(StatConstants.STAT_CLICK_BONUS, config.baseClickBonus),
                new GameplayStat(StatConstants.STAT_STAFFERS, 0),
                new StafferBonusStat(StatConstants.STAT_STAFFER_BONUS, 0),
            ];
        }
        Log.Warning("Game config is not set.");
        return [];
    }

    static IEnumerable<GameplayStat> CreateGeneratorStats(ResourceItemConfig resource)
    {
        // A resource without a generator gets neither stat, so reading one of them gives 0 and a
        // warning.
        if (resource.generator is not { } generator)
            yield break;
        yield return new ResourceGeneratorBonusStat(resource.type, StatUtil.GetResourceGeneratorBonusStatName(resource.type), generator.bonus);
        yield return new ResourceGeneratorIntervalStat(resource.type, StatUtil.GetResourceGeneratorIntervalStatName(resource.type), generator.interval);
    }

    static IEnumerable<GameplayStat> CreateInvestmentStats()
    {
        var manager = InvestmentManager.instance;
        if (manager.config is { } config)
            yield return new GameplayStat(StatConstants.STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT, config.baseInvestmentBonusFromPrestigePercent);
        else
            Log.Warning("Investments config not found.");
        if (manager.investmentConfigs.Count == 0)
            Log.Warning("Investment configs not found.");
        foreach (var investment in manager.investmentConfigs)
        {
            yield return new InvestmentCostStat(investment, StatUtil.GetInvestmentCostStatName(investment.name), investment.cost);
            yield return new InvestmentBonusStat(investment, StatUtil.GetInvestmentBonusStatName(investment.name), investment.bonus);
            yield return new InvestmentSpeedStat(investment, StatUtil.GetInvestmentSpeedStatName(investment.name), 0);
        }
    }

    static IEnumerable<GameplayStat> CreateSpellStats()
    {
        // Covers a missing dictionary as well as an empty one.
        if (SpellManager.instance.spellConfigsByName is not { Count: > 0 } spells)
        {
            Log.Warning("Spell configs not found.");
            yield break;
        }
        foreach (var (name, spell) in spells)
        {
            // Spells of other types get no duration or cooldown stat, and effects aimed at one
            // would only log a warning.
            if (spell.type != SpellType.Default)
                continue;
            yield return new SpellDurationStat(name, StatUtil.GetSpellDurationStatName(name), spell.duration);
            yield return new SpellCooldownStat(name, StatUtil.GetSpellCooldownStatName(name), spell.cooldown);
        }
    }
}
