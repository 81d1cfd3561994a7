namespace Quillfen;

/// <summary>Leads to an account and says when its week ends. Bought out, it rests until then.</summary>
public sealed class BankAccountButton : BehaviouralStatesButton
{
    /// <summary>The account that it stands for.</summary>
    public string bankAccountName = "";

    BankAccountConfig? m_accountConfig;
    bool m_initialized;
    int m_timeLeft;

    public string BankAccountName => bankAccountName;

    public void Initialize()
    {
        if (m_initialized)
            return;
        m_initialized = true;
        if (bankAccountName == "")
        {
            Log.Warning("BankAccountButton: bank account name is null or empty.");
            return;
        }
        m_accountConfig = BankManager.instance.GetBankAccountConfig(bankAccountName);
        if (m_accountConfig == null)
            Log.Warning("BankAccountButton: unable to fetch bank account config for " + bankAccountName);
    }

    public override void Refresh()
    {
        Initialize();
        m_timeLeft = BankManager.instance.TimeUnitlNextOffshoreAccountReset();
        currentState = GetState();
        ProcessCurrentState();
    }

    public override void OnClick()
    {
        if (m_accountConfig == null || !BankManager.instance.IsEnabled())
            return;
        switch (currentState)
        {
            case STATES.IN_COOLDOWN:
                DialogHelper.Open<AnnouncementDialog>(announcement =>
                {
                    var texts = LocalizationManager.instance;
                    announcement.Populate(ZararOdaState.CTA_Idle, texts.GetText("offshore_account_deny_access_1"), false, false, null);
                    announcement.Queue(ZararOdaState.Aggressive_Idle, texts.GetText("offshore_account_deny_access_2"));
                });
                break;
            case STATES.UNLOCKED:
                DialogHelper.Open<OffshoreAccountDialog>(dialog => dialog.Populate(m_accountConfig));
                break;
            case STATES.LOCKED:
                TellWhatUnlocks("OffshoreLocked", m_accountConfig.levelToUnlock);
                break;
        }
    }

    protected override void ProcessLocked()
    {
        base.ProcessLocked();
        ShowIcon();
    }

    protected override void ProcessUnlocked()
    {
        Object.SetActive(true);
        ShowIcon();
        labelText = TimeUtil.FormatTime(m_timeLeft, 2, true);
    }

    protected override void ProcessInCooldown() => ProcessUnlocked();

    STATES GetState()
    {
        if (GameManager.instance.gameMode != GameMode.Default)
            return STATES.HIDEN;
        var level = CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.Default);
        if (m_accountConfig != null && level >= 1 && level < m_accountConfig.levelToUnlock)
            return STATES.LOCKED;
        return BankManager.instance.OffshoreIsActive ? STATES.UNLOCKED : STATES.IN_COOLDOWN;
    }

    void ShowIcon()
    {
        var sprites = SpriteManager.instance;
        iconSprite = BankManager.instance.OffshoreIsActive ? sprites.GetBankAccountIcon(bankAccountName) : sprites.GetDisabledBankAccountIcon(bankAccountName);
    }
}
