/*
 * Shows a background, a message, a progress bar and the start buttons, each of which a template
 * may leave out. Other code sets background, text and buttons through the public methods. The bar
 * is driven from Update, which raises OnUpdateProgressBar with this panel, so that listeners can
 * answer by calling SetProgress. Both start buttons end in UIManager.HideStartMenu.
 */
namespace Quillfen;

/// <summary>The screen shown while the game starts, restarts or changes its mode; a new player finds the start buttons on it.</summary>
public sealed class LoadingPanel : Component
{
    /// <summary>While anybody listens the bar is shown, and they are asked for its value every frame.</summary>
    public static readonly Callbacks<LoadingPanel> OnUpdateProgressBar = new();

    public SceneObject? defaultBackground;
    public SceneObject? switchModeBackground;
    public Text? loadingText;
    public Text? buildVersionText;
    public ProgressBar? loadingBar;
    public SceneObject? startButtonContainer;

    bool m_seen;

    public void SetBackground(bool useDefaultBackground)
    {
        if (defaultBackground != null)
            defaultBackground.SetActive(useDefaultBackground);
        if (switchModeBackground != null)
            switchModeBackground.SetActive(!useDefaultBackground);
    }

    public void SetLoadingText(string key, Dictionary<string, string>? replacements)
    {
        if (loadingText != null)
            loadingText.Value = LocalizationManager.instance.GetPrefixedText(key, LocalizationPrefix.LOADING_MESSAGE, replacements);
        // A new message starts a new stretch of loading, so the bar goes back to empty.
        SetProgress(0);
    }

    public void SetProgress(float share)
    {
        if (loadingBar != null)
            loadingBar.Value = share;
    }

    public void ToggleStartButtonContainer(bool enabled)
    {
        if (startButtonContainer != null)
            startButtonContainer.SetActive(enabled);
    }

    public void OnStartClick() => UIManager.instance.HideStartMenu();

    public void OnStartMutedClick()
    {
        // The settings hold the choice and AudioManager carries it out, so both are told, and
        // before the menu goes away.
        UserGameSettingsManager.instance.muteBGM = UserGameSettingsManager.instance.muteSFX = true;
        AudioManager.instance.MuteBGM(true);
        AudioManager.instance.MuteSFX(true);
        UIManager.instance.HideStartMenu();
    }

    protected override void OnCreate()
    {
        SetBackground(true);
        if (loadingText != null)
            loadingText.Value = "";
        ToggleStartButtonContainer(false);
    }

    protected override void OnEnable()
    {
        // The panel can be enabled many times, but the version text is fetched only the first
        // time.
        if (m_seen || buildVersionText == null)
            return;
        m_seen = true;
        buildVersionText.Value = BuildManifest.GetInfoText();
    }

    protected override void Update()
    {
        // Without a bar the listeners aren't asked at all, so nothing but the bar's value should
        // depend on their being called.
        if (loadingBar == null)
            return;
        // Switched on before the listeners run, and off again in the first frame that finds none
        // left.
        loadingBar.Object.SetActive(OnUpdateProgressBar.Count > 0);
        OnUpdateProgressBar.Raise(this);
    }
}
