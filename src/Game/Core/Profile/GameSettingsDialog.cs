/*
 * Shows the player's settings as switches and changes them. UserGameSettingsManager and
 * NotificationManager hold the state; the dialog keeps no copy. Each toggle handler changes the
 * state first and then calls Refresh, which reads everything back and redraws all the switches.
 * OnStart draws them for the first time and also writes the time travel and account texts, which
 * Refresh leaves alone.
 */
namespace Quillfen;

/// <summary>Sound, numbers and swiping as the player likes them, and the account's id to read out to who helps. It stands on the More page too.</summary>
public sealed class GameSettingsDialog : BaseDialog
{
    [Names(NameKind.Sprite)]
    public string m_checkedSprite = "";
    [Names(NameKind.Sprite)]
    public string m_uncheckedSprite = "";
    public Image m_bgmIcon = null!;
    [Names(NameKind.Sprite)]
    public string m_bgmOn = "";
    [Names(NameKind.Sprite)]
    public string m_bgmOff = "";
    public Image m_sfxIcon = null!;
    [Names(NameKind.Sprite)]
    public string m_sfxOn = "";
    [Names(NameKind.Sprite)]
    public string m_sfxOff = "";
    public Image m_scientificNotationIcon = null!;
    public SceneObject m_disableSwipeContainer = null!;
    public Image m_disableSwipeIcon = null!;

    /// <summary>Only where the system shows any.</summary>
    public SceneObject m_remindersContainer = null!;
    public Image m_remindersIcon = null!;
    public Text m_timeTravelInfo = null!;
    public Text m_playFabInfo = null!;

    /// <summary>How a large number is written now.</summary>
    public Text notationSample = null!;

    /// <summary>
    /// 1.284 × 10^15, a fixed number, so only the notation can change how the sample looks.
    /// </summary>
    static readonly BigInteger s_sample = 1_284_000_000_000_000;

    static UserGameSettingsManager settings => UserGameSettingsManager.instance;

    public void Refresh()
    {
        // The setting stores "mute" but the switch shows "sound on", hence the negation;
        // disableSwipe below is turned round in the same way.
        ShowSwitch(m_bgmIcon, !settings.muteBGM, m_bgmOn, m_bgmOff);
        ShowSwitch(m_sfxIcon, !settings.muteSFX, m_sfxOn, m_sfxOff);
        ShowSwitch(m_scientificNotationIcon, settings.scientificNotation, m_checkedSprite, m_uncheckedSprite);
        notationSample.Value = BigIntegerUtil.Abbreviate(s_sample);
        ShowSwitch(m_disableSwipeIcon, !settings.disableSwipe, m_checkedSprite, m_uncheckedSprite);
        // The swipe row appears only while a DialogGrid exists and allows swiping; with no grid it
        // is hidden.
        m_disableSwipeContainer.SetActive(DialogGrid.instance != null && DialogGrid.instance.allowSwipe);
        ShowSwitch(m_remindersIcon, NotificationManager.instance.isAnyTypeEnabled, m_checkedSprite, m_uncheckedSprite);
        m_remindersContainer.SetActive(NotificationManager.instance.AreLocalNotificationsEnabled());
    }

    public void OnScientificNotationToggle()
    {
        settings.scientificNotation = !settings.scientificNotation;
        Refresh();
        // Refresh covers this dialog only, so upgrade items elsewhere in the world have to be told
        // of the new notation one by one.
        foreach (var upgrade in World.Current.FindAll<UpgradeGridItem>())
            upgrade.OnScientificNotationChanged();
    }

    public void OnMuteBGMToggle()
    {
        // Worked out once, so that AudioManager and the setting receive the same value. The
        // setting must be stored before Refresh, which reads it to draw the icon.
        var mute = !settings.muteBGM;
        AudioManager.instance.MuteBGM(mute);
        settings.muteBGM = mute;
        Refresh();
    }

    public void OnMuteSFXToggle()
    {
        var mute = !settings.muteSFX;
        AudioManager.instance.MuteSFX(mute);
        settings.muteSFX = mute;
        Refresh();
    }

    public void OnDisableSwipeToggle()
    {
        settings.disableSwipe = !settings.disableSwipe;
        Refresh();
    }

    public void OnRemindersToggle()
    {
        NotificationManager.instance.ToggleAllTypes();
        Refresh();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Refresh();
        var travelled = TimeManager.instance.GetTimeTravelDuration();
        // Below 1 the text is emptied and its object switched off; from 1 upwards the formatted
        // duration is put in for "time".
        m_timeTravelInfo.Value = travelled < 1 ? "" : LocalizationManager.instance.GetText("settings_time_travel", new() { ["time"] = TimeUtil.FormatTime(travelled, 3, true) });
        m_timeTravelInfo.Object.SetActive(travelled >= 1);
        m_playFabInfo.Value = LocalizationManager.instance.GetText("PlayFabInfo", new() { ["id"] = DescribeAccount() });
    }

    /// <summary>The row around the picture is the switch, and sounds like one.</summary>
    static void ShowSwitch(Image icon, bool isOn, string onSprite, string offSprite)
    {
        icon.Sprite = isOn ? onSprite : offSprite;
        // An icon with no Toggle above it changes only its sprite.
        if (icon.Object.GetComponentInParent<Toggle>() is { } row)
            row.IsOn = isOn;
    }

    /// <summary>
    /// Gives one of three texts: a notice when not logged in, another when logged in with an empty
    /// id, otherwise the id itself. The login is checked first, so the id is read only for a
    /// logged-in client.
    /// </summary>
    static string DescribeAccount()
    {
        var account = PlayFabManager.instance;
        if (!account.IsClientLoggedIn())
            return LocalizationManager.instance.GetText("PlayFabNotLoggedIn");
        return account.playFabId == "" ? LocalizationManager.instance.GetText("PlayFabIdIsEmpty") : account.playFabId;
    }
}
