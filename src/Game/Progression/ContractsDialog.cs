namespace Quillfen;

/// <summary>The missions of the day and of the week. They have no screen yet.</summary>
public sealed class ContractsDialog : Component
{
    /// <summary>Equal to null while the dialog is closed.</summary>
    public static ContractsDialog instance { get; private set; } = null!;

    public void AnimateContractCurrency()
    {
    }
}
