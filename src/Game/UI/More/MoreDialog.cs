namespace Quillfen;

/// <summary>
/// The page for all that isn't needed every minute: the ways out of a campaign, help, belongings and settings. What it tells of the campaign is in
/// MoreDialog.Prestige.cs, the services behind the player's account are in MoreDialog.Account.cs.
/// </summary>
public sealed partial class MoreDialog : BaseDialog
{
    public const float CLOUD_SAVE_UPDATE_INTERVAL = 1;
    public const float RETIREMENT_UPDATE_INTERVAL = 1;
    public const float ASCENSION_UPDATE_INTERVAL = 1;

    /// <summary>The same settings as in the dialog of that name.</summary>
    public GameSettingsDialog settings = null!;

    /// <summary>For developers.</summary>
    public Button m_gameStatsButton = null!;
    public Text m_gameTimeText = null!;
    public Button m_resetGameButton = null!;

    float lastCloudSaveUpdateTime;
    float lastRetirementUpdateTime;
    float lastAscensionUpdateTime;

    public override void OnImpression() => settings.Refresh();

    public void OnRetireInfo() => ShowHelp("retirement");

    public void OnAscensionInfo() => ShowHelp("ascension");

    public void OnResetButtonClick() => DialogHelper.DisplayConfirm(new ConfirmDialog.Options
    {
        titleText = GetText("ResetGame"),
        messageText = GetText("ResetGameConfirmation"),
        acceptButtonText = GetText("reset_game_accept"),
        acceptButtonBackgroundSprite = "button-red",
        acceptButtonCallback = ResetGame,
        cancelButtonText = GetText("reset_game_cancel"),
        cancelButtonBackgroundSprite = "button-green",
    });

    protected override void OnCreate()
    {
        var isDeveloper = EnvironmentManager.instance.developmentMode;
        m_gameStatsButton.Object.SetActive(isDeveloper);
        m_resetGameButton.Object.SetActive(isDeveloper);
        PrepareAccount();
    }

    protected override void Update()
    {
        if (!GameManager.IsReady())
            return;
        var now = (float)GameTime.RealNow;
        if (now > lastCloudSaveUpdateTime + CLOUD_SAVE_UPDATE_INTERVAL)
        {
            lastCloudSaveUpdateTime = now;
            RefreshCloudSave();
            RefreshGameStats();
            UnlockAfterFailedReset();
        }
        if (now > lastRetirementUpdateTime + RETIREMENT_UPDATE_INTERVAL)
        {
            lastRetirementUpdateTime = now;
            RefreshRetirement();
        }
        if (now > lastAscensionUpdateTime + ASCENSION_UPDATE_INTERVAL)
        {
            lastAscensionUpdateTime = now;
            RefreshAscension();
        }
    }

    void RefreshGameStats()
    {
        var played = UserManager.instance.GetSavedStatGameValue(StatConstants.STAT_GAME_TIME, GameMode.None);
        if (!m_gameStatsButton.IsActive || played <= 0)
            return;
        var time = TimeUtil.FormatTime(played > int.MaxValue ? int.MaxValue : BigInteger.ToInt32(played), 3, true);
        m_gameTimeText.Value = LocalizationManager.instance.GetText("more_game_time", new() { ["time"] = time });
    }

    void ResetGame()
    {
        if (!areSelectableComponentsDisabled)
            DisableAllSelectableComponents(true, true);
        SessionManager.instance.ResetUser();
    }

    /// <summary>A reset ends with a new page. Where this one is still here after it, the player must be able to go on.</summary>
    void UnlockAfterFailedReset()
    {
        if (areSelectableComponentsDisabled && !SessionManager.instance.resettingUser)
            ReenableSelectableComponents();
    }

    static void ShowHelp(string page) => DialogHelper.Open<GameHelpDialog>(dialog => dialog.Populate(page, false));

    static string GetText(string key, Dictionary<string, string>? replacements = null) => LocalizationManager.instance.GetText(key, replacements);
}
