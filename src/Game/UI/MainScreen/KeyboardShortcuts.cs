namespace Quillfen;

/// <summary>
/// Escape is the way back: it closes what is open, then returns to the candidate's page, then asks whether to leave. Developers see with F how long the
/// frames take.
/// </summary>
public sealed class KeyboardShortcuts : Component
{
    ConfirmDialog? m_exitGameDialog;

    public void OnEscapeKeyUp()
    {
        if (!GameManager.IsReady() || AdScreen.TryLeave())
            return;
        if (StoreSheet.instance != null)
        {
            StoreSheet.instance.OnCancelClick();
            return;
        }
        if (AccountWindow.instance != null)
        {
            AccountWindow.instance.OnCloseClick();
            return;
        }
        if (TutorialManager.instance.IsAnyTutorialGuiding())
        {
            // What the tutorial says stays open: its steps wait for the player to read it.
            if (m_exitGameDialog != null)
                m_exitGameDialog.OnCloseButtonClick();
            else
                ShowExitGameDialog();
        }
        else if (DialogManager.instance.HasActiveDialog())
            CloseAllDialogs();
        else if (DialogGrid.instance != null && DialogGrid.instance.isAwayFromHome)
            DialogGrid.instance.ShowDialog<CandidateDialog>(true, null);
        else if (!ClosePoliticians())
            ShowExitGameDialog();
    }

    public void CloseAllDialogs()
    {
        m_exitGameDialog = null;
        DialogManager.instance.CloseAllActiveDialogs();
    }

    public void ShowExitGameDialog()
    {
        var texts = LocalizationManager.instance;
        var message = TutorialManager.instance.IsFTUEFinished() ? "ExitGame" : "ExitFirstSteps"; // Lobbies earn nothing yet while nobody plays.
        m_exitGameDialog = DialogHelper.DisplayConfirm(new ConfirmDialog.Options
        {
            titleText = texts.GetPrefixedText("ExitGame", LocalizationPrefix.CONFIRM_TITLE),
            messageText = texts.GetPrefixedText(message, LocalizationPrefix.CONFIRM_MESSAGE),
            acceptButtonText = texts.GetText("exit_game_quit"),
            acceptButtonBackgroundSprite = "button-blue",
            acceptButtonCallback = OnAcceptExitGame,
            cancelButtonText = texts.GetText("exit_game_stay"),
            cancelButtonBackgroundSprite = "button-green",
            isDeliberate = false,
        });
        if (m_exitGameDialog != null)
            DialogManager.instance.ShowFirst(m_exitGameDialog);
    }

    public void OnAcceptExitGame() => Desktop.Close();

    /// <summary>Whether it shows is remembered on this device.</summary>
    public void ToggleFPSCounter()
    {
        var counter = Object.GetComponentInChildren<FPSCounter>();
        var shows = counter == null;
        if (counter == null)
            AddFPSCounter();
        else
            counter.Object.Destroy();
        LocalStorage.Set(LocalStorageConstants.FPS_COUNTER, shows);
    }

    protected override void OnCreate()
    {
        if (LocalStorage.Get(LocalStorageConstants.FPS_COUNTER, false))
            AddFPSCounter();
        if (EnvironmentManager.instance.developmentMode)
            Object.AddComponent<ScreenshotMaker>();
    }

    protected override void Update()
    {
        try
        {
            if (World.Current.Input.WasReleased(Key.Escape))
                OnEscapeKeyUp();
            if (EnvironmentManager.instance.developmentMode && World.Current.Input.WasPressed(Key.F))
                ToggleFPSCounter();
        }
        catch (Exception e)
        {
            Log.Warning("Exception with KeyboardShortcuts. Usually not a big deal: " + e);
        }
    }

    /// <summary>The collection lies on the candidate's page, but looks like a dialog. Answers whether it went.</summary>
    static bool ClosePoliticians()
    {
        var stage = CandidateDialog.instance;
        if (stage == null || !stage.IsSelectPoliticianPanelOpen())
            return false;
        stage.CloseSelectPoliticianPanel();
        return !stage.IsSelectPoliticianPanelOpen();
    }

    void AddFPSCounter() => new SceneObject("fpsCounter", Object).AddComponent<FPSCounter>();
}
