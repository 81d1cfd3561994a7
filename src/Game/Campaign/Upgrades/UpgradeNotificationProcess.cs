namespace Quillfen;

/// <summary>Notices upgrades that have just come on offer, and puts them on the page. What was there from the beginning is no news.</summary>
public sealed class UpgradeNotificationProcess : BackgroundProcess
{
    /// <summary>Equal to null while nobody looks.</summary>
    public static UpgradeNotificationProcess instance { get; private set; } = null!;

    readonly HashSet<string> m_unlockedUpgrades = [];
    readonly List<UpgradeItemConfig> m_notifyUpgrades = [];
    bool m_upgradeProcessedOnce;

    /// <summary>After a reset of the upgrades all that are on offer are news.</summary>
    public void Reset()
    {
        m_unlockedUpgrades.Clear();
        m_notifyUpgrades.Clear();
    }

    protected override void OnCreate()
    {
        if (instance != null)
            Log.Warning("Multiple " + nameof(UpgradeNotificationProcess) + " instances detected.");
        else
            instance = this;
    }

    protected override void BackgroundThreadUpdate()
    {
        if (GameManager.IsReady() && UpgradeManager.instance.upgradeItemConfigs is { } upgrades)
        {
            foreach (var upgrade in upgrades.Where(UpgradeManager.instance.IsPurchasable))
            {
                if (m_unlockedUpgrades.Add(upgrade.name) && m_upgradeProcessedOnce)
                    m_notifyUpgrades.Add(upgrade);
            }
            m_upgradeProcessedOnce = true;
        }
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
