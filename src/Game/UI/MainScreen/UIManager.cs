namespace Quillfen;

public enum UIType
{
    Web = 0,
    Mobile = 1,
}

/// <summary>The root of all screens: it shows the loading screen while the game starts or restarts, and builds the main screen up behind it.</summary>
public sealed class UIManager : Manager
{
    /// <summary>Equal to null while no root stands in the scene.</summary>
    public static UIManager instance { get; private set; } = null!;

    /// <summary>The screens are those for a browser, not those for a phone.</summary>
    public static bool isWeb => instance != null && instance.uiType == UIType.Web;

    public UIType uiType = UIType.Mobile;
    public Group? mainScreen;

    /// <summary>Strips that stay free of a screen's notch, and the room between them for the game.</summary>
    public SceneObject? topBufferContainer;
    public SceneObject? bottomBufferContainer;
    public SceneObject? gameAreaContainer;
    public LoadingPanel? loadingPanel;
    public InGameLoadingPanel? inGameLoadingPanel;

    /// <summary>Kept off until the game is ready.</summary>
    public List<SceneObject> enableOnFinish = [];
    public DialogGrid? dialogGrid;
    public DialogContainer? dialogContainer;

    /// <summary>Holds what flies up when the candidate is tapped.</summary>
    public SceneObject? candidateTapPanel;

    public bool initialized { get; private set; }

    public Steps PreInitialize(bool useDefaultBackground)
    {
        ShowLoadingPanel(useDefaultBackground);
        yield return StartStep(ToggleEnableOnFinishObjects(false));
        if (dialogGrid != null)
            dialogGrid.UnPopulate();
        if (dialogContainer != null)
            dialogContainer.UnPopulate();
        if (PointsPanel.instance != null)
            PointsPanel.instance.ReinitializeAdButton();
        yield return Wait.Frame;
    }

    public override Steps Initialize()
    {
        if (initialized)
        {
            Log.Warning("UIManager is already initialized.");
            yield break;
        }
        yield return StartStep(ToggleEnableOnFinishObjects(true));
        if (dialogGrid == null)
            Log.Error("dialogGrid is null");
        else
            yield return dialogGrid.StartStep(dialogGrid.Populate());
        if (dialogContainer != null)
            yield return dialogContainer.StartStep(dialogContainer.Populate());
        HideLoadingPanel();
        initialized = true;
    }

    public override Steps PreReset()
    {
        initialized = false;
        yield return StartStep(PreInitialize(GameManager.instance.gameMode != GameMode.UserEvent));
    }

    public override Steps Reset() => Initialize();

    public override Steps PreSwitchMode()
    {
        initialized = false;
        yield return StartStep(PreInitialize(false));
    }

    public override Steps SwitchMode() => Initialize();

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
        SetLoadingPanelActive(true);
        loadingPanel.SetBackground(useDefaultBackground);
    }

    public void HideLoadingPanel()
    {
        if (loadingPanel == null)
            Log.Error("loadingPanel is null");
        else
            SetLoadingPanelActive(false);
    }

    public void ShowStartMenu()
    {
        if (loadingPanel == null || loadingPanel.startButtonContainer == null)
            return;
        SetLoadingPanelActive(true);
        loadingPanel.ToggleStartButtonContainer(true);
        GameManager.instance.waitingForStart = true;
    }

    public void HideStartMenu()
    {
        if (loadingPanel == null)
            return;
        SetLoadingPanelActive(false);
        GameManager.instance.waitingForStart = false;
    }

    public void SetLoadingText(string key, Dictionary<string, string>? replacements = null)
    {
        if (loadingPanel != null)
            loadingPanel.SetLoadingText(key, replacements);
    }

    /// <summary>It is the page of the main screen that is in view.</summary>
    public bool IsDialogDisplayedInGrid(BaseDialog dialog) => dialogGrid != null && dialogGrid.IsSelectedDialog(dialog);

    protected override void OnCreate()
    {
        if (uiType != (PlatformUtil.isWeb ? UIType.Web : UIType.Mobile))
        {
            Object.Destroy();
            return;
        }
        if (instance != null)
            Log.Warning("Multiple UIManagers detected.");
        else
            instance = this;
        KeepClearOfNotch();
    }

    /// <summary>What the loading screen hides isn't drawn either.</summary>
    void SetLoadingPanelActive(bool active)
    {
        loadingPanel!.SetActive(active);
        if (mainScreen != null)
            mainScreen.Alpha = active ? 0 : 1;
    }

    void KeepClearOfNotch()
    {
        var isNotched = SystemInfoHelper.IsNotched();
        if (topBufferContainer == null || bottomBufferContainer == null)
        {
            Log.Warning((topBufferContainer == null ? "Top" : "Bottom") + " Buffer Container is null.");
            return;
        }
        topBufferContainer.SetActive(isNotched);
        bottomBufferContainer.SetActive(isNotched);
        if (gameAreaContainer == null)
            Log.Warning("Game Area Container is null.");
        else if (isNotched)
            gameAreaContainer.Fill(0, topBufferContainer.Size.Y, 0, bottomBufferContainer.Size.Y);
    }
}
