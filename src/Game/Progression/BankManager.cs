namespace Quillfen;

/// <summary>The accounts that fill by themselves. None is open yet.</summary>
public sealed class BankManager : ManagerSingleton<BankManager>
{
    public void ProcessDeposit(string accountName, BigInteger depositAmount) => Log.Warning("There is no bank account " + accountName);

    /// <summary>Pays the amount out, or the whole balance for none.</summary>
    public void ProcessWithdrawal(string accountName, BigInteger? withdrawAmount) => Log.Warning("There is no bank account " + accountName);
}
