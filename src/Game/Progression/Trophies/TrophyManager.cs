namespace Quillfen;

/// <summary>
/// The trophies of the mode being played, with secret upgrades, achievements of events and the badges: all are reached once and for ever. It looks now and then how
/// far each is, and pays those that don't wait for the player.
/// </summary>
public sealed class TrophyManager : ManagerSingleton<TrophyManager>
{
    /// <summary>Raised after each look at the progress and after each claim.</summary>
    public readonly Callbacks trophiesUpdatedCallbacks = new();

    readonly Dictionary<string, int> currentTrophyCountsByType = [];
    readonly Dictionary<string, int> claimedTrophyCountsByType = [];
    readonly Dictionary<string, int> maxTrophyCountsByType = [];
    Interval m_updates = new(1);

    public TrophiesConfig? config { get; private set; }

    /// <summary>In the order of the config.</summary>
    public Dictionary<string, TrophyEntry> trophyEntriesByName { get; } = [];
    public Dictionary<string, List<TrophyEntry>> trophyEntriesByType { get; } = [];

    // ---- Trophies ----

    public TrophyEntry? GetTrophyEntry(string trophyName) => trophyEntriesByName.GetValueOrDefault(trophyName);

    /// <summary>Null where there is none of that type.</summary>
    public List<TrophyEntry>? GetTrophyEntriesByType(string trophyType) => trophyEntriesByType.GetValueOrDefault(trophyType);

    public Dictionary<string, TrophyModel>? GetTrophies() => UserManager.instance.GetUser(GameMode.None) is { } user ? user.trophies ??= [] : null;

    public TrophyModel? GetTrophy(string trophyName, bool createIfEmpty)
    {
        var trophies = GetTrophies();
        var trophy = trophies?.GetValueOrDefault(trophyName);
        return trophy == null && createIfEmpty && trophies != null ? trophies[trophyName] = new() : trophy;
    }

    /// <summary>The reward of one of this type waits to be claimed.</summary>
    public bool HasUnclaimedTrophies(string trophyType) => GetTrophyEntriesByType(trophyType)?.Exists(entry => entry.HasUnclaimedRewards()) == true;

    /// <summary>One of this type came by itself and hasn't been looked at.</summary>
    public bool HasNewTrophies(string trophyType) => GetTrophyEntriesByType(trophyType)?.Exists(entry => entry.isNew) == true;

    // ---- Counts: every tier is a trophy ----

    public int GetCurrentTrophyCount(string trophyType) => currentTrophyCountsByType.GetValueOrDefault(trophyType);

    public int GetClaimedTrophyCount(string trophyType) => claimedTrophyCountsByType.GetValueOrDefault(trophyType);

    public int GetMaxTrophyCount(string trophyType) => maxTrophyCountsByType.GetValueOrDefault(trophyType);

    public void SetCurrentTrophyCount(string trophyType, int count) => currentTrophyCountsByType[trophyType] = count;

    public void SetClaimedTrophyCount(string trophyType, int count) => claimedTrophyCountsByType[trophyType] = count;

    public void SetMaxTrophyCount(string trophyType, int count) => maxTrophyCountsByType[trophyType] = count;

    // ---- Progress and rewards ----

    public void UpdateTrophies()
    {
        var isSecretClaimed = false;
        foreach (var (type, entries) in trophyEntriesByType)
        {
            foreach (var entry in entries)
            {
                while (entry.UpdateProgress())
                    entry.ShowToaster();
                isSecretClaimed |= TryClaimByItself(entry) && entry.secret;
            }
            Count(type, entries);
        }
        if (isSecretClaimed)
            TutorialManager.instance.TryTriggerTutorial(TutorialName.SECRET_UPGRADES);
        trophiesUpdatedCallbacks.Raise();
    }

    /// <summary>Pays all rewards of a trophy that wait, and answers whether there were any.</summary>
    public bool ClaimTrophy(TrophyEntry? entry)
    {
        if (entry?.Claim() != true)
            return false;
        Count(entry.type, trophyEntriesByType[entry.type]);
        trophiesUpdatedCallbacks.Raise();
        return true;
    }

    public void ClaimAllTrophies()
    {
        foreach (var entry in trophyEntriesByName.Values)
            ClaimTrophy(entry);
    }

    // ---- Life ----

    public override Steps PreInitialize()
    {
        foreach (var counts in new[] { currentTrophyCountsByType, claimedTrophyCountsByType, maxTrophyCountsByType })
            counts.Clear();
        trophyEntriesByName.Clear();
        trophyEntriesByType.Clear();
        config = LoadModeConfig("trophies", template => template.GetTrophiesConfig());
        if (config == null)
        {
            Log.Error("Unable to load trophies config.");
            yield break;
        }
        foreach (var trophy in config.trophyItems.Select(trophy => new TrophyEntry(trophy)))
        {
            trophyEntriesByName[trophy.name] = trophy;
            if (!trophyEntriesByType.TryGetValue(trophy.type, out var entries))
                trophyEntriesByType[trophy.type] = entries = [];
            entries.Add(trophy);
        }
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        foreach (var (type, entries) in trophyEntriesByType)
        {
            entries.ForEach(entry => entry.Initialize());
            Count(type, entries);
        }
        m_updates = new(GameManager.GetConfig()?.trophyManagerUpdateInterval is > 0 and var interval ? interval : 1);
    }

    protected override void Update()
    {
        if (initialized && GameManager.IsReady() && m_updates.IsOver())
            UpdateTrophies();
    }

    /// <summary>While a purchase is under way it waits for the next look.</summary>
    bool TryClaimByItself(TrophyEntry entry)
    {
        if (!(entry.autoClaim || entry.type == TrophyType.USER_EVENT_ACHIEVEMENT) || GameManager.instance.transaction != null)
            return false;
        var isClaimed = false;
        SessionManager.instance.GiveUntouched(() => isClaimed = ClaimTrophy(entry));
        if (isClaimed)
            entry.SetIsNew();
        return isClaimed;
    }

    void Count(string type, List<TrophyEntry> entries)
    {
        SetCurrentTrophyCount(type, entries.Sum(entry => entry.GetCurrentTier()));
        SetClaimedTrophyCount(type, entries.Sum(entry => entry.GetClaimedTier()));
        SetMaxTrophyCount(type, entries.Sum(entry => entry.GetMaxTier()));
    }
}
