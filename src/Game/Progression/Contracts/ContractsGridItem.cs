/*
 * Displays a mission as a row and connects the shared goal row to it. Populate stores the mission
 * and calls Refresh, which does nothing until there is one. The base class reaches the mission
 * through entry, while claims go to ContractsManager and counters are looked up in the open
 * dialog.
 */
namespace Quillfen;

/// <summary>A mission in the list.</summary>
public sealed class ContractsGridItem : GoalGridItem
{
    public Image contractIcon = null!;
    public Text contractName = null!;
    public Text contractDesc = null!;
    public Text contractTier = null!;

    public ContractEntry? mission { get; private set; }

    protected override GoalEntry? entry => mission;

    public void Populate(ContractEntry contract)
    {
        mission = contract;
        Refresh();
    }

    public override void Refresh()
    {
        if (mission is not { } contract)
            return;
        contractIcon.Sprite = SpriteManager.instance.GetTrophyIcon(contract.name);
        contractName.Value = contract.GetLocalizedTitle().ToUpperInvariant();
        contractDesc.Value = contract.GetLocalizedDescription();
        // A secret mission of three tiers shows no count until it is completed; one with a single
        // tier never does.
        contractTier.Value = contract.GetMaxTier() > 1 && (!contract.secret || contract.IsCompleted()) ? CountTiers(contract) : "";
        ShowProgress(contract);
        ShowReward(contract, paysByItself: false);
    }

    protected override bool Claim() => ContractsManager.instance.ClaimContract(mission);

    protected override SceneObject? FindCounter(string icon) => ContractsDialog.instance == null ? null : ContractsDialog.instance.FindCounter(icon);
}
