namespace Quillfen;

public enum BankDepositType
{
    None = 0,
    FirstTimeProgressLevel = 1,
    AdViewSuccess = 2,
    AscensionAdViewSuccess = 3,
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
}

public sealed class BankDepositConfig
{
    public BankDepositType type;
    public BigInteger amount;
}
