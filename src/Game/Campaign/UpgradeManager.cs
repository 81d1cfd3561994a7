namespace Quillfen;

/// <summary>What the player buys once and keeps. Nothing is on offer yet.</summary>
public sealed partial class UpgradeManager : ManagerSingleton<UpgradeManager>
{
    public bool HasCompletedUpgrade(string upgradeName) => UserManager.instance.GetUser(GameMode.None)?.upgrades?.GetValueOrDefault(upgradeName) > 0;

    public bool BoughtAllUpgrades() => false;
}
