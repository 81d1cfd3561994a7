namespace Quillfen;

/// <summary>A mission in the list.</summary>
public sealed class ContractsGridItem : GoalGridItem
{
    public Image contractIcon = null!;
    public Text contractName = null!;
    public Text contractDesc = null!;
    public Text contractTier = null!;

    ContractEntry? m_entry;

    protected override GoalEntry? entry => m_entry;

    public void Populate(ContractEntry contract)
    {
        m_entry = contract;
        Refresh();
    }

    public override void Refresh()
    {
        if (m_entry is not { } contract)
            return;
        contractIcon.Sprite = SpriteManager.instance.GetTrophyIcon(contract.name);
        contractName.Value = contract.GetLocalizedTitle().ToUpperInvariant();
        contractDesc.Value = contract.GetLocalizedDescription();
        contractTier.Value = contract.GetMaxTier() > 1 && (!contract.secret || contract.IsCompleted()) ? CountTiers(contract) : "";
        ShowProgress(contract);
        ShowReward(contract, paysByItself: false);
    }

    protected override bool Claim() => ContractsManager.instance.ClaimContract(m_entry);

    protected override SceneObject? FindCounter(string icon) => ContractsDialog.instance == null ? null : ContractsDialog.instance.FindCounter(icon);
}
