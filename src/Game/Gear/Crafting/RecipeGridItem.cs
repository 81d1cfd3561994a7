namespace Quillfen;

/// <summary>A recipe as a card: what so many of it take, and a button that is open while the player can pay.</summary>
public abstract class RecipeGridItem : Component
{
    public Text titleLabel = null!;
    public SceneObject componentsPanel = null!;
    public CellList costGridItemLayout = null!;

    /// <summary>For how many the costs are, or why there is none.</summary>
    public Text craftAmountLabel = null!;
    public Button craftButton = null!;

    protected CraftingRecipeConfig m_recipeConfig { get; private set; } = new();

    protected CraftingRecipeState m_state { get; private set; }

    /// <summary>As many as were chosen, or as there is room for.</summary>
    protected int m_craftAmount { get; private set; }

    /// <summary>The amount that the player has chosen.</summary>
    protected abstract int chosenAmount { get; }

    /// <summary>The text with the amount in it.</summary>
    protected abstract string amountKey { get; }

    public virtual void Populate(CraftingRecipeConfig recipeConfig)
    {
        m_recipeConfig = recipeConfig;
        Refresh();
    }

    public virtual void Refresh()
    {
        RefreshState();
        componentsPanel.SetActive(!IsLockedPanelVisible());
        costGridItemLayout.Fill(m_recipeConfig.costs ?? [], (CostGridItem cell, CostConfig cost) => cell.Populate(cost, m_craftAmount));
        craftAmountLabel.Value = m_state switch
        {
            CraftingRecipeState.Maxed => LocalizationManager.instance.GetText("investment_max"),
            CraftingRecipeState.PrereqsNotMet => LocalizationManager.instance.GetText("investment_locked"),
            _ => LocalizationManager.instance.GetText(amountKey, new() { ["amount"] = StringUtil.AddCommasAtThousands(m_craftAmount) }),
        };
        craftButton.Interactable = m_state == CraftingRecipeState.Craftable;
    }

    public bool IsLockedPanelVisible() => m_state is CraftingRecipeState.PrereqsNotMet or CraftingRecipeState.Maxed;

    void RefreshState()
    {
        m_craftAmount = 0;
        if (!m_recipeConfig.IsActive())
        {
            m_state = CraftingRecipeState.PrereqsNotMet;
            return;
        }
        var wanted = chosenAmount == CraftingManager.CRAFT_MAX ? Math.Max(CostHelper.MaxPurchasableFromCosts(m_recipeConfig.costs), 1) : chosenAmount;
        m_craftAmount = Math.Max(Math.Min(wanted, m_recipeConfig.GetLimit()), 0);
        m_state = m_craftAmount < 1 ? CraftingRecipeState.Maxed
            : CostHelper.CanCoverCosts(m_recipeConfig.costs, m_craftAmount) ? CraftingRecipeState.Craftable
            : CraftingRecipeState.CannotCoverCost;
    }
}
