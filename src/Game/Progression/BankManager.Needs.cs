namespace Quillfen;

public sealed partial class BankManager
{
    /// <summary>Null for an account that there isn't.</summary>
    public BankAccountConfig? GetBankAccountConfig(string accountName) => null;

    /// <summary>The share of the account's limit that is in it.</summary>
    public float GetNomalizedProgress(string name) => 0;
}
