/*
 * Reads and changes the collections that hang on a user's profile. Most readers fetch the profile
 * with GetUser or GetDefaultGameModeUser, create a missing collection in place with ??= and hand
 * out the live object, so a caller's edits land in the profile and even a read can add an empty
 * collection to it. Without a profile they answer null, false, zero or an empty value rather than
 * throw. Statistics pass through FindSavedStat and ReadSavedStat, the premium and ad logs through
 * Note, and simple writes by key through Store.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>The records of the features: saved statistics, logs, pending pulls, rewards, rotations, packs, gear, contracts, announcements and event sales.</summary>
public sealed partial class UserManager
{
    /// <summary>
    /// Maps each readable statistic type to its field. ReadSavedStat looks types up only here, so a
    /// type without an entry reads as 0 and logs an error.
    /// </summary>
    static readonly Dictionary<string, Func<SavedStatModel, BigInteger>> s_savedStatReaders = new()
    {
        [StatConstants.TYPE_SAVED_GAME] = stat => stat.game,
        [StatConstants.TYPE_SAVED_LIFE] = stat => stat.life,
        [StatConstants.TYPE_SAVED_LIFE_MAX] = stat => stat.lifeMax,
        [StatConstants.TYPE_SAVED_ALL] = stat => stat.all,
        [StatConstants.TYPE_SAVED_ALL_MAX] = stat => stat.allMax,
        [StatConstants.TYPE_SAVED_DAILY] = stat => stat.daily,
        [StatConstants.TYPE_SAVED_WEEKLY] = stat => stat.weekly,
    };

    public Dictionary<string, SavedStatModel>? GetSavedStats(GameMode gameMode) =>
        GetUser(gameMode) is { } user ? user.savedStats ??= [] : null;

    /// <summary>
    /// Gives null for an unknown name unless createIfEmpty is set. With it, null can only mean that
    /// there is no profile, because GetSavedStats has already made the dictionary.
    /// </summary>
    public SavedStatModel? GetSavedStat(string statName, bool createIfEmpty, GameMode gameMode) =>
        FindSavedStat(GetSavedStats(gameMode), statName, createIfEmpty);

    /// <summary>
    /// Works on the given profile and does not create its dictionary: where savedStats is null the
    /// result is null, even with createIfEmpty set.
    /// </summary>
    public SavedStatModel? GetSavedStat(string statName, UserModel? user, bool createIfEmpty) =>
        FindSavedStat(user?.savedStats, statName, createIfEmpty);

    /// <summary>
    /// Passes false for createIfEmpty, so asking for an unknown statistic gives 0 and adds no
    /// record for it.
    /// </summary>
    public BigInteger GetSavedStatValue(string statType, string statName, GameMode gameMode) =>
        ReadSavedStat(GetSavedStat(statName, false, gameMode), statType, statName);

    public BigInteger GetSavedStatValue(string statType, string statName, UserModel? user) =>
        ReadSavedStat(GetSavedStat(statName, user, false), statType, statName);

    public BigInteger GetSavedStatGameValue(string statName, GameMode gameMode) => GetSavedStatValue(StatConstants.TYPE_SAVED_GAME, statName, gameMode);

    public BigInteger GetSavedStatLifeValue(string statName, GameMode gameMode) => GetSavedStatValue(StatConstants.TYPE_SAVED_LIFE, statName, gameMode);

    public BigInteger GetSavedStatLifeMaxValue(string statName, GameMode gameMode) =>
        GetSavedStatValue(StatConstants.TYPE_SAVED_LIFE_MAX, statName, gameMode);

    public BigInteger GetSavedStatAllValue(string statName, GameMode gameMode) => GetSavedStatValue(StatConstants.TYPE_SAVED_ALL, statName, gameMode);

    public BigInteger GetSavedStatAllMaxValue(string statName, GameMode gameMode) =>
        GetSavedStatValue(StatConstants.TYPE_SAVED_ALL_MAX, statName, gameMode);

    public BigInteger GetSavedStatAllMaxValue(string statName, UserModel? user) => GetSavedStatValue(StatConstants.TYPE_SAVED_ALL_MAX, statName, user);

    /// <summary>
    /// ModifySavedStat accepts only positive deltas and raises allMax to the run's count, so a
    /// first ascension takes it from 0 to at least 1. That method does not lower allMax, so later
    /// additions cannot turn this answer back to false.
    /// </summary>
    public bool HasMadeAscension() => GetSavedStatAllMaxValue(StatConstants.STAT_ASCEND, GameMode.Default) > 0;

    /// <summary>Adds to a statistic; nothing else does.</summary>
    public void ModifySavedStat(string statName, BigInteger delta, GameMode gameMode)
    {
        // Tested before the lookup, so a rejected delta leaves no empty record behind. The
        // counters below can therefore only grow here, which lets the maxima be kept with a plain
        // comparison.
        if (delta <= 0)
        {
            Log.Warning("delta for " + statName + " is <= 0, " + delta);
            return;
        }
        if (GetSavedStat(statName, true, gameMode) is not { } stat)
            return;
        // The run's count must rise before it is compared with the maxima. With game 40, life 100
        // and lifeMax 50, a delta of 15 gives game 55, life 115 and lifeMax 55; lifeMax follows
        // game, not life.
        stat.game += delta;
        stat.life += delta;
        stat.all += delta;
        stat.daily += delta;
        stat.weekly += delta;
        // Both maxima are those of a single run.
        if (stat.game > stat.lifeMax)
            stat.lifeMax = stat.game;
        if (stat.game > stat.allMax)
            stat.allMax = stat.game;
    }

    public Dictionary<string, List<GameLogModel>>? GetGameLogs(GameMode gameMode) => GetUser(gameMode) is { } user ? user.gameLogs ??= [] : null;

    public List<GameLogModel>? GetGameLogsByType(string logType, GameMode gameMode)
    {
        if (GetGameLogs(gameMode) is not { } logs)
            return null;
        // A missing list is stored under its type before it is returned, so that an entry added by
        // the caller is kept. A null list under an existing key is replaced in the same way.
        return logs.GetValueOrDefault(logType) ?? (logs[logType] = []);
    }

    public void AddGameLog(string logType, GameLogModel log, GameMode gameMode) => GetGameLogsByType(logType, gameMode)?.Add(log);

    public void RemoveGameLog(string logType, GameLogModel log, GameMode gameMode) => GetGameLogsByType(logType, gameMode)?.Remove(log);

    /// <summary>Keeps the newest entries. Logs are kept in the default mode only.</summary>
    public void PruneGameLogs(string logType, int maxLogs)
    {
        // AddGameLog appends, so the oldest entries stand at the front. With 12 entries and a
        // limit of 10, the first 2 go. A limit of 0 empties the list, and a negative one would
        // make RemoveRange throw.
        if (GetGameLogsByType(logType, GameMode.Default) is { } logs && logs.Count > maxLogs)
            logs.RemoveRange(0, logs.Count - maxLogs);
    }

    /// <summary>
    /// Without a configuration the limit is 0, which Note takes as no pruning, so the entry is
    /// still written.
    /// </summary>
    public void AddPremiumGameLog(BigInteger delta) =>
        Note(StatConstants.LOG_PREMIUM, delta + " Premium", GameManager.GetConfig()?.maxPremiumGameLogs ?? 0);

    public void AddAdGameLog(AdType type) => Note(StatConstants.LOG_ADS, type.ToString(), GameManager.GetConfig()?.maxAdGameLogs ?? 0);

    /// <summary>The names of the gear pieces that the player wants most; the last one counts.</summary>
    public bool TryGetPriorityItems([NotNullWhen(true)] out List<string>? items)
    {
        items = GetDefaultGameModeUser() is { } user ? user.PriorityBoxItems ??= [] : null;
        if (items == null)
            Log.Warning("Unable to ge priority items. Null user model");
        return items != null;
    }

    /// <summary>
    /// False means either no profile or an empty list; itemName is then an empty string, not null.
    /// </summary>
    public bool TryGetItemWithPriority(out string itemName)
    {
        itemName = "";
        if (!TryGetPriorityItems(out var items))
        {
            Log.Warning("Unable to get items with priority. Fail trying to get priority items");
            return false;
        }
        itemName = items.LastOrDefault() ?? "";
        return itemName != "";
    }

    public void SetItemAsPriority(string itemName)
    {
        if (string.IsNullOrEmpty(itemName))
            Log.Warning("Unable to set item as priority. Null or empty item name");
        else if (!TryGetPriorityItems(out var items))
            Log.Warning("Fail trying to get priority items.");
        else if (!items.Contains(itemName))
            items.Add(itemName);
    }

    /// <summary>
    /// True only if the name was in the list. Removing the last name makes the one before it count:
    /// from "helm", "boots", taking out "boots" leaves "helm" as the priority.
    /// </summary>
    public bool TryRemoveItemFromPriorityList(string itemName)
    {
        if (string.IsNullOrEmpty(itemName))
            Log.Warning("Unable to remove item from priority list. Null or empty requested item name");
        else if (!TryGetPriorityItems(out var items))
            Log.Warning("Unable to remove item from priority list. Fail trying to get priority items");
        else
            return items.Remove(itemName);
        return false;
    }

    public Dictionary<string, int>? GetPendingPulls(GameMode gameMode) => GetUser(gameMode) is { } user ? user.pendingPull ??= [] : null;

    /// <summary>As the profile holds them: null where there are none.</summary>
    public Dictionary<string, int>? GetAllPendingPulls(GameMode gameMode) => GetUser(gameMode)?.pendingPull;

    public int GetPendingPull(string key, GameMode gameMode) => GetPendingPulls(gameMode)?.GetValueOrDefault(key) ?? 0;

    public void SetPendingPull(string key, int value, GameMode gameMode) => Store(GetPendingPulls(gameMode), key, value);

    public Dictionary<string, bool>? GetMilestoneRewardsApplied(GameMode gameMode) =>
        GetUser(gameMode) is { } user ? user.milestoneRewardsApplied ??= [] : null;

    public bool GetMilestoneRewardApplied(int level, string rewardName, GameMode gameMode) =>
        GetMilestoneRewardsApplied(gameMode)?.GetValueOrDefault(MilestoneKey(level, rewardName)) ?? false;

    public void SetMilestoneRewardApplied(int level, string rewardName, bool value, GameMode gameMode) =>
        Store(GetMilestoneRewardsApplied(gameMode), MilestoneKey(level, rewardName), value);

    public Dictionary<string, bool>? GetRotatedPoliticianShopItems(GameMode gameMode) =>
        GetUser(gameMode) is { } user ? user.rotatedPoliticianShopItem ??= [] : null;

    /// <summary>
    /// Tells whether the key is present, whatever its value. An entry stored as false gives true
    /// here but false from GetRotatedPoliticianShopItemValue, which cannot tell it from a missing
    /// one.
    /// </summary>
    public bool IsPoliticianItemOnRotationList(string key, GameMode gameMode) => GetRotatedPoliticianShopItems(gameMode)?.ContainsKey(key) ?? false;

    public bool GetRotatedPoliticianShopItemValue(string politician, GameMode gameMode) =>
        GetRotatedPoliticianShopItems(gameMode)?.GetValueOrDefault(politician) ?? false;

    public void SetRotatedPoliticianShopItem(string politician, bool value, GameMode gameMode) =>
        Store(GetRotatedPoliticianShopItems(gameMode), politician, value);

    public Dictionary<string, ScalableRotationModel>? GetScalableRotationModels(GameMode gameMode) =>
        GetUser(gameMode) is { } user ? user.scalableRotationModels ??= [] : null;

    /// <summary>A new record, not yet part of the profile, where there is none.</summary>
    public ScalableRotationModel GetScalableRotationModel(string boxName, GameMode gameMode) =>
        GetScalableRotationModels(gameMode)?.GetValueOrDefault(boxName) ?? new ScalableRotationModel();

    /// <summary>
    /// A record that GetScalableRotationModel had to create reaches the profile only through this
    /// call; until then, changes to it are seen by its holder alone.
    /// </summary>
    public void SetScalableRotationModel(string boxName, ScalableRotationModel value, GameMode gameMode) =>
        Store(GetScalableRotationModels(gameMode), boxName, value);

    /// <summary>
    /// Unlike most readers here, this does not create the dictionary, so null means no profile or a
    /// profile without packs.
    /// </summary>
    public Dictionary<string, TimeWarpPackModel>? GetTimeWarpPacks(GameMode gameMode) => GetUser(gameMode)?.timeWarpPacks;

    public TimeWarpPackModel? GetTimeWarpPackModel(TimeWarpPack pack, GameMode mode)
    {
        // The fresh record returned here is not tied to any profile; it merely lets a reader see
        // default values instead of null.
        if (GetTimeWarpPacks(mode) is not { } packs)
            return new TimeWarpPackModel();
        // The name is the dictionary key and must not be null, or the lookup throws. A key that
        // holds null counts as found, so the result can be null and callers test for it.
        if (!packs.TryGetValue(pack.name!, out var model))
            packs[pack.name!] = model = new TimeWarpPackModel();
        return model;
    }

    /// <summary>
    /// Adds the amount that the pack defines, not one per call: a pack with amount 3 added twice
    /// raises the record by 6. Adding and removing both use GameMode.None, and must agree on the
    /// mode to reach the same record.
    /// </summary>
    public void AddTimeWarps(string name)
    {
        if (InvestmentSpeedBoostManager.instance.GetTimeWarpPack(name) is not { } pack)
            Log.Warning("Can not add TimeWarp. Pack not found");
        else if (GetTimeWarpPackModel(pack, GameMode.None) is not { } model)
            Log.Warning("TimeWarpPackModel null");
        else
            model.amount += pack.amount;
    }

    public void RemoveTimeWarp(string name, int consumeAmount)
    {
        if (InvestmentSpeedBoostManager.instance.GetTimeWarpPack(name) is { } pack)
            RemoveTimeWarp(pack, consumeAmount);
        else
            Log.Warning("Can not remove TimeWarp. Pack not found");
    }

    /// <summary>
    /// consumeAmount counts units, not packs: after one pack of 3 has been added to an empty
    /// record, consuming 1 leaves 2.
    /// </summary>
    public void RemoveTimeWarp(TimeWarpPack? pack, int consumeAmount)
    {
        if (pack == null)
            Log.Warning("Can not add TimeWarp. Pack not found");
        else if (GetTimeWarpPackModel(pack, GameMode.None) is not { } model)
            Log.Warning("TimeWarpPackModel null");
        else
            model.amount -= consumeAmount;
    }

    /// <summary>
    /// A new model gets all four collections at once, so they can be used without null checks. An
    /// existing model is returned as it stands, with nothing filled in.
    /// </summary>
    public GearModel? GetGearModel() => GetDefaultGameModeUser() is { } user
        ? user.gearModel ??= new GearModel { items = [], equiped = [], seenItems = [], trackedSetsAfterCompletion = [] }
        : null;

    /// <summary>
    /// Without a profile this gives an empty dictionary rather than null, so callers can look up or
    /// loop without a check; that dictionary belongs to no profile.
    /// </summary>
    public Dictionary<string, FinishContract> GetFinishedContracts() =>
        GetDefaultGameModeUser() is { } user ? user.FinishedContracs ??= [] : [];

    public bool TryGetActiveContracts([NotNullWhen(true)] out List<string>? contracts)
    {
        contracts = GetDefaultGameModeUser() is { } user ? user.ActiveContracts ??= [] : null;
        if (contracts == null)
            Log.Warning("Unable to get Active contracts. Null user model");
        return contracts != null;
    }

    /// <summary>
    /// False covers two cases, no profile and a contract already active; only the first logs a
    /// warning. The check for duplicates keeps each name in the list once, so one removal is enough
    /// to end a contract.
    /// </summary>
    public bool TryAddActiveContract(string contractName)
    {
        if (!TryGetActiveContracts(out var contracts))
        {
            Log.Warning("Unable to set active contracts. Null user model");
            return false;
        }
        if (contracts.Contains(contractName))
            return false;
        contracts.Add(contractName);
        return true;
    }

    public bool TryRemoveActiveContract(string contractName)
    {
        if (TryGetActiveContracts(out var contracts))
            return contracts.Remove(contractName);
        Log.Warning("Unable to set active contracts. Null user model");
        return false;
    }

    public bool TryGetImportantAnnouncements([NotNullWhen(true)] out Dictionary<string, AnnouncementModel>? announcements)
    {
        announcements = GetDefaultGameModeUser() is { } user ? user.ImportantAnnouncements ??= [] : null;
        return announcements != null;
    }

    /// <summary>Notes that the announcement was shown once more.</summary>
    public bool TrySetImportantAnnouncement(string name)
    {
        if (!TryGetImportantAnnouncements(out var announcements))
        {
            Log.Warning("Unable to set important announcement. Null user model");
            return false;
        }
        // The assignment in parentheses yields the new record after storing it, so the two updates
        // below change the stored entry on the first showing as on later ones.
        var announcement = announcements.GetValueOrDefault(name) ?? (announcements[name] = new AnnouncementModel());
        announcement.lastExecution = TimeManager.instance.serverTime;
        announcement.executionAmount++;
        return true;
    }

    static SavedStatModel? FindSavedStat(Dictionary<string, SavedStatModel>? stats, string statName, bool createIfEmpty)
    {
        var stat = stats?.GetValueOrDefault(statName);
        // A null entry counts as missing. Creation needs an existing dictionary, since a record
        // with nowhere to be stored would be lost; without one the result stays null.
        return stat == null && createIfEmpty && stats != null ? stats[statName] = new SavedStatModel() : stat;
    }

    static BigInteger ReadSavedStat(SavedStatModel? stat, string statType, string statName)
    {
        // A missing record is answered before the type is checked, so an unknown type logs its
        // error only when the statistic exists.
        if (stat == null)
            return 0;
        if (s_savedStatReaders.TryGetValue(statType, out var read))
            return read(stat);
        Log.Error("Unspported stat type " + statType + ", unable to retrieve stat " + statName);
        return 0;
    }

    /// <summary>
    /// Level 3 with reward "gold" gives "milestone_3_reward_gold_recived". Reader and writer share
    /// this key, and its exact spelling must stay, or flags already stored would no longer be found
    /// and would read as not applied.
    /// </summary>
    static string MilestoneKey(int level, string rewardName) => $"milestone_{level}_reward_{rewardName}_recived";

    /// <summary>
    /// Appends first and prunes afterwards, so the new entry counts toward the limit and survives
    /// as the newest. A limit of 0 or less skips pruning instead of clearing the log.
    /// </summary>
    void Note(string logType, string message, int maxLogs)
    {
        AddGameLog(logType, new GameLogModel { ts = TimeManager.instance.serverTime, msg = message }, GameMode.Default);
        if (maxLogs > 0)
            PruneGameLogs(logType, maxLogs);
    }
}
