/*
 * Passes upgrades from a background check to the upgrades page in two steps.
 * BackgroundThreadUpdate queues what is purchasable but not yet listed by the dialog, then
 * MainThreadUpdate hands the queue to PushNewUpgrade and empties it.
 * UpgradeManager.ResetAppliedUpgrades calls Reset to drop what is still waiting.
 */
namespace Quillfen;

/// <summary>Notices upgrades that have come on offer, and puts them on their page.</summary>
public sealed class UpgradeNotificationProcess : BackgroundProcess
{
    /// <summary>Equal to null while nobody looks.</summary>
    public static UpgradeNotificationProcess instance { get; private set; } = null!;

    readonly List<UpgradeItemConfig> m_notifyUpgrades = [];

    public void Reset() => m_notifyUpgrades.Clear();

    protected override void OnCreate()
    {
        if (instance != null)
            Log.Warning("Multiple " + nameof(UpgradeNotificationProcess) + " instances detected.");
        else
            instance = this;
    }

    protected override void BackgroundThreadUpdate()
    {
        // An upgrade queued by two passes still gets one row, as PushNewUpgrade skips names
        // already on the page.
        if (GameManager.IsReady() && UpgradesDialog.instance != null && UpgradeManager.instance.upgradeItemConfigs is { } upgrades)
            m_notifyUpgrades.AddRange(upgrades.Where(upgrade => !UpgradesDialog.instance.IsUpgradeGridItem(upgrade.name) && UpgradeManager.instance.IsPurchasable(upgrade)));
        base.BackgroundThreadUpdate();
    }

    protected override void MainThreadUpdate()
    {
        if (m_notifyUpgrades.Count == 0)
            return;
        if (UpgradesDialog.instance != null)
            m_notifyUpgrades.ForEach(UpgradesDialog.instance.PushNewUpgrade);
        m_notifyUpgrades.Clear();
    }
}
