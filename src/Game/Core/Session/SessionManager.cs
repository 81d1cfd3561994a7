namespace Quillfen;

/// <summary>Where the running profile came from.</summary>
public enum LoadContext
{
    None = 0,
    LocalStorage = 1,
    NewUser = 2,
    PlayFab = 3,
    PlayFabFromLocalStorage = 4,
}

/// <summary>
/// The player's session: it logs in (SessionManager.Login.cs), starts the clock, loads the profile and keeps it safe (SessionManager.Save.cs), and restarts the
/// game when it can't go on.
/// </summary>
public sealed partial class SessionManager : ManagerSingleton<SessionManager>
{
    static string? staticSessionId;

    public bool initializing { get; private set; }
    public SessionConfig? config { get; private set; }
    public LoadContext loadContext { get; private set; }

    /// <summary>One id for the whole run of the program.</summary>
    public static string sessionId => staticSessionId ??= Guid.NewGuid().ToString();

    static MarravistaManager publisher => MarravistaManager.instance;

    public override Steps PreInitialize()
    {
        config = ConfigManager.instance.GetConfig<SessionConfig>("config", "session");
        yield return publisher.StartStep(publisher.PreInitialize());
        yield return backend.StartStep(backend.PreInitialize());
    }

    public override Steps Initialize()
    {
        if (initializing || initialized)
        {
            yield return Wait.Frame;
            yield break;
        }
        initializing = true;
        yield return StartStep(LogIn());
        yield return StartStep(LoadUser());
        // Without these two the player would play for nothing.
        if (config == null || UserManager.instance.GetDefaultGameModeUser() == null)
        {
            GameManager.instance.Fail("What it needs to keep your progress is missing or damaged.");
            yield break;
        }
        initializing = false;
        initialized = true;
        publisher.SetUserProp("local_notifs_enabled", PlatformBindings.AreLocalNotificationsEnabled());
        TellLoadTrouble();
        if (m_guestToMigrate is { } guest)
            yield return StartStep(SaveUserImmediatelyInternal(() => OnGuestMigrated(guest), forceSave: true, forceUpdate: false));
    }

    public override Steps Reset()
    {
        lastSaveTime = lastAutoSaveTime = lastSaveQueuedTime = m_lastUploadTime = m_quietUntil = 0;
        loadContext = LoadContext.None;
        savedAt = 0;
        initializing = initialized = false;
        m_guestToMigrate = null;
        publisher.GameAuthChangedListeners.Remove(OnMarravistaGameAuthChanged);
        publisher.Reset();
        backend.Reset();
        yield return Wait.Frame;
        yield return StartStep(Initialize());
    }

    /// <summary>The session is the same in all modes.</summary>
    public override void LeaveMode()
    {
    }

    public override Steps SwitchMode()
    {
        yield return StartStep(SyncServerTime());
    }

    /// <summary>Logs in and loads again.</summary>
    public void RestartSession()
    {
        var game = GameManager.instance;
        if (initialized)
            Events.OnSaveUser.Raise(); // Somebody else may play after the login.
        initializing = initialized = resettingUser = false;
        StopSteps();
        publisher.StopSteps();
        backend.StopSteps();
        // The profile stays in its place, so that nothing is lost which is given until the new session has begun.
        UserManager.instance.SetUserReadOnly(null);
        UserEventManager.instance.ReloadEventUserModelsOnNextInit();
        game.StartStep(game.SoftRestart(true));
    }

    /// <summary>Stops the game behind an alert; closing it restarts the session.</summary>
    public Steps DisplayRestartAlert(string alertKey, Dictionary<string, string>? replacements) => StopBehindAlert(alertKey, replacements, RestartSession);

    Steps StopBehindAlert(string alertKey, Dictionary<string, string>? replacements, Action onClose)
    {
        var game = GameManager.instance;
        initializing = initialized = false;
        game.CancelRestartInProgress();
        yield return game.StartStep(game.PreRestart());
        var alert = DialogHelper.DisplayAlert(alertKey, replacements, onClose);
        if (alert != null)
            DialogManager.instance.ShowFirst(alert); // It mustn't wait behind the dialog that was open.
        StopSteps();
    }

    protected override void OnCreate() => CrashlyticsManager.instance.SetKeyValue("sessionId", sessionId);

    /// <summary>The next session reads the file anew, so what is on its way there has to arrive first.</summary>
    protected override void OnDestroy() => m_file?.Flush();
}
