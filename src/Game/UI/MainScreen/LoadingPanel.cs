namespace Quillfen;

/// <summary>The screen shown while the game starts, restarts or changes its mode; a new player finds the start buttons on it.</summary>
public sealed class LoadingPanel : Component
{
    const float FADE_TIME = 0.2f;

    /// <summary>While anybody listens the bar is shown, and they are asked for its value every frame.</summary>
    public static readonly Callbacks<LoadingPanel> OnUpdateProgressBar = new();

    public SceneObject defaultBackground = null!;
    public SceneObject switchModeBackground = null!;

    /// <summary>On the background for changes of the mode: the live event's own picture, or the common one where it has none.</summary>
    public Image eventSplashScreenImg = null!;
    [Names(NameKind.Sprite)]
    public string dafaultImg = "";

    /// <summary>In front of that background on the way into an event that has a poster.</summary>
    public SceneObject eventPoster = null!;

    /// <summary>The name of the game, which makes room for news.</summary>
    public SceneObject title = null!;

    /// <summary>Who stands on the wagon.</summary>
    public SceneObject rider = null!;

    /// <summary>Over the background, while a restart has something to tell.</summary>
    public SceneObject newsContainer = null!;
    public Text loadingText = null!;
    public Text buildVersionText = null!;
    public ProgressBar loadingBar = null!;

    /// <summary>Holds the start menu of a new player. Where there is none, the game begins by itself.</summary>
    public SceneObject? startButtonContainer;
    public Template startMenu = null!;

    CampaignNews? m_news;
    bool m_seen;

    /// <summary>There are no news, or nobody needs them any more.</summary>
    public bool isRead => m_news == null || m_news.isRead;

    /// <summary>Comes at once, without the start buttons, and goes softly.</summary>
    public void SetActive(bool active)
    {
        if (!active)
        {
            World.Current.Input.Pointer.SpendDoubleClick();
            Object.FadeTo(0, FADE_TIME).OnDone(() =>
            {
                ToggleStartButtonContainer(false);
                Object.SetActive(false);
                ClearNews();
                eventPoster.DestroyChildren();
            });
            return;
        }
        Object.CancelMotions();
        Object.GetOrCreateComponent<Group>().Alpha = 1;
        ToggleStartButtonContainer(false);
        Object.SetActive(true);
    }

    public void SetBackground(bool useDefaultBackground)
    {
        defaultBackground.SetActive(useDefaultBackground);
        eventPoster.DestroyChildren();
        if (!useDefaultBackground)
            ShowEvent();
        switchModeBackground.SetActive(!useDefaultBackground);
    }

    /// <summary>Until the screen goes.</summary>
    public CampaignNews ShowNews(string template)
    {
        ClearNews();
        title.SetActive(false);
        if (GameManager.instance.gameMode == GameMode.Default && CandidateDialog.GetFigureTemplate() is not null)
        {
            rider.DestroyChildren();
            CandidateDialog.BuildLookalike(rider);
        }
        return m_news = Template.Get(template).Build<CampaignNews>(newsContainer);
    }

    public void SetLoadingText(string key, Dictionary<string, string>? replacements)
    {
        loadingText.Value = LocalizationManager.instance.GetPrefixedText(key, LocalizationPrefix.LOADING_MESSAGE, replacements);
        SetProgress(0);
    }

    public void SetProgress(float share) => loadingBar.Value = share;

    public void ToggleStartButtonContainer(bool enabled)
    {
        if (startButtonContainer == null)
            return;
        // Made only for those who see it.
        startButtonContainer.DestroyChildren();
        startButtonContainer.SetActive(enabled);
        if (enabled)
            startMenu.Build(startButtonContainer).FadeTo(1, FADE_TIME).OnDone(() => defaultBackground.SetActive(false));
    }

    public void OnStartClick() => UIManager.instance.HideStartMenu();

    public void OnStartMutedClick()
    {
        UserGameSettingsManager.instance.muteBGM = UserGameSettingsManager.instance.muteSFX = true;
        AudioManager.instance.MuteBGM(true);
        AudioManager.instance.MuteSFX(true);
        UIManager.instance.HideStartMenu();
    }

    protected override void OnCreate()
    {
        SetBackground(true);
        loadingText.Value = "";
        ToggleStartButtonContainer(false);
    }

    protected override void OnEnable()
    {
        if (m_seen)
            return;
        m_seen = true;
        buildVersionText.Value = BuildManifest.GetInfoText();
    }

    protected override void Update()
    {
        loadingBar.Object.SetActive(OnUpdateProgressBar.Count > 0);
        OnUpdateProgressBar.Raise(this);
    }

    void ClearNews()
    {
        newsContainer.DestroyChildren();
        m_news = null;
        title.SetActive(true);
    }

    void ShowEvent()
    {
        var events = UserEventManager.instance;
        var template = events.GetEligibleScheduleConfig(true) is { } schedule ? events.GetTemplateConfig(schedule.templateName) : null;
        eventSplashScreenImg.Sprite = template != null && SpriteManager.instance.GetSplashImg(template.name) is { Length: > 0 } splash ? splash : dafaultImg;
        var poster = UserEventPromoDialog.POSTER + template?.name;
        if (GameManager.instance.gameMode != GameMode.Default || !Template.Exists(poster))
            return;
        Template.Build("EventMotto", Template.Build(poster, eventPoster)).GetComponentInChildren<Text>()!.Value =
            LocalizationManager.instance.GetText("event_promo_" + template!.name);
    }
}
