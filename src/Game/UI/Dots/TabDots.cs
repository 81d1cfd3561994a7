namespace Quillfen;

/// <summary>On the tab of the lobbies: a new one can be opened.</summary>
public sealed class InvestmentsNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => InvestmentsDialog.instance != null && InvestmentsDialog.instance.FindNewLobby() != null;
}

/// <summary>On the tab of the candidate: there is an election to begin or to win, or an event to look at.</summary>
public sealed class CandidateNotificationDot : UINotificationDot
{
    protected override float GetProcessInterval() => 1;

    protected override bool ShouldShowRedDot() => WaitsForPlayer(CandidateManager.instance) || UserEventInfoNotificationDot.HasNews();

    static bool WaitsForPlayer(CandidateManager candidate) => candidate.initialized && (candidate.candidateState == CandidateState.ElectionNotStarted
        || (candidate.candidateState == CandidateState.Active && candidate.electionProgressPercent >= 100));
}

/// <summary>On the tab of the upgrades: one can be bought, or a skill learned, or else there is a new secret one.</summary>
public sealed class AvailableUpgradeNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot()
    {
        if (!UpgradeManager.instance.initialized)
            return false;
        if (UpgradeManager.instance.upgradeItemConfigs?.Exists(CanBuy) == true)
            return true;
        return EndorsementManager.instance.IsReady()
            ? EndorsementManager.instance.CanSkillUpAnyEndorsement()
            : TrophyManager.instance.initialized && TrophyManager.instance.HasNewTrophies(TrophyType.SECRET_UPGRADE);
    }

    protected override void OnCreate() => UpgradeManager.instance.upgradePurchasedCallbacks.Add(OnUpgradePurchased);

    static bool CanBuy(UpgradeItemConfig upgrade) => !string.IsNullOrEmpty(upgrade.effectType) && !UpgradeManager.instance.HasCompletedUpgrade(upgrade.name)
        && PrerequisiteHelper.CheckPrerequisites(upgrade.prereqs) && ResourceManager.instance.HasResourceAmounts(upgrade.adjustedCost);

    void OnUpgradePurchased(UpgradeItemConfig upgrade) => m_forceProcessOnNextUpdate = true;
}

/// <summary>On the tab for all the rest: one of the buttons on that page has a dot.</summary>
public sealed class MoreNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => InventoryButtonNotificationDot.HasNews() || InboxButtonNotificationDot.HasNews()
        || RetireButtonNotificationDot.HasNews() || AscendButtonNotificationDot.HasNews() || MarravistaButtonNotificationDot.HasNews()
        || GameNewsButtonNotificationDot.HasNews();
}
