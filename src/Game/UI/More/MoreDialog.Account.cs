namespace Quillfen;

/// <summary>The services behind the player's account. Those that a machine doesn't have show no button.</summary>
public sealed partial class MoreDialog
{
    /// <summary>A copy can be asked for when the last one is so many seconds old.</summary>
    const int SAVE_PAUSE = 10;

    /// <summary>After so many seconds nobody waits for it any longer.</summary>
    const float SAVE_PATIENCE = 30;

    public Text m_cloudSaveText = null!;
    public Button m_cloudSaveButton = null!;

    /// <summary>Who plays.</summary>
    public Text accountNameText = null!;
    public Button m_eventAchievementsButton = null!;
    public Button? m_marravistaButton;
    public Button? m_trophiesButton;
    public Button? m_iosGameCenterButton;
    public Button? m_googleGameCenterButton;
    public Button? m_gameCenterAchievementsButton;

    bool saving;
    float m_savingSince;

    public void OnCloudSaveButtonClick()
    {
        if (saving)
            return;
        if (!PlayFabManager.instance.IsClientLoggedIn())
        {
            DialogHelper.DisplayAlert("CloudSave_NotLoggedIn", null, null);
            return;
        }
        saving = true;
        m_savingSince = (float)GameTime.RealNow;
        RefreshCloudSave();
        SessionManager.instance.SaveToAccount(OnUserSaved);
    }

    public void OnUserSaved() => saving = false;

    public void OnMarravistaButtonClick()
    {
        if (!TutorialManager.instance.TryTriggerTutorial(TutorialName.MARRAVISTA))
            MarravistaManager.instance.ShowRegistrationBox();
    }

    public void OnGameCenterButtonClick()
    {
        if (!PlatformBindings.IsUserGCConnected())
        {
            PlatformBindings.PresentGameCenterLogin();
        }
        else if (PlatformUtil.isAndroid)
        {
            DialogHelper.DisplayFancyConfirm(new() { messageText = GetText("AndroidGameCenterLogout"), acceptButtonCallback = SignOut }, ZararOdaState.Neutral_Idle);
        }
        if (PlatformUtil.isIPhone)
            Show(m_iosGameCenterButton, false);
    }

    public void OnGameCenterAchievementsClick() => PlatformBindings.ShowGameCenterAchievements();

    /// <summary>The player may have signed in elsewhere since the page was last in view.</summary>
    public void OnDialogGridIndexChanged(int index)
    {
        if (DialogGrid.instance.IsSelectedDialog(this) && PlatformUtil.isAndroid && PlatformBindings.IsUserGCConnected())
            Show(m_gameCenterAchievementsButton, true);
    }

    void PrepareAccount()
    {
        var isConnected = PlatformBindings.IsUserGCConnected();
        Show(m_trophiesButton, false);
        Show(m_eventAchievementsButton, GameManager.instance.gameMode == GameMode.UserEvent);
        Show(m_marravistaButton, MarravistaManager.instance.IsMaviButtonVisible());
        Show(m_iosGameCenterButton, PlatformUtil.isIPhone && !isConnected);
        Show(m_googleGameCenterButton, PlatformUtil.isAndroid);
        Show(m_gameCenterAchievementsButton, PlatformUtil.isAndroid && isConnected);
        if (DialogGrid.instance != null)
            DialogGrid.instance.onIndexChangedEvent.Add(OnDialogGridIndexChanged);
    }

    /// <summary>It is about the account's copy. Without an account there is nothing to press: the campaign is saved on this machine all the same.</summary>
    void RefreshCloudSave()
    {
        accountNameText.Value = AccountWindow.NameOf(MarravistaManager.instance.publisher);
        var isLoggedIn = PlayFabManager.instance.IsClientLoggedIn();
        saving &= GameTime.RealNow < m_savingSince + SAVE_PATIENCE;
        var secondsSince = (int)SessionManager.instance.GetTimeSinceCloudSave();
        m_cloudSaveButton.Object.SetActive(isLoggedIn);
        m_cloudSaveButton.Interactable = isLoggedIn && !saving && secondsSince >= SAVE_PAUSE;
        m_cloudSaveText.Value = !isLoggedIn ? GetText("CloudSaveButton_NotLoggedIn")
            : saving ? GetText("CloudSaveButton_Saving")
            : GetText("CloudSaveButton_LastSave", new() { ["time"] = TimeUtil.FormatTime(secondsSince, 2, true) });
    }

    void SignOut()
    {
        PlatformBindings.SignOutOfGameCenter();
        Show(m_gameCenterAchievementsButton, false);
    }

    static void Show(Button? button, bool isShown)
    {
        if (button != null)
            button.Object.SetActive(isShown);
    }
}
