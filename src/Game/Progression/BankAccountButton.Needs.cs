/*
 * Keeps the button disabled at each refresh and lets a click do nothing.
 */
namespace Quillfen;

/// <summary>Opens a bank account's dialog.</summary>
public sealed partial class BankAccountButton : BehaviouralStatesButton
{
    public string bankAccountName = "";

    public override void Refresh() => Disable();

    public override void OnClick()
    {
    }
}
