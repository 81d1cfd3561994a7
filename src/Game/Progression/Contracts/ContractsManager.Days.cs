namespace Quillfen;

/// <summary>
/// Which missions are open, and what ends with a day and with a week. Days begin at 00:00 UTC, weeks on Wednesdays. A mission of the day that was done but not
/// claimed stays until it is; one of the week lapses.
/// </summary>
public sealed partial class ContractsManager
{
    const string DAILY_TIMER = "reset_daily_contracts";
    const string WEEKLY_TIMER = "reset_weekly_contracts";
    const string LAST_EXPIRED_EVENT = "LastExpiredEvent";

    /// <summary>Raised when a new day or week has begun.</summary>
    public readonly Callbacks OnContractReset = new();

    /// <summary>There are new missions that the player hasn't seen.</summary>
    public bool ShowNotification { get; set; }

    /// <summary>Profiles whose deeds missions count.</summary>
    static IEnumerable<UserModel> players =>
        new[] { UserManager.instance.GetDefaultGameModeUser(), UserManager.instance.GetUser(GameMode.UserEvent) }.OfType<UserModel>();

    // ---- The clock ----

    /// <summary>Server time at which the missions of a type begin anew; 0 for those that never do.</summary>
    public int GetResetTime(string type) => type switch
    {
        ContractType.DAILY => UserManager.instance.GetTimer(DAILY_TIMER, 0, GameMode.Default),
        ContractType.WEEKLY => UserManager.instance.GetTimer(WEEKLY_TIMER, 0, GameMode.Default),
        _ => 0,
    };

    public bool IsTimeToResetDaily() => TimeManager.instance.serverTime >= GetResetTime(ContractType.DAILY);

    public bool IsTimeToResetWeekly() => TimeManager.instance.serverTime >= GetResetTime(ContractType.WEEKLY);

    public void SetResetTimeDaily() => SetTimer(DAILY_TIMER, TimeHelper.GetServerDateTime().Date.AddDays(1));

    /// <summary>On a Wednesday the next one.</summary>
    public void SetResetTimeWeekly()
    {
        var day = TimeHelper.GetServerDateTime().Date.AddDays(1);
        while (day.DayOfWeek != DayOfWeek.Wednesday)
            day = day.AddDays(1);
        SetTimer(WEEKLY_TIMER, day);
    }

    /// <summary>When today began.</summary>
    public int GetUnixCurrentDate() => TimeUtil.ToUnixTimestamp(TimeHelper.GetServerDateTime().Date);

    // ---- A new day, a new week ----

    public bool TryResetDaily()
    {
        if (!IsTimeToResetDaily())
            return false;
        SetResetTimeDaily();
        ResetStats(stat => stat.ResetDailyStats());
        foreach (var entry in contractEntriesByName.Values.Where(entry => entry.type == ContractType.DAILY && !IsFinishedContract(entry.name)))
            entry.StartOver();
        return ShowNotification = true;
    }

    public bool TryResetWeekly()
    {
        if (!IsTimeToResetWeekly())
            return false;
        SetResetTimeWeekly();
        ResetStats(stat => stat.ResetWeeklyStats());
        foreach (var entry in contractEntriesByName.Values.Where(entry => entry.type == ContractType.WEEKLY))
            entry.StartOver();
        // An event that has ended by now counted for the last week.
        if (UserEventManager.instance.GetLastExpiredScheduleConfig() is { } expired)
            UserManager.instance.SetTag(LAST_EXPIRED_EVENT, expired.name, GameMode.Default);
        return ShowNotification = true;
    }

    // ---- Missions of the day that were done ----

    public bool IsFinishedContract(string contractName)
    {
        if (!string.IsNullOrEmpty(contractName))
            return UserManager.instance.GetFinishedContracts().ContainsKey(contractName);
        Log.Warning("Unable to check if the contract its finished. Null or empty contract name");
        return false;
    }

    /// <summary>Notes the day on which a mission of the day was done. Answers whether it hadn't been.</summary>
    public bool TryAddFinishedContract(ContractEntry entry) => entry.type == ContractType.DAILY
        && UserManager.instance.GetFinishedContracts().TryAdd(entry.name, new() { name = entry.name, type = entry.type, StartingDate = GetUnixCurrentDate() });

    public void SetFinishedContractAsClaimed(ContractEntry entry)
    {
        if (UserManager.instance.GetFinishedContracts().GetValueOrDefault(entry.name) is { } finished)
            finished.IsClaimed = true;
        UpdateFinishedContracts();
        UpdateActiveContractsList();
    }

    /// <summary>What was done and paid on an earlier day can be done again. Whatever still waits to be claimed stays.</summary>
    public void UpdateFinishedContracts()
    {
        var (finished, today) = (UserManager.instance.GetFinishedContracts(), GetUnixCurrentDate());
        foreach (var contractName in finished.Where(record => record.Value.IsClaimed && record.Value.StartingDate < today).Select(record => record.Key).ToList())
        {
            var entry = GetEntry(contractName);
            if (entry?.HasUnclaimedRewards() == true)
                continue;
            finished.Remove(contractName);
            entry?.StartOver();
            foreach (var player in players)
                player.savedStats?.GetValueOrDefault(contractName)?.ResetDailyStats();
        }
    }

    // ---- Open missions ----

    public void UpdateActiveContractsList()
    {
        foreach (var entry in contractEntriesByName.Values)
        {
            if (!PrerequisiteHelper.CheckPrerequisites(GetContractItemConfig(entry.name)?.prereqs))
            {
                UserManager.instance.TryRemoveActiveContract(entry.name);
                continue;
            }
            UserManager.instance.TryAddActiveContract(entry.name);
            entry.TryTrackStartQuest(false);
        }
    }

    /// <summary>Answers whether a new day or week has begun.</summary>
    bool BeginPeriodIfDue()
    {
        if (!initialized || !(IsTimeToResetDaily() || IsTimeToResetWeekly()))
            return false;
        if (ContractsDialog.instance != null)
            ContractsDialog.instance.pressedMission?.Claim(); // It would be another one, or lapsed, when the finger is lifted.
        TryResetDaily();
        TryResetWeekly();
        UpdateFinishedContracts();
        UpdateActiveContractsList();
        UpdateContracts();
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        OnContractReset.Raise();
        return true;
    }

    static void ResetStats(Action<SavedStatModel> reset)
    {
        foreach (var stat in players.SelectMany(player => player.savedStats ?? []))
            reset(stat.Value);
    }

    static void SetTimer(string timer, DateTime end) => UserManager.instance.SetTimer(timer, TimeUtil.ToUnixTimestamp(end), GameMode.Default);
}
