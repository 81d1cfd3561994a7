/*
 * Disables itself at every refresh, and a click on it does nothing.
 */
namespace Quillfen;

/// <summary>Opens the missions.</summary>
public sealed partial class ContractsButton : BehaviouralStatesButton
{
    public override void Refresh() => Disable();

    public override void OnClick()
    {
    }
}
