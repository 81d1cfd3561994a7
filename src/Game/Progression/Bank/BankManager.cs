namespace Quillfen;

/// <summary>
/// Accounts that fill while the player plays, up to a limit, and are paid out whole to who buys them. The first one is the offshore account: bought out once,
/// it stays closed until its week is over, and a new week begins empty.
/// </summary>
public sealed partial class BankManager : ManagerSingleton<BankManager>
{
    const string OFFSHORE_IS_ACTIVE = "offshoreIsActive";
    const string RESET_OFFSHORE_ACCOUNT = "reset_offshore_account";
    const int DAYS_OF_A_WEEK = 7;

    public BanksConfig? config { get; private set; }
    public Dictionary<string, BankAccountConfig> bankAccountConfigsByName { get; } = [];

    /// <summary>The offshore account takes deposits this week. While it doesn't, no account does.</summary>
    public bool OffshoreIsActive { get; private set; }

    public override Steps PreInitialize()
    {
        bankAccountConfigsByName.Clear();
        config = ConfigManager.instance.GetConfig<BanksConfig>("config", "banks");
        if (config == null)
            Log.Error("Unable to load banks config.");
        foreach (var account in config?.accounts ?? [])
        {
            if (!bankAccountConfigsByName.TryAdd(account.name, account))
                Log.Error("There are two bank accounts named " + account.name + ".");
        }
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        RegisterCallbacks();
        OffshoreIsActive = UserManager.instance.GetFlag(OFFSHORE_IS_ACTIVE, GameMode.Default);
        TryReset();
    }

    protected override void TearDown() => UnregisterCallbacks();

    public bool IsEnabled() => config != null && PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    public BankAccountConfig? GetBankAccountConfig(string accountName) => bankAccountConfigsByName.GetValueOrDefault(accountName);

    public List<BankAccountConfig>? GetBankAccountConfigs() => config?.accounts;

    public string GetOffshoreAccountName() => GetOffshoreAccountConfig()?.name ?? "";

    public Dictionary<string, BigInteger>? GetBankAccounts(GameMode gameMode) =>
        UserManager.instance.GetUser(gameMode) is { } user ? user.bankAccounts ??= [] : null;

    public BigInteger GetBankAccountAmount(BankAccountConfig? account) =>
        account == null ? 0 : GetBankAccounts(account.gameMode)?.GetValueOrDefault(account.name) ?? 0;

    public BigInteger GetBankAccountAmount(string accountName) => GetBankAccountAmount(GetBankAccountConfig(accountName));

    public void SetBankAccountAmount(BankAccountConfig? account, BigInteger? amount)
    {
        if (account != null && amount is { } balance && GetBankAccounts(account.gameMode) is { } accounts)
            accounts[account.name] = account.limit > 0 && balance > account.limit ? account.limit : balance;
    }

    public void SetBankAccountAmount(string accountName, BigInteger? amount) => SetBankAccountAmount(GetBankAccountConfig(accountName), amount);

    /// <summary>How full an account is: 1 at its limit, 0 without one.</summary>
    public float GetNomalizedProgress(string accountName) =>
        GetBankAccountConfig(accountName) is { limit: var limit } account && limit > 0
            ? Math.Min(1, BigIntegerUtil.CalculatePercent(GetBankAccountAmount(account), limit, 4) / 100)
            : 0;

    // ---- Deposits and withdrawals ----

    /// <summary>Something happened that pays into the accounts.</summary>
    public void ProcessDeposits(BankDepositType type)
    {
        foreach (var account in config?.accounts ?? [])
            ProcessDeposit(account, type);
    }

    public void FirstTimeProgressLevelDeposit(int progressLevel)
    {
        if (GameManager.instance.gameMode != GameMode.UserEvent)
            ProcessDeposits(BankDepositType.FirstTimeProgressLevel);
    }

    public void AdViewSuccessDeposit(AdType type) =>
        ProcessDeposits(UserManager.instance.HasMadeAscension() ? BankDepositType.AscensionAdViewSuccess : BankDepositType.AdViewSuccess);

    public bool ProcessDeposit(BankAccountConfig account, BankDepositType type) =>
        account.GetBankDepositConfig(type) is { } deposit && ProcessDeposit(account, deposit.amount);

    public bool ProcessDeposit(string accountName, BigInteger? depositAmount) => ProcessDeposit(GetBankAccountConfig(accountName), depositAmount);

