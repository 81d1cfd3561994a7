namespace Quillfen;

/// <summary>Saved statistics and logs. What a feature keeps in the profile is read and written in that feature's folder.</summary>
public sealed partial class UserManager
{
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

    public SavedStatModel? GetSavedStat(string statName, bool createIfEmpty, GameMode gameMode) =>
        FindSavedStat(GetSavedStats(gameMode), statName, createIfEmpty);

    public SavedStatModel? GetSavedStat(string statName, UserModel? user, bool createIfEmpty) =>
        FindSavedStat(user?.savedStats, statName, createIfEmpty);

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

    public bool HasMadeAscension() => GetSavedStatAllMaxValue(StatConstants.STAT_ASCEND, GameMode.Default) > 0;

    /// <summary>Adds to a statistic; nothing else does.</summary>
    public void ModifySavedStat(string statName, BigInteger delta, GameMode gameMode)
    {
        if (delta <= 0)
        {
            Log.Warning("delta for " + statName + " is <= 0, " + delta);
            return;
        }
        if (GetSavedStat(statName, true, gameMode) is not { } stat)
            return;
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
        return logs.GetValueOrDefault(logType) ?? (logs[logType] = []);
    }

    public void AddGameLog(string logType, GameLogModel log, GameMode gameMode) => GetGameLogsByType(logType, gameMode)?.Add(log);

    public void RemoveGameLog(string logType, GameLogModel log, GameMode gameMode) => GetGameLogsByType(logType, gameMode)?.Remove(log);

    /// <summary>Keeps the newest entries.</summary>
    public void PruneGameLogs(string logType, int maxLogs, GameMode gameMode)
    {
        if (GetGameLogsByType(logType, gameMode) is { } logs && logs.Count > maxLogs)
            logs.RemoveRange(0, logs.Count - maxLogs);
    }

    public void AddPremiumGameLog(BigInteger delta) =>
        Note(StatConstants.LOG_PREMIUM, delta + " Premium", GameManager.GetConfig()?.maxPremiumGameLogs ?? 0);

    public void AddAdGameLog(AdType type) => Note(StatConstants.LOG_ADS, type.ToString(), GameManager.GetConfig()?.maxAdGameLogs ?? 0);

    static SavedStatModel? FindSavedStat(Dictionary<string, SavedStatModel>? stats, string statName, bool createIfEmpty)
    {
        var stat = stats?.GetValueOrDefault(statName);
        return stat == null && createIfEmpty && stats != null ? stats[statName] = new SavedStatModel() : stat;
    }

    static BigInteger ReadSavedStat(SavedStatModel? stat, string statType, string statName)
    {
        if (stat == null)
            return 0;
        if (s_savedStatReaders.TryGetValue(statType, out var read))
            return read(stat);
        Log.Error("Unspported stat type " + statType + ", unable to retrieve stat " + statName);
        return 0;
    }

    void Note(string logType, string message, int maxLogs)
    {
        AddGameLog(logType, new GameLogModel { ts = TimeManager.instance.serverTime, msg = message }, GameMode.Default);
        if (maxLogs > 0)
            PruneGameLogs(logType, maxLogs, GameMode.Default);
    }
}
