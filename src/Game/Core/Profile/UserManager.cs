namespace Quillfen;

/// <summary>
/// The way to the saved data of a game mode: the profile itself, four stores for small things by name, and (in UserManager.Records.cs) the
/// records of the features. Nothing here saves; who changes something asks the session to.
/// </summary>
public sealed partial class UserManager : ManagerSingleton<UserManager>
{
    UserModel? m_user;
    UserReadOnlyModel? m_userReadOnly;

    public UserConfig? config { get; private set; }

    /// <summary>A profile is loaded.</summary>
    public bool hasUser => m_user != null;

    public override Steps PreInitialize()
    {
        config = ConfigManager.instance.GetConfig<UserConfig>("config", "user", suppressError: true);
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        var clock = TimeManager.instance;
        if (clock.GetGlobalCreatedAtTime() < 1 && clock.serverTime > 0)
            clock.SetGlobalCreatedAtTime(clock.serverTime);
    }

    /// <summary>
    /// The profile of a mode. None means the mode being played; UserEvent the event that is played, and only when none is, the one that the player may enter.
    /// </summary>
    public UserModel? GetUser(GameMode gameMode)
    {
        var events = UserEventManager.instance;
        switch (gameMode == GameMode.None ? GameManager.instance.gameMode : gameMode)
        {
            case GameMode.Default:
                return GetDefaultGameModeUser();
            case GameMode.UserEvent:
                return events.GetEventUserModel(gameMode == GameMode.None ? events.GetActivatedScheduleName() : events.GetCurrentScheduleName());
            default:
                Log.Warning("Unsupported game mode " + gameMode);
                return null;
        }
    }

    public UserModel? GetDefaultGameModeUser()
    {
        if (m_user == null)
            Log.Warning("User is not set.");
        return m_user;
    }

    public void SetUser(UserModel? value) => m_user = value;

    public UserReadOnlyModel? GetUserReadOnly() => m_userReadOnly;

    public void SetUserReadOnly(UserReadOnlyModel? value)
    {
        m_userReadOnly = value;
        if (IsCheater())
            MarravistaManager.instance.AddFilterType("QF-Cheater");
    }

    /// <summary>The backend has marked this player; the leaderboards leave such players out.</summary>
    public bool IsCheater() => m_userReadOnly?.isCheater == true;

    public bool AreAdvancedFeaturesUnlocked() => IsUnlocked(GetAdvancedFeaturesUnlockLevel());

    public bool IsStarterPackBannerUnlocked() => IsUnlocked(GetStarterPackBannerUnlockLevel());

    public bool IsUserEventInfoButtonUnlocked() => IsUnlocked(GetUserEventInfoButtonUnlockLevel());

    public int GetAdvancedFeaturesUnlockLevel() => config?.advancedFeaturesUnlockLevel ?? 0;

    public int GetStarterPackBannerUnlockLevel() => config?.starterPackBannerUnlockLevel ?? 0;

    public int GetUserEventInfoButtonUnlockLevel() => config?.userEventInfoButtonUnlockLevel ?? 0;

    public Dictionary<string, bool>? GetFlags(GameMode gameMode) => GetUser(gameMode) is { } user ? user.flags ??= [] : null;

    public bool GetFlag(string key, GameMode gameMode) => GetFlags(gameMode)?.GetValueOrDefault(key) ?? false;

    public void SetFlag(string key, bool value, GameMode gameMode) => Store(GetFlags(gameMode), key, value);

    public Dictionary<string, int>? GetCounters(GameMode gameMode) => GetUser(gameMode) is { } user ? user.counters ??= [] : null;

    public bool HasCounter(string key, GameMode gameMode) => GetCounters(gameMode)?.ContainsKey(key) ?? false;

    public int GetCounter(string key, GameMode gameMode) => GetCounters(gameMode)?.GetValueOrDefault(key) ?? 0;

    public void SetCounter(string key, int value, GameMode gameMode) => Store(GetCounters(gameMode), key, value);

    public Dictionary<string, int>? GetTimers(GameMode gameMode) => GetUser(gameMode) is { } user ? user.timers ??= [] : null;

    /// <summary>A timer that is missing or 0 takes the default from now on, unless that is 0 too.</summary>
    public int GetTimer(string key, int defaultValue, GameMode gameMode)
    {
        if (GetTimers(gameMode) is not { } timers)
            return 0;
        var value = timers.GetValueOrDefault(key);
        return value != 0 || defaultValue == 0 ? value : timers[key] = defaultValue;
    }

    public void SetTimer(string key, int value, GameMode gameMode) => Store(GetTimers(gameMode), key, value);

    public Dictionary<string, string>? GetTags(GameMode gameMode) => GetUser(gameMode) is { } user ? user.tags ??= [] : null;

    /// <summary>A missing tag takes the default from now on, unless that is null.</summary>
    public string? GetTag(string key, string? defaultValue, GameMode gameMode)
    {
        if (GetTags(gameMode) is not { } tags)
            return null;
        var value = tags.GetValueOrDefault(key);
        return value != null || defaultValue == null ? value : tags[key] = defaultValue;
    }

    public void SetTag(string key, string value, GameMode gameMode) => Store(GetTags(gameMode), key, value);

    static void Store<T>(Dictionary<string, T>? map, string key, T value)
    {
        if (map != null)
            map[key] = value;
    }

    bool IsUnlocked(int level) => config == null || level <= 0 || CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.Default) >= level;
}
