namespace Quillfen;

/// <summary>
/// The root of the game: it stands in the first scene, starts everything in the order of <see cref="LifecycleLists"/>, and knows which game is
/// played and whether it runs. Restarts and mode switches are in GameManager.Restart.cs.
/// </summary>
public sealed partial class GameManager : ManagerSingleton<GameManager>
{
    /// <summary>Names of the templates of the two UI roots.</summary>
    public string webUIPrefab = "WebUI";
    public string mobileUIPrefab = "MobileUI";

    /// <summary>Share of the running list that is done.</summary>
    float m_progress;

    public GameConfig? config { get; set; }
    public bool initializing { get; set; }

    /// <summary>The player may play.</summary>
    public new bool initialized { get; set; }

    /// <summary>A restart or a mode switch is running: the game stands still.</summary>
    public bool restarting { get; set; }

    /// <summary>The purchase, reset or mode switch that is under way.</summary>
    public Transaction? transaction { get; set; }

    /// <summary>The start menu waits for the player.</summary>
    public bool waitingForStart { get; set; }
    public GameMode gameMode { get; set; } = GameMode.Default;

    /// <summary>The game runs, and isn't starting, restarting or changing its mode. Whatever plays by itself asks this first.</summary>
    public static bool IsReady()
    {
        if (exists)
            return instance.initialized && !instance.restarting;
        Log.Warning("GameManager instance not found.");
        return false;
    }

    public static GameConfig? GetConfig()
    {
        if (exists)
            return instance.config;
        Log.Warning("GameManager instance not found.");
        return null;
    }

    protected override void OnCreate()
    {
        BecomeInstance();
        Theme.Livery = ""; // The game starts in the campaign's colours, also after a restart in the middle of an event.
        ConfigureBindings.instance.Initialize();
        EnvironmentManager.instance.Initialize();
        if (!EnvironmentManager.instance.initialized)
        {
            FatalScreen.Show("The game's environment file is missing or damaged.");
            return;
        }
        CrashlyticsManager.instance.Initialize();
        LogManager.instance.Initialize();
        LogManager.instance.AddBreadcrumb("GameManager:Awake");
        QualitySettingsHelper.DetectQualitySettings();
        Object.AddComponent<KeyboardShortcuts>();
    }

    protected override void OnStart()
    {
        if (EnvironmentManager.instance.initialized)
            StartStep(Initialize());
    }

    public override Steps Initialize()
    {
        if (initializing || initialized)
        {
            Log.Warning("GameManager is already initializing or initialized.");
            yield break;
        }
        gameMode = GameMode.Default;
        initializing = true;
        // Start-up is spread over more than a hundred frames; none of them waits for the screen.
        World.Current.IsHurrying = true;
        yield return StartStep(ExecuteManagerActions(LifecycleLists.beforeConfig));
        config = ConfigManager.instance.GetConfig<GameConfig>("config", "game");
        if (config == null)
        {
            Fail("The game's main settings are missing or damaged.");
            yield break;
        }
        yield return StartStep(PreInitializeUI());
        AudioManager.Prepare(); // Only now, as reading its many files would have delayed the first picture.
        yield return StartStep(ExecuteManagerActions(LifecycleLists.startUp));
        World.Current.IsHurrying = false;
        Log.Info("Ready to play.");
        Task.Run(() => CoefficientConfig.costCoefficients); // Takes a while. Otherwise the player would wait for it when buying the 100th unit of a lobby.
        if (Desktop.HasWindow)
            StartStep(Settle());
        PerformanceManager.instance.InitializeTracking();
        AnalyticsHelper.TrackAppInitialized();
        IAPManager.instance.ProcessPendingProvisions();
        if (!TutorialManager.instance.IsFTUEFinished())
            UIManager.instance.ShowStartMenu();
        if (waitingForStart)
        {
            UIManager.instance.SetLoadingText("WaitingForStart");
            EventBus.instance.DispatchEvent("waitingForStart");
        }
        while (waitingForStart)
            yield return Wait.Frame;
        initializing = false;
        initialized = true;
        EventBus.instance.DispatchEvent(StandardEventKeys.GAME_INITIALIZED);
        AudioManager.instance.TurnOnExistingAudioSources();
        if (ConfigManager.instance.hasFailed || LocalizationManager.instance.hasFailed)
            DialogHelper.DisplayAlert("ContentDamaged", null, null);
    }

    /// <summary>Makes ready what nobody should wait for later. Then all that starting has left behind goes back to the system, in a frame's time.</summary>
    Steps Settle()
    {
        AudioManager.instance.PrepareSounds();
        Sprites.Prepare(file => !UserEventManager.IsArtOfEvent(file));
        yield return StartStep(Template.PrepareNamed());
        FreedMemory.GiveBack();
    }

    public Steps PreInitializeUI()
    {
        if (UIManager.instance == null)
            Template.Build(PlatformUtil.isWeb ? webUIPrefab : mobileUIPrefab);
        var ui = UIManager.instance;
        if (ui == null)
        {
            Log.Error("UIManager instance not found.");
            Fail("The game's screens are missing or damaged.");
            yield break;
        }
        yield return ui.StartStep(ui.PreInitialize(true));
    }

    /// <summary>Runs the entries one after the other, each to its end.</summary>
    public Steps ExecuteManagerActions(ManagerAction[] actions)
    {
        LoadingPanel.OnUpdateProgressBar.Add(ShowProgress);
        try
        {
            for (var i = 0; i < actions.Length; i++)
            {
                m_progress = (float)i / actions.Length;
                yield return StartStep(ExecuteManagerAction(actions[i]));
            }
        }
        finally
        {
            LoadingPanel.OnUpdateProgressBar.Remove(ShowProgress);
        }
    }

    public Steps ExecuteManagerAction(ManagerAction? action)
    {
        if (action == null)
            yield break;
        if (UIManager.instance != null)
            UIManager.instance.SetLoadingText(action.text);
        Log.Info(action.text);
        yield return StartStep(InvokeManagerSingletonInstanceMethod(action.managerName, action.methodName));
        if (action.trackStat)
        {
            AnalyticsHelper.TrackEvent("loading_ends", new()
            {
                ["load_time_ms"] = TimeHelper.GetTimeSinceGameStart(),
                ["loading_type"] = $"{action.managerName}_{action.methodName}".ToLowerInvariant(),
            });
        }
    }

    /// <summary>Runs one step of one manager as a step of that manager, so that stopping its steps stops it.</summary>
    public Steps InvokeManagerSingletonInstanceMethod(string managerName, ManagerMethodName step)
    {
        var type = ManagerAction.FindType(managerName);
        if (type == null)
        {
            Log.Warning($"{managerName} does not have a {step} method.");
            yield break;
        }
        if (ManagerAction.FindInstance(type)?.GetValue(null) is not Manager manager || manager == null)
        {
            Log.Warning($"{managerName} does not have an instance property.");
            yield break;
        }
        yield return manager.StartStep(manager.RunStep(step));
    }

    /// <summary>The game can't go on without files that are missing or damaged.</summary>
    public void Fail(string reason)
    {
        DownloadManager.instance.RefuseContent();
        GiveUp(reason, FatalScreen.INSTALL_AGAIN);
    }

    /// <summary>The game's steps end, and the player is told why, and what may help.</summary>
    public void GiveUp(string reason, string advice)
    {
        World.Current.IsHurrying = false;
        FatalScreen.Show(reason, advice);
        StopSteps();
    }

    void ShowProgress(LoadingPanel panel) => panel.SetProgress(m_progress);
}
