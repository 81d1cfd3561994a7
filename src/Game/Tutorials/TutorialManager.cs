namespace Quillfen;

/// <summary>
/// Starts tutorials by name and knows which are finished. One that runs is a component on the manager's own object; what it is called, who plays it and
/// when it may begin stands in the config. A finished one never comes back: the profile of its game mode has a flag with its name.
/// </summary>
public sealed class TutorialManager : ManagerSingleton<TutorialManager>
{
    /// <summary>The flag of a finished tutorial is its name alone.</summary>
    public const string FLAG_PREFIX = "";
    public const string SKIP_ALL = "ftue_skip_all";

    /// <summary>These wait for their moment from the start of the game on. The others are started by the feature that they explain.</summary>
    static readonly string[] s_startUp =
    [
        TutorialName.FTUE, TutorialName.BUY_AMOUNT, TutorialName.ADS, TutorialName.UPGRADES, TutorialName.SHOP, TutorialName.POLITICIAN_UPDATE,
        TutorialName.POLITICIAN_SELECTION_PANEL, TutorialName.POLITICIAN_SELECTION_PANEL_CLOSE, TutorialName.EVENT_TIME_WARP_PACKS,
        TutorialName.FREE_DAILY_ITEM, TutorialName.GEAR, TutorialName.GEARSHOP, TutorialName.EVENT_LEADERBOARDS,
        TutorialName.SPELLS, TutorialName.EVENT, TutorialName.USER_EVENT_RETURN, TutorialName.POLITICIAN_SYSTEM_ACTIVE, TutorialName.POLITICIAN_SYSTEM_ACTIVE_BY_CLAIM,
    ];

    /// <summary>The classes that the config can name.</summary>
    static readonly Dictionary<string, Func<SceneObject, BaseTutorial>> s_types = new()
    {
        [nameof(BaseTutorial)] = Add<BaseTutorial>,
        [nameof(NarratorTutorial)] = Add<NarratorTutorial>,
        [nameof(PointerGuidedNarratorTutorial)] = Add<PointerGuidedNarratorTutorial>,
        [nameof(FTUETutorial)] = Add<FTUETutorial>,
        [nameof(BuyAmountTutorial)] = Add<BuyAmountTutorial>,
        [nameof(AdsTutorial)] = Add<AdsTutorial>,
        [nameof(ShopTutorial)] = Add<ShopTutorial>,
        [nameof(FreeDailyTutorial)] = Add<FreeDailyTutorial>,
        [nameof(SpellsTutorial)] = Add<SpellsTutorial>,
        [nameof(InvestmentSpeedBoostTutorial)] = Add<InvestmentSpeedBoostTutorial>,
        [nameof(PoliticianUpgradeTutorial)] = Add<PoliticianUpgradeTutorial>,
        [nameof(PoliticianSelectionPanelTutorial)] = Add<PoliticianSelectionPanelTutorial>,
        [nameof(PoliticianSelectionPanelCloseTutorial)] = Add<PoliticianSelectionPanelCloseTutorial>,
        [nameof(PoliticianSystemActiveTutorial)] = Add<PoliticianSystemActiveTutorial>,
        [nameof(PoliticianSystemActiveByClaimTutorial)] = Add<PoliticianSystemActiveByClaimTutorial>,
        [nameof(MarravistaTutorial)] = Add<MarravistaTutorial>,
        [nameof(GearTutorial)] = Add<GearTutorial>,
        [nameof(GearShopTutorial)] = Add<GearShopTutorial>,
        [nameof(EventTimeWarpPackTutorial)] = Add<EventTimeWarpPackTutorial>,
        [nameof(FTUEUserEvent)] = Add<FTUEUserEvent>,
        [nameof(UserEventTutorial)] = Add<UserEventTutorial>,
        [nameof(EventLeaderboardTutorial)] = Add<EventLeaderboardTutorial>,
    };

    public TutorialsConfig? config { get; private set; }

    public Dictionary<string, TutorialConfig> tutorialConfigsByName { get; } = [];

    /// <summary>Those that run, in the order in which they were started.</summary>
    public List<BaseTutorial> activeTutorials { get; } = [];

    /// <summary>When the player was last told or shown something after the first steps, in real time.</summary>
    public double lastLessonAt { get; private set; } = double.NegativeInfinity;

    // ---- Life ----

    /// <summary>Without the config no tutorial can start; what is finished is known all the same.</summary>
    public override Steps PreInitialize()
    {
        DestroyAllActiveTutorials();
        tutorialConfigsByName.Clear();
        config = ConfigManager.instance.GetConfig<TutorialsConfig>("config", "tutorials");
        foreach (var tutorial in config?.tutorials ?? [])
            tutorialConfigsByName[tutorial.name] = tutorial;
        yield return Wait.Frame;
    }

    public override Steps Reset()
    {
        initialized = false;
        yield return StartStep(PreInitialize());
        yield return StartStep(Initialize());
    }

    protected override void SetUp()
    {
        if (config == null)
            return;
        foreach (var tutorial in s_startUp)
            TryTriggerTutorial(tutorial);
        // Whoever was cut off in the middle of an event's welcome hears it on the next visit.
        if (GameManager.instance.gameMode == GameMode.UserEvent && !string.IsNullOrEmpty(CandidateManager.instance.GetAlignment()))
            TryTriggerTutorial(TutorialName.USER_EVENT_INTRO);
    }

    protected override void TearDown() => DestroyAllActiveTutorials();

