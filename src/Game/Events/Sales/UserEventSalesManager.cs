namespace Quillfen;

/// <summary>
/// The offers of the event that is played: looks now and then which are on, remembers the newest one until the player has seen it, and opens them.
/// </summary>
public sealed class UserEventSalesManager : ManagerSingleton<UserEventSalesManager>
{
    const string LAST_ACTIVE_SALE_TAG = "LastActiveUserEventSale";
    const string NEW_SALE_FLAG = "NewUserEventSaleActive";
    const string LAST_SEEN_TIMER = "UserEventSalesLastTimeSeen";

    UserEventSalesSystemConfig? m_config;
    float m_nextRefresh;

    /// <summary>There are offers in the mode that is played.</summary>
    public bool active { get; private set; }

    public UserEventSalesButtonConfig? buttonConfig { get; private set; }

    public UserEventSalesSystemConfig? GetAnnouncementConfig() => ConfigManager.instance.GetConfig<UserEventSalesSystemConfig>("config", "userEventSales");

    public UserEventSalesButtonConfig? GetButtonConfig() => ConfigManager.instance.GetConfig<UserEventSalesButtonConfig>("config", "usereventsalesbutton");

    // ---- The offers ----

    public bool TryGetDailySales(out List<UserEventSaleConfig> sales)
    {
        sales = [];
        if (m_config != null)
            return m_config.TryGetEligibleUserEventSales(out sales);
        Log.Warning("Unable to get daily sales. Null system config");
        return false;
    }

    public void TryRefreshDailySales()
    {
        if (m_config == null || !m_config.TryGetEligibleUserEventSales(out var sales))
            return;
        m_nextRefresh += GameTime.Delta;
        if (m_nextRefresh < m_config.refreshTime)
            return;
        sales.ForEach(sale => sale.Refresh());
        m_nextRefresh = 0;
    }

    /// <summary>The store has given a bundle: the offer that sells it is taken, whether it still waits for the purchase or the program ended meanwhile.</summary>
    public void NoteBundlePurchase(IAPBundleConfig bundle)
    {
        if (!active || !m_config!.TryGetEligibleUserEventSales(out var sales))
            return;
        var run = UserEventManager.instance.GetActivatedScheduleName();
        foreach (var sale in sales.Where(sale => sale.userEventTemplateName == UserEventManager.instance.GetActivatedTemplateName()))
        {
            if (sale.saleItems?.Find(item => item?.iapBundleReference == bundle.name) is { } item && item.IsIAP())
                sale.MarkAsPurchased(item, run);
        }
    }

    public void SetAsLastActiveOffer(string saleName)
    {
        if (string.IsNullOrEmpty(saleName))
        {
            Log.Warning("Unable to set sale as last active offer. Null or empty sale name");
            return;
        }
        if (UserManager.instance.GetTag(LAST_ACTIVE_SALE_TAG, "", GameMode.Default) == saleName)
            return;
        UserManager.instance.SetTag(LAST_ACTIVE_SALE_TAG, saleName, GameMode.Default);
        UserManager.instance.SetFlag(NEW_SALE_FLAG, true, GameMode.Default);
    }

    /// <summary>In seconds.</summary>
    public bool TryGetTimeUntilNextOfferAvailable(out int seconds)
    {
        seconds = 0;
        if (!active || m_config == null || !m_config.TryGetNextAvaliableOffer(out var sale))
            return false;
        seconds = TimeHelper.GetTimeRemainingUntilEvent(sale.GetSaleStartTime());
        return true;
    }

    // ---- Their window and the button that opens it ----

    /// <summary>There is a sale that the player hasn't seen.</summary>
    public bool ShouldShowNotificationDot() => UserManager.instance.GetFlag(NEW_SALE_FLAG, GameMode.Default);

    public bool IsButtonActive() => active && HasButtonConfig() && PrerequisiteHelper.CheckPrerequisites(buttonConfig!.prereqs);

    public bool IsButtonHide() => !active || (HasButtonConfig() && GetLevel() < buttonConfig!.levelToShow);

    public bool IsButtonLocked() => HasButtonConfig() && GetLevel() < buttonConfig!.levelToUnlock;

    public void OpenSaleDialog()
    {
        DialogHelper.Open<UserEventSalesDialog>(dialog => dialog.Populate());
        UserManager.instance.SetFlag(NEW_SALE_FLAG, false, GameMode.Default);
    }

    /// <summary>Shows the offers to who has just come back, if they weren't shown lately, and answers whether it did.</summary>
    public bool TryShowDialogAutomatically()
    {
        var now = TimeManager.instance.serverTime;
        if (!active || m_config == null || now < UserManager.instance.GetTimer(LAST_SEEN_TIMER, 0, GameMode.None) + m_config.popupTimer)
            return false;
        UserManager.instance.SetTimer(LAST_SEEN_TIMER, now, GameMode.None);
        OpenSaleDialog();
        return true;
    }

    // ---- Life ----

    /// <summary>No offers until the next start: the player begins anew.</summary>
    public void ResetContent() => initialized = active = false;

    protected override void SetUp()
    {
        m_config = GetAnnouncementConfig();
        if (m_config == null)
        {
            Log.Warning("<color=red>Unable to initialize user event sales system. Null system configuration file</color>");
            return;
        }
        active = PrerequisiteHelper.CheckPrerequisites(m_config.prereqs);
        SetSaleOnUserModel(m_config);
        UserEventSaleConfig.Events.OnSaleActive.Add(SetAsLastActiveOffer);
        SessionManager.Events.OnResetUser.Add(ResetContent);
        if (active)
            buttonConfig = GetButtonConfig();
    }

    protected override void TearDown() => active = false;

    protected override string alreadyInitialized => "<color=red>Important  user event sales system its already initialized</color>";

    protected override void Update()
    {
        if (active)
            TryRefreshDailySales();
    }

    static void SetSaleOnUserModel(UserEventSalesSystemConfig config)
    {
        foreach (var expired in config.expiredSales ?? [])
            UserManager.instance.TryRemoveUserEventSale(expired);
        if (!config.TryGetEligibleUserEventSales(out var sales))
        {
            Log.Info("Unable to set sale on user model. Fail trying to get sales form config");
            return;
        }
        foreach (var sale in sales)
        {
            UserManager.instance.TrySetUserEventSale(sale);
            if (sale.currentState is UserEventSalePurchasing) // A restart has broken the purchase off. What was paid for comes by itself.
                sale.SetInactive();
        }
    }

    int GetLevel() => CandidateManager.instance.GetAlltimeMaxCandidateLevel(buttonConfig!.gameMode);

    bool HasButtonConfig()
    {
        if (buttonConfig == null)
            Log.Warning("Null button config. False return state.");
        return buttonConfig != null;
    }
}
