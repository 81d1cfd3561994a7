using System.Text;

namespace Quillfen;

/// <summary>
/// Loading and saving. A feature asks for a save with <see cref="SaveUser"/>, and it is written a little later, together with what else changed;
/// what must not wait is saved at once. The document lies in the data folder, readable, with older copies beside it.
/// </summary>
public sealed partial class SessionManager
{
    SafeFile? m_file;
    UserModel? m_read;
    float lastSaveTime;
    float lastAutoSaveTime;
    float lastSaveQueuedTime;

    public static class Events
    {
        public static readonly Callbacks OnResetUser = new();

        /// <summary>The profile is about to be written: the last moment for what has to be in it.</summary>
        public static readonly Callbacks OnSaveUser = new();
    }

    public int savedAt { get; private set; }

    /// <summary>The player has asked to begin anew.</summary>
    public bool resettingUser { get; private set; }

    /// <summary>A save is on its way to the disk.</summary>
    public bool savingUser { get; private set; }

    /// <summary>Key of the alert that tells the player what happened to the save, or null.</summary>
    string? loadNotice;
    Dictionary<string, string>? loadNoticeReplacements;

    static float now => (float)GameTime.RealNow;

    /// <summary>The file of the default mode's profile.</summary>
    SafeFile file
    {
        get
        {
            var path = DataFolder.File("user.json");
            return m_file?.FullPath == path ? m_file : m_file = new SafeFile(path, IsProfile);
        }
    }

    public Steps LoadUser()
    {
        if (!initialized && !initializing)
        {
            Log.Warning("SessionManager has not been initialized yet.");
            yield break;
        }
        var user = GetLocalStorageUser();
        if (user != null)
            loadContext = LoadContext.LocalStorage;
        else if ((user = GetDefaultUser()) != null)
            loadContext = LoadContext.NewUser;
        NoticeTrouble(user != null);
        if (initializing && UIManager.instance != null)
            UIManager.instance.SetLoadingText("LoadData_" + loadContext);
        UserManager.instance.SetUser(user);
        if (loadContext == LoadContext.NewUser)
            yield return StartStep(SaveUserImmediatelyInternal(null, forceSave: true, forceUpdate: false));
        yield return Wait.Frame;
    }

    /// <summary>A new player's profile, or null without its template.</summary>
    public UserModel? GetDefaultUser()
    {
        var user = ConfigManager.instance.GetConfig<UserModel>("users", "default_new_user")?.Clone();
        if (user != null)
            user.timers = new() { [TimerKey.CREATED_AT] = TimeManager.instance.serverTime };
        return user;
    }

    /// <summary>Asks for a save soon. Asking again moves it on, but not beyond the auto-save period.</summary>
    public void SaveUser() => lastSaveQueuedTime = now;

    public void SaveUserImmediately(Action? successCallback, bool forceSave, bool forceUpdate) =>
        StartStep(SaveUserImmediatelyInternal(successCallback, forceSave, forceUpdate));

    /// <summary>
    /// Writes the profile. Who gives a callback has the document on the disk when it is called; other saves leave the disk its time.
    /// forceSave also saves while the game stands still for a restart or a mode switch.
    /// </summary>
    public Steps SaveUserImmediatelyInternal(Action? successCallback, bool forceSave, bool forceUpdate)
    {
        if (!initialized && !(initializing && forceSave) || !forceSave && !GameManager.IsReady())
        {
            Log.Warning("SessionManager has not been initialized yet.");
            yield break;
        }
        if (UserManager.instance.GetDefaultGameModeUser() is not { } user)
        {
            Log.Warning("Cannot save user; user is null.");
            yield break;
        }
        Events.OnSaveUser.Raise();
        SetLastSaveTime();
        var document = Encoding.UTF8.GetBytes(JsonUtil.ConvertToJSONStringReadable(user));
        if (successCallback == null)
        {
            savingUser = true;
            file.WriteSoon(document, _ => savingUser = false);
        }
        else if (file.Write(document))
        {
            successCallback();
        }
        else
        {
            // Kept for the next attempt, as the disk may have room again by then.
            SaveUser();
        }
    }

    /// <summary>Erases the player's progress and starts the game anew.</summary>
    public void ResetUser()
    {
        if (resettingUser)
        {
            Log.Warning("User reset already in progress");
            return;
        }
        resettingUser = true;
        Events.OnResetUser.Raise();
        StartStep(ResetUserInternal());
    }

