namespace Quillfen;

/// <summary>On a tab of the missions, which is called like their type: a reward waits on the other page.</summary>
public sealed class ContractsTabNotificationDot : UINotificationDot
{
    protected override float GetProcessInterval() => 0.5f;

    protected override bool ShouldShowRedDot() => ContractsDialog.instance != null && ContractsDialog.instance.contractType != Object.Name
        && ContractsManager.instance.HasUnclaimedContracts(Object.Name);
}
