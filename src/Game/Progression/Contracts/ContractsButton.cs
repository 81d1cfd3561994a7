/*
 * Derives the button's state from the missions' readiness and the player's highest campaign level.
 * Refresh chooses hidden, locked or unlocked and then has the state processed; OnClick acts on the
 * state chosen last.
 */
namespace Quillfen;

/// <summary>Opens the missions, for those who have come far enough.</summary>
public sealed class ContractsButton : BehaviouralStatesButton
{
    public override void Refresh()
    {
        var contracts = ContractsManager.instance;
        // With an unlock level of 5, level 4 locks and level 5 unlocks. A missing config unlocks
        // too, as a comparison with null is false.
        if (!contracts.initialized)
            Hide();
        else if (CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.Default) < contracts.config?.contractsUnlockLevel)
            Lock();
        else
            Unlock();
        ProcessCurrentState();
    }

    public override void OnClick()
    {
        switch (currentState)
        {
            // Asked again because the state dates from the last Refresh.
            case STATES.UNLOCKED when ContractsManager.instance.initialized:
                DialogHelper.Open<ContractsDialog>(dialog => dialog.Populate(ContractType.DAILY));
                AnalyticsHelper.TrackNavActionEvent("main_menu", "main_menu", "daily", "open", null);
                break;
            case STATES.LOCKED:
                TellWhatUnlocks("ContractsLocked", ContractsManager.instance.config?.contractsUnlockLevel ?? 0);
                break;
        }
    }
}