    public Steps ResetUserInternal()
    {
        var game = GameManager.instance;
        yield return game.StartStep(game.PreRestart());
        UserManager.instance.SetUser(GetDefaultUser());
        UserEventManager.instance.ResetAllEventUserModels();
        var saved = false;
        yield return StartStep(SaveUserImmediatelyInternal(() => saved = true, forceSave: true, forceUpdate: false));
        resettingUser = false;
        game.StartStep(saved ? game.HardRestart(false) : game.SoftRestart(true));
    }

    public float GetQueueSavePeriod() => config?.queueSavePeriod ?? 0;

    public float GetAutoSavePeriod() => (PlatformUtil.isWeb ? config?.autoSavePeriodWeb : config?.autoSavePeriod) ?? 0;

    public float GetTimeRemainingUntilAutoSave() => GetAutoSavePeriod() is > 0 and var period && lastSaveQueuedTime == 0
        ? period + Math.Max(lastAutoSaveTime, lastSaveTime) - now
        : 0;

    public float GetTimeRemainingUntilQueueSave() => GetQueueSavePeriod() is > 0 and var period && lastSaveQueuedTime > 0
        ? period + Math.Max(lastSaveQueuedTime, lastSaveTime) - now
        : 0;

    public float GetTimeSinceLastSave() => lastSaveTime > 0 ? now - lastSaveTime : 0;

    public void SetLastSaveTime()
    {
        lastSaveTime = now;
        savedAt = TimeManager.instance.serverTime;
        TimeManager.instance.SetGlobalSavedAtTime(savedAt);
    }

    protected override void Update()
    {
        if (!initialized || !GameManager.IsReady())
            return;
        if (lastSaveQueuedTime > 0)
        {
            // Constant requests would put the writing off for ever, so the auto-save period bounds them.
            var overdue = GetAutoSavePeriod() > 0 && now > lastSaveTime + GetAutoSavePeriod();
            if (GetQueueSavePeriod() <= 0 || (GetTimeRemainingUntilQueueSave() >= 0 && !overdue))
                return;
            lastSaveQueuedTime = 0;
        }
        else if (GetAutoSavePeriod() <= 0 || GetTimeRemainingUntilAutoSave() >= 0)
        {
            return;
        }
        else
        {
            lastAutoSaveTime = now;
        }
        StartStep(SaveUserImmediatelyInternal(null, forceSave: false, forceUpdate: false));
    }

    protected override void OnPause(bool paused)
    {
        Log.Info("SessionManager.OnPause " + paused);
        LogManager.instance.AddBreadcrumb("SessionManager:OnPause:" + paused);
        StartStep(paused ? Pause() : Resume());
    }

    protected override void OnQuit()
    {
        Log.Info("SessionManager.OnQuit");
        if (initialized && GameManager.IsReady())
            SaveUserImmediately(() => { }, forceSave: false, forceUpdate: false);
    }

    Steps Pause()
    {
        if (IdleManager.exists)
            IdleManager.instance.Pause();
        if (initialized && GameManager.IsReady())
            yield return StartStep(SaveUserImmediatelyInternal(() => { }, forceSave: false, forceUpdate: false));
    }

    Steps Resume()
    {
        yield return StartStep(SyncServerTime());
        if (IdleManager.exists && initialized)
            IdleManager.instance.Unpause();
        AudioManager.instance.MuteBGM(UserGameSettingsManager.instance.muteBGM);
        AudioManager.instance.MuteSFX(UserGameSettingsManager.instance.muteSFX);
    }

    UserModel? GetLocalStorageUser()
    {
        m_read = null;
        var found = file.Read();
        var user = m_read;
        m_read = null;
        return found == null ? null : user;
    }

    bool IsProfile(byte[] document)
    {
        m_read = UserModel.Deserialize(Encoding.UTF8.GetString(document));
        return m_read != null;
    }

    void NoticeTrouble(bool hasUser)
    {
        loadNotice = null;
        if (!hasUser || !file.WasDamaged && file.RestoredFrom == null)
            return;
        loadNotice = file.RestoredFrom == null ? "SaveLost" : "SaveRestored";
        loadNoticeReplacements = new() { ["time"] = file.RestoredFrom?.ToLocalTime().ToString("g", System.Globalization.CultureInfo.CurrentUICulture) ?? "" };
    }
}
