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
    public Group mainScreen = null!;

    /// <summary>Behind all pages, and beside them in a wide window.</summary>
    public SceneObject scenery = null!;

    /// <summary>Strips that stay free of a screen's notch, and the room between them for the game.</summary>
    [Missing("Top Buffer Container is null.")]
    public SceneObject topBufferContainer = null!;
    [Missing("Bottom Buffer Container is null.")]
    public SceneObject bottomBufferContainer = null!;
    [Missing("Game Area Container is null.")]
    public SceneObject gameAreaContainer = null!;
    [Missing("loadingPanel is null", LogKind.Error)]
    public LoadingPanel loadingPanel = null!;
    public InGameLoadingPanel inGameLoadingPanel = null!;

    /// <summary>Kept off until the game is ready.</summary>
    public List<SceneObject> enableOnFinish = [];
    [Missing("dialogGrid is null", LogKind.Error)]
    public DialogGrid dialogGrid = null!;
    public DialogContainer? dialogContainer;

    /// <summary>Holds what flies up when the candidate is tapped.</summary>
    [Missing("candidate tap panel is null.")]
    public SceneObject candidateTapPanel = null!;

    public Steps PreInitialize(bool useDefaultBackground)
    {
        ShowLoadingPanel(useDefaultBackground);
        yield return StartStep(ToggleEnableOnFinishObjects(false));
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
        Dress();
        yield return StartStep(ToggleEnableOnFinishObjects(true));
        yield return dialogGrid.StartStep(dialogGrid.Populate());
        if (dialogContainer != null)
            yield return dialogContainer.StartStep(dialogContainer.Populate());
        yield return Wait.Until(() => loadingPanel.isRead);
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
        SetLoadingPanelActive(true);
        loadingPanel.SetBackground(useDefaultBackground);
    }

    public void HideLoadingPanel() => SetLoadingPanelActive(false);

    public void ShowStartMenu()
    {
        if (loadingPanel.startButtonContainer == null)
            return;
        SetLoadingPanelActive(true);
        loadingPanel.ToggleStartButtonContainer(true);
        AudioManager.instance.PlayTitleMusic();
        GameManager.instance.waitingForStart = true;
    }

    public void HideStartMenu()
    {
        SetLoadingPanelActive(false);
        GameManager.instance.waitingForStart = false;
    }

    public void SetLoadingText(string key, Dictionary<string, string>? replacements = null) => loadingPanel.SetLoadingText(key, replacements);

    /// <summary>It is a page of the main screen that is in view.</summary>
    public bool IsDialogDisplayedInGrid(BaseDialog dialog) => dialogGrid.IsInView(dialog);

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

    /// <summary>Its template has its name.</summary>
    static SceneObject Remake(SceneObject old)
    {
        var (name, parent, place, isActive) = (old.Name, old.Parent, old.SiblingIndex, old.ActiveSelf);
        old.DestroyNow(); // Of some there is one at a time.
        var made = Template.Build(char.ToUpperInvariant(name[0]) + name[1..], parent, isActive);
        (made.Name, made.SiblingIndex) = (name, place);
        return made;
    }

    /// <summary>A live event has the colours of its template's name, where there are such.</summary>
    void Dress()
    {
        var livery = UserEventManager.instance.GetActivatedTemplateName() ?? "";
        if (Theme.Livery == livery)
            return;
        Theme.Livery = livery;
        ObjectPoolManager.instance.Forget(); // They wear the old one.
        AudioManager.instance.ChangeBand(livery);
        // What stands around the pages isn't made anew with them.
        scenery = Remake(scenery);
        enableOnFinish = enableOnFinish.ConvertAll(Remake);
        if (Desktop.HasWindow)
            Sprites.Prepare(file => livery != "" || !UserEventManager.IsArtOfEvent(file));
        StartStep(Template.PrepareNamed());
    }

    /// <summary>What the loading screen hides isn't drawn either.</summary>
    void SetLoadingPanelActive(bool active)
    {
        loadingPanel.SetActive(active);
        mainScreen.Alpha = active ? 0 : 1;
    }

    void KeepClearOfNotch()
    {
        var isNotched = SystemInfoHelper.IsNotched();
        topBufferContainer.SetActive(isNotched);
        bottomBufferContainer.SetActive(isNotched);
        if (isNotched)
            gameAreaContainer.Fill(0, topBufferContainer.Size.Y, 0, bottomBufferContainer.Size.Y);
    }
}