    /// <summary>Answers whether the account is open for deposits. What is above its limit is gone.</summary>
    public bool ProcessDeposit(BankAccountConfig? account, BigInteger? depositAmount)
    {
        if (!IsEnabled())
            return false;
        if (account == null || depositAmount is not { } amount)
        {
            Log.Warning($"BankManager: Unable to process deposit, {(account == null ? "bank account config" : "amount to deposit")} is null.");
            return false;
        }
        if (!account.IsActive() || amount <= 0 || !OffshoreIsActive)
            return false;
        var before = GetBankAccountAmount(account);
        SetBankAccountAmount(account, before + amount);
        if (account.name == BankAccountNames.BANKED_PREMIUM)
            UserManager.instance.ModifySavedStat(StatConstants.STAT_OFFSHORE_EARNED, amount, GameMode.Default);
        if (account.showToaster && before != account.limit && IsKnown())
        {
            var texts = LocalizationManager.instance;
            ToasterManager.instance.ShowToaster(ToasterType.BankDepositProcessed,
                texts.GetText("toaster_title_" + account.name), texts.GetText("toaster_description_" + account.name));
        }
        SessionManager.instance.SaveUser();
        return true;
    }

    public bool ProcessWithdrawal(string accountName, BigInteger? withdrawAmount) =>
        GetBankAccountConfig(accountName) is { } account && ProcessWithdrawal(account, withdrawAmount);

    /// <summary>Pays the amount out, or the whole balance for none, and answers whether there was anything.</summary>
    public bool ProcessWithdrawal(BankAccountConfig? account, BigInteger? withdrawAmount)
    {
        if (!IsEnabled())
            return false;
        if (string.IsNullOrEmpty(account?.resourceType))
        {
            Log.Warning($"BankManager: Unable to process withdrawal, {(account == null ? "bank account config" : "resource type")} is null.");
            return false;
        }
        var balance = GetBankAccountAmount(account);
        var amount = withdrawAmount is { } asked && asked < balance ? asked : balance;
        if (amount <= 0 || !ResourceManager.instance.ModifyResource(account.resourceType, amount))
            return false;
        SetBankAccountAmount(account, balance - amount);
        SessionManager.instance.SaveUser();
        return true;
    }

    // ---- The week of the offshore account ----

    public void ActiveOffshore(bool value)
    {
        if (OffshoreIsActive == value)
            return;
        OffshoreIsActive = value;
        UserManager.instance.SetFlag(OFFSHORE_IS_ACTIVE, value, GameMode.Default);
    }

    public bool OffshoreIsTimeToReset() => TimeManager.instance.serverTime >= GetResetTime();

    /// <summary>Begins a new week if the last one is over. Who is just buying the balance gets it first.</summary>
    public void TryReset()
    {
        if (GetOffshoreAccountConfig() == null || !OffshoreIsTimeToReset() || IAPManager.instance.HasPendingPurchase())
            return;
        OffshoreSetResetTime();
        ResetOffshoreAccount();
        SessionManager.instance.SaveUser();
    }

    /// <summary>The week ends on the account's day, at its hour, the next time that the clock shows both.</summary>
    public void OffshoreSetResetTime()
    {
        if (GetOffshoreAccountConfig() is not { } account)
        {
            Log.Warning("Bank account config is null or empty!");
            return;
        }
        var now = TimeHelper.GetServerDateTime();
        var reset = now.Date + account.resetHour.TimeOfDay;
        reset = reset.AddDays((account.GetDayOfWeekToReset() - now.DayOfWeek + DAYS_OF_A_WEEK) % DAYS_OF_A_WEEK);
        if (reset <= now)
            reset = reset.AddDays(DAYS_OF_A_WEEK);
        UserManager.instance.SetTimer(RESET_OFFSHORE_ACCOUNT, TimeUtil.ToUnixTimestamp(reset), GameMode.Default);
        ActiveOffshore(true);
    }

    public void ResetOffshoreAccount() => SetBankAccountAmount(GetOffshoreAccountConfig(), 0);

    /// <summary>Seconds until the next week begins. If that is now, it begins.</summary>
    public int TimeUnitlNextOffshoreAccountReset()
    {
        if (TimeHelper.GetTimeRemainingUntilEvent(GetResetTime()) < 1)
            TryReset();
        return TimeHelper.GetTimeRemainingUntilEvent(GetResetTime());
    }

    void RegisterCallbacks()
    {
        CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Add(FirstTimeProgressLevelDeposit);
        AdManager.OnAdViewSuccess.Add(AdViewSuccessDeposit);
    }

    void UnregisterCallbacks()
    {
        CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Remove(FirstTimeProgressLevelDeposit);
        AdManager.OnAdViewSuccess.Remove(AdViewSuccessDeposit);
    }

    BankAccountConfig? GetOffshoreAccountConfig() => config?.accounts.FirstOrDefault();

    /// <summary>The player has come far enough to have heard of the offshore account.</summary>
    bool IsKnown() => CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.Default) >= GetOffshoreAccountConfig()?.levelToUnlock;

    static int GetResetTime() => UserManager.instance.GetTimer(RESET_OFFSHORE_ACCOUNT, 0, GameMode.Default);
}
