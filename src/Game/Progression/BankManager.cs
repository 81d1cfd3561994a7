namespace Quillfen;

/// <summary>The accounts that fill by themselves. None is open yet.</summary>
public sealed partial class BankManager : ManagerSingleton<BankManager>
{
    /// <summary>Answers whether the account took it.</summary>
    public bool ProcessDeposit(string accountName, BigInteger depositAmount) => Refuse(accountName);

    /// <summary>Pays the amount out, or the whole balance for none, and answers whether it did.</summary>
    public bool ProcessWithdrawal(string accountName, BigInteger? withdrawAmount) => Refuse(accountName);

    static bool Refuse(string accountName)
    {
        Log.Warning("There is no bank account " + accountName);
        return false;
    }
}
