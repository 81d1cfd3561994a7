namespace Quillfen;

public enum UIType
{
    Web = 0,
    Mobile = 1,
}

/// <summary>The root of all screens: it shows the loading screen while the game starts or restarts, and builds the main screen up behind it.</summary>
public sealed class UIManager : Component
{
    /// <summary>Equal to null while no root stands in the scene.</summary>
    public static UIManager instance { get; private set; } = null!;

    public UIType uiType = UIType.Mobile;
    public LoadingPanel? loadingPanel;
    public InGameLoadingPanel? inGameLoadingPanel;

    /// <summary>Kept off until the game is ready.</summary>
    public List<SceneObject> enableOnFinish = [];

    public bool initialized { get; private set; }

    public Steps PreInitialize(bool useDefaultBackground)
    {
        ShowLoadingPanel(useDefaultBackground);
        yield return StartStep(ToggleEnableOnFinishObjects(false));
        yield return Wait.Frame;
    }

    public Steps Initialize()
    {
        if (initialized)
        {
            Log.Warning("UIManager is already initialized.");
            yield break;
        }
        yield return StartStep(ToggleEnableOnFinishObjects(true));
        HideLoadingPanel();
        initialized = true;
    }

    public Steps PreReset()
    {
        initialized = false;
        yield return StartStep(PreInitialize(GameManager.instance.gameMode != GameMode.UserEvent));
    }

    public Steps Reset() => Initialize();

    public Steps PreSwitchMode()
    {
        initialized = false;
        yield return StartStep(PreInitialize(false));
    }

    public Steps SwitchMode() => Initialize();

    /// <summary>Off in one frame, on one a frame.</summary>
    public Steps ToggleEnableOnFinishObjects(bool enable)
    {
        foreach (var o in enableOnFinish.ToArray())
        {
            if (o == null)
                continue;
            o.SetActive(enable);
            if (enable)
                yield return Wait.Frame;
        }
    }

    public void ShowLoadingPanel(bool useDefaultBackground)
    {
        if (loadingPanel == null)
        {
            Log.Error("loadingPanel is null");
            return;
        }
        loadingPanel.Object.SetActive(true);
        loadingPanel.SetBackground(useDefaultBackground);
    }

    public void HideLoadingPanel()
    {
        if (loadingPanel == null)
            Log.Error("loadingPanel is null");
        else
            loadingPanel.Object.SetActive(false);
    }

    public void ShowStartMenu()
    {
        if (loadingPanel == null || loadingPanel.startButtonContainer == null)
            return;
        loadingPanel.Object.SetActive(true);
        loadingPanel.ToggleStartButtonContainer(true);
        GameManager.instance.waitingForStart = true;
    }

    public void HideStartMenu()
    {
        if (loadingPanel == null)
            return;
        loadingPanel.Object.SetActive(false);
        loadingPanel.ToggleStartButtonContainer(false);
        GameManager.instance.waitingForStart = false;
    }

    public void SetLoadingText(string key, Dictionary<string, string>? replacements = null)
    {
        if (loadingPanel != null)
            loadingPanel.SetLoadingText(key, replacements);
    }

    protected override void OnCreate()
    {
        if (instance != null)
            Log.Warning("Multiple UIManagers detected.");
        else
            instance = this;
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this))
            instance = null!;
    }
}
