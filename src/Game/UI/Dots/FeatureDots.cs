namespace Quillfen;

// The buttons of the features, beside the candidate and on the pages of the collections.

/// <summary>The account has just been opened, or it is full.</summary>
public sealed class BankAccountNotificationDot : UINotificationDot
{
    BankAccountButton? button;
    BankAccountConfig? accountConfig;

    protected override bool ShouldShowRedDot()
    {
        if (accountConfig != null && CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.None) == accountConfig.levelToUnlock
            && !TutorialManager.instance.IsTutorialFinished(TutorialName.BANK_ACCOUNT))
            return true;
        return button != null && BankManager.instance.GetNomalizedProgress(button.bankAccountName) >= 1;
    }

    protected override void OnCreate()
    {
        button = GetComponent<BankAccountButton>();
        accountConfig = BankManager.instance.GetBankAccountConfig("banked_premium");
    }
}

/// <summary>There are new missions, or a reward to claim.</summary>
public sealed class ContractsNotificationDot : UINotificationDot
{
    ContractsButton? button;

    protected override bool ShouldShowRedDot()
    {
        var contracts = ContractsManager.instance;
        return button != null && contracts.initialized && button.currentState == BehaviouralStatesButton.STATES.UNLOCKED
            && (contracts.ShowNotification || contracts.HasUnclaimedContracts());
    }

    protected override void OnCreate() => button = GetComponent<ContractsButton>();
}

public sealed class EndorsementButtonNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => EndorsementManager.instance.IsReady() && EndorsementManager.instance.CanSkillUpAnyEndorsement();
}

/// <summary>One of the skills that this button folds out can be learned.</summary>
public sealed class EndorsementShowHideButtonNotificationDot : UINotificationDot
{
    /// <summary>Set by the row that the button belongs to.</summary>
    public EndorsementConfig? config;

    protected override float GetProcessInterval() => 1;

    protected override bool ShouldShowRedDot() =>
        config != null && EndorsementManager.instance.IsReady() && EndorsementManager.instance.CanSkillUpEndorsement(config);
}

/// <summary>Nobody has explained the badges yet, or there is a new one.</summary>
public sealed class EpicBadgesNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => TrophyManager.instance.initialized
        && (!TutorialManager.instance.IsTutorialFinished(TutorialName.EPIC_BADGES) || TrophyManager.instance.HasNewTrophies(TrophyType.EPIC_BADGE));
}

public sealed class EventAchievementsButtonNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => TrophyManager.instance.initialized && TrophyManager.instance.HasNewTrophies(TrophyType.USER_EVENT_ACHIEVEMENT);
}

public sealed class SecretUpgradeButtonNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => TrophyManager.instance.initialized && TrophyManager.instance.HasNewTrophies(TrophyType.SECRET_UPGRADE);
}

/// <summary>A trophy's reward can be claimed.</summary>
public sealed class TrophiesButtonNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => TrophyManager.instance.initialized && TrophyManager.instance.HasUnclaimedTrophies(TrophyType.TROPHY);
}

/// <summary>A box can be drawn from.</summary>
public sealed class GachaBoxNotificationDot : UINotificationDot
{
    /// <summary>Set by the button whenever it looks for its box anew.</summary>
    public GachaBoxConfig? gachaBoxConfig;

    protected override bool ShouldShowRedDot() =>
        gachaBoxConfig != null && GachaBoxManager.instance.IsEnabled() && GachaBoxManager.instance.ShouldRedDot(gachaBoxConfig);
}

public sealed class GameSalesButtonNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => GameSalesManager.instance.HasClaimableRewards();
}

/// <summary>Somebody new waits to be met.</summary>
public sealed class PoliticianButtonNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => PoliticianManager.instance.IsPullPending();
}

/// <summary>Nobody has explained the event's board yet.</summary>
public sealed class ProgressionLeaderboardNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => ProgressionLeaderboardManager.instance.IsEnabledAndUnlocked()
        && GameManager.instance.gameMode == GameMode.UserEvent && !TutorialManager.instance.IsTutorialFinished(TutorialName.EVENT_PROGRESSION_LEADERBOARD);
}

/// <summary>An event is open, and the player hasn't looked yet.</summary>
public sealed class UserEventInfoNotificationDot : UINotificationDot
{
    public static bool HasNews() => UserEventManager.instance.initialized && UserEventManager.instance.ShowRedDot();

    protected override float GetProcessInterval() => 1;

    protected override bool ShouldShowRedDot() => HasNews();
}

public sealed class UserEventSalesNotificationDot : UINotificationDot
{
    protected override bool ShouldShowRedDot() => UserEventSalesManager.instance.active && UserEventSalesManager.instance.ShouldShowNotificationDot();
}