    protected override void Update()
    {
        if ((IsAnyTutorialGuiding() || DialogManager.instance.TryGetQueuedDialog<AnnouncementDialog>(out _)) && IsFTUEFinished())
            lastLessonAt = GameTime.RealNow;
    }

    // ---- What the config says ----

    public List<Parameters>? GetPrereqs() => GetConfig()?.prereqs;

    public List<TutorialConfig>? GetTutorialConfigs() => GetConfig()?.tutorials;

    public TutorialConfig? GetTutorialConfigByName(string? tutorialName)
    {
        if (tutorialConfigsByName.TryGetValue(tutorialName ?? "", out var tutorial))
            return tutorial;
        Log.Warning($"Cannot find tutorial config by name {tutorialName}.");
        return null;
    }

    /// <summary>Content can switch all tutorials off; then they count as finished.</summary>
    public bool IsEnabled() => PrerequisiteHelper.CheckPrerequisites(GetPrereqs());

    /// <summary>There is a class of the name that the record gives.</summary>
    public static bool CanPlay(TutorialConfig config) => s_types.ContainsKey(config.typeName);

    // ---- What is finished ----

    public bool GetTutorialFlag(TutorialConfig config) => UserManager.instance.GetFlag(FLAG_PREFIX + config.name, config.gameMode);

    public void SetTutorialFlag(TutorialConfig config, bool value) => UserManager.instance.SetFlag(FLAG_PREFIX + config.name, value, config.gameMode);

    public bool GetSkipAllFlag() => UserManager.instance.GetFlag(SKIP_ALL, GameMode.Default);

    public void SetSkipAllFlag(bool value) => UserManager.instance.SetFlag(SKIP_ALL, value, GameMode.Default);

    public bool IsTutorialFinished(TutorialConfig? tutorialConfig)
    {
        if (!IsEnabled())
            return true;
        if (tutorialConfig == null)
        {
            Log.Warning("Tutorial config is null.");
            return false;
        }
        return (!tutorialConfig.ignoreSkipAllFlag && GetSkipAllFlag()) || GetTutorialFlag(tutorialConfig);
    }

    /// <summary>Whoever has finished it has done so also if the content has lost it.</summary>
    public bool IsTutorialFinished(string tutorialName)
    {
        var tutorial = GetTutorialConfigByName(tutorialName);
        return IsTutorialFinished(tutorial)
            || (tutorial == null && (GetSkipAllFlag() || UserManager.instance.GetFlag(FLAG_PREFIX + tutorialName, GameMode.Default)));
    }

    /// <summary>The first steps are behind the player: the whole game is open.</summary>
    public bool IsFTUEFinished() => IsTutorialFinished(TutorialName.FTUE);

    // ---- What runs ----

    /// <summary>Gives the tutorial that has begun, or null if it may not: it is finished, or its conditions don't hold.</summary>
    public BaseTutorial? TryTriggerTutorial(string tutorialName)
    {
        if (!IsEnabled())
            return null;
        if (GetTutorialConfigByName(tutorialName) is not { } tutorialConfig)
        {
            Log.Warning("Missing tutorial config " + tutorialName);
            return null;
        }
        if (!PrerequisiteHelper.CheckPrerequisites(tutorialConfig.prereqs) || IsTutorialFinished(tutorialConfig))
            return null;
        if (!s_types.TryGetValue(tutorialConfig.typeName, out var add))
        {
            Log.Warning("Invalid tutorial type " + tutorialConfig.typeName);
            return null;
        }
        var tutorial = add(Object);
        tutorial.Populate(tutorialConfig);
        activeTutorials.Add(tutorial);
        return tutorial;
    }

    /// <summary>Marks it as finished and takes it away. One that is gone already can't finish again.</summary>
    public void FinishTutorial(BaseTutorial? tutorial)
    {
        if (tutorial == null)
            return;
        if (tutorial.config != null)
            SetTutorialFlag(tutorial.config, true);
        activeTutorials.Remove(tutorial);
        tutorial.DestroyTutorial();
    }

    /// <summary>Counts all as finished, from now on.</summary>
    public void SkipAllTutorials()
    {
        DestroyAllActiveTutorials();
        SetSkipAllFlag(true);
    }

    public void DestroyAllActiveTutorials()
    {
        // Whatever one of them does as it goes, it finds none of the others any more.
        var tutorials = activeTutorials.ToArray();
        activeTutorials.Clear();
        foreach (var tutorial in tutorials)
            tutorial.DestroyTutorial();
    }

    public bool IsTutorialActive(string tutorialName) => activeTutorials.Exists(tutorial => tutorial.config?.name == tutorialName);

    public int GetActiveTutorialCount() => activeTutorials.Count;

    public bool IsAnyTutorialActive() => activeTutorials.Count > 0;

    public int GetInitializedTutorialCount() => activeTutorials.Count(tutorial => tutorial != null && tutorial.initialized);

    public bool IsAnyTutorialInitialized() => GetInitializedTutorialCount() > 0;

    /// <summary>One of them speaks or has locked a part of the screen. Most only wait, for weeks.</summary>
    public bool IsAnyTutorialGuiding() => activeTutorials.Exists(tutorial => tutorial != null && tutorial.isGuiding);

    static BaseTutorial Add<T>(SceneObject o) where T : BaseTutorial, new() => o.AddComponent<T>();

    TutorialsConfig? GetConfig()
    {
        if (config == null)
            Log.Warning("Config is not set.");
        return config;
    }
}
