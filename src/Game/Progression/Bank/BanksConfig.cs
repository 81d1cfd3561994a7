namespace Quillfen;

public enum BankDepositType
{
    None = 0,
    FirstTimeProgressLevel = 1,
    AdViewSuccess = 2,
    AscensionAdViewSuccess = 3,
}

/// <summary>Accounts that the game calls by their name.</summary>
public static class BankAccountNames
{
    public const string BANKED_PREMIUM = "banked_premium";
}

/// <summary>The accounts that fill by themselves. The first is the offshore account.</summary>
public sealed class BanksConfig
{
    public List<Parameters>? prereqs;
    public List<BankAccountConfig> accounts = [];
}

public sealed class BankAccountConfig
{
    public string name = "";
    /// <summary>What the balance is paid out in.</summary>
    public string resourceType = "";
    /// <summary>The highest balance; 0 for any.</summary>
    public BigInteger limit;
    public GameMode gameMode;
    public bool showToaster;
    /// <summary>0 is Sunday.</summary>
    public int dayOfTheWeekToReset;
    public int levelToUnlock;
    public int minAmountGoldToPurchase;
    /// <summary>The time of day, UTC, of the reset; the date doesn't count.</summary>
    public DateTime resetHour;
    /// <summary>The purchase that pays the balance out.</summary>
    public string? iapBundleName;
    public List<Parameters>? prereqs;
    public List<BankDepositConfig> deposits = [];

    /// <summary>It takes deposits.</summary>
    public bool IsActive() => PrerequisiteHelper.CheckPrerequisites(prereqs);

    public BankDepositConfig? GetBankDepositConfig(BankDepositType type) => deposits.Find(deposit => deposit.type == type);

    /// <summary>Sunday, unless it names another day.</summary>
    public DayOfWeek GetDayOfWeekToReset() => dayOfTheWeekToReset is > 0 and < 7 ? (DayOfWeek)dayOfTheWeekToReset : DayOfWeek.Sunday;

    public IAPBundleConfig? GetIAPBundleConfig() => string.IsNullOrEmpty(iapBundleName) ? null : IAPManager.instance.GetBundleConfig(iapBundleName);

    /// <summary>Whole percent of the limit that so much is, 100 at most; 0 where there is no limit.</summary>
    public int GetPercent(BigInteger balance) => limit <= 0 ? 0 : balance >= limit ? 100 : BigInteger.ToInt32(balance * 100 / limit);
}

public sealed class BankDepositConfig
{
    public BankDepositType type;
    public BigInteger amount;
}
