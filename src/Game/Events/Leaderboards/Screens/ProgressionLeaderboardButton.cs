/*
 * Keeps the button to the race hidden, locked or unlocked. Refresh picks the state from the
 * managers and then has it processed, where the overrides below set the text; OnClick goes by that
 * state to open the race or a notice.
 */
namespace Quillfen;

/// <summary>Leads to the race and says which place the player has. In an event its own board takes this place, where it has one.</summary>
public sealed class ProgressionLeaderboardButton : BehaviouralStatesButton
{
    static ProgressionLeaderboardManager manager => ProgressionLeaderboardManager.instance;

    public override void Refresh()
    {
        var eventBoard = LeaderboardV2Manager.instance;
        // All three must hold: an event board that is switched off, or closed to this player,
        // leaves the race button in place.
        var isReplaced = eventBoard.IsActive() && eventBoard.IsEventLeaderboardEnable() && eventBoard.IsEligible();
        if (!manager.IsEnabled() || isReplaced)
            Hide();
        else if (manager.IsUnlocked())
            Unlock();
        else
            Lock();
        ProcessCurrentState();
    }

    public override void OnClick()
    {
        // Asked again, since the feature may have been turned off after the last Refresh.
        if (!manager.IsEnabled())
            return;
        // The cheater notice is reached only while the button isn't unlocked.
        if (currentState == STATES.UNLOCKED)
            DialogHelper.Open<ProgressionLeaderboardProfileDialog>(dialog => dialog.Populate("FeatureButton"));
        else if (UserManager.instance.IsCheater())
            ProgressionLeaderboardManager.DisplayCheaterDialog();
        else
            manager.DisplayFeatureLockedDialog();
    }

    protected override void ProcessHiden()
    {
        labelText = "";
        base.ProcessHiden();
    }

    protected override void ProcessUnlocked()
    {
        Object.SetActive(true);
        labelText = LeaderboardTexts.GetButtonText(manager.isWaitingForLatestPosition, manager.GetLoggedInUserPosition());
    }
}
