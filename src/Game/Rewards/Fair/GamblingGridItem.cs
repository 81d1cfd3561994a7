using System.Globalization;

namespace Quillfen;

/// <summary>
/// One game of the stall: its three best prizes with their odds, what it costs, and a button that rolls once. The chosen amount only says for how many rolls
/// the price is shown.
/// </summary>
public sealed class GamblingGridItem : Component
{
    const float FLY_UP_DELAY = 0.2f;

    public Image Icon = null!;
    public Text titleLabel = null!;

    /// <summary>What it pays in.</summary>
    public Image rewardIcon = null!;

    /// <summary>From the rarest prize on; what a game doesn't have stays blank.</summary>
    public Text[] Probability = [];

    public SceneObject componentsPanel = null!;
    public CellList costGridItemLayout = null!;

    /// <summary>Says how many rolls the costs are for, or why there is none.</summary>
    public Text craftAmountLabel = null!;
    public Button craftButton = null!;
    public SceneObject textFlyUpHolder = null!;

    CraftingRecipeConfig? m_recipeConfig;
    CraftingRecipeState m_state;
    int m_craftAmount;

    public void Populate(CraftingRecipeConfig recipeConfig)
    {
        m_recipeConfig = recipeConfig;
        titleLabel.Value = LocalizationManager.instance.GetText(recipeConfig.name);
        Icon.Sprite = SpriteManager.instance.GetSprite(SpriteManager.instance.GetSpriteName(recipeConfig.name));
        rewardIcon.Sprite = RewardHelper.GetRewardIcon(recipeConfig.rewards.FirstOrDefault()) ?? "";
        PopulateOdds(recipeConfig);
        Refresh();
    }

    public void Refresh()
    {
        if (m_recipeConfig == null)
            return;
        RefreshState(m_recipeConfig);
        componentsPanel.SetActive(!IsLockedPanelVisible());
        costGridItemLayout.Fill(m_recipeConfig.costs ?? [], (CostGridItem cell, CostConfig cost) => cell.Populate(cost, m_craftAmount));
        craftAmountLabel.Value = m_state switch
        {
            CraftingRecipeState.Maxed => LocalizationManager.instance.GetText("investment_max"),
            CraftingRecipeState.PrereqsNotMet => LocalizationManager.instance.GetText("investment_locked"),
            _ => LocalizationManager.instance.GetText("gamble_recipe_amount", new() { ["amount"] = StringUtil.AddCommasAtThousands(m_craftAmount) }),
        };
        craftButton.Interactable = m_state == CraftingRecipeState.Craftable;
    }

    public bool IsLockedPanelVisible() => m_state is CraftingRecipeState.PrereqsNotMet or CraftingRecipeState.Maxed;

    /// <summary>Rolls once. What an event's resource brings in that moment is what was won.</summary>
    public void OnCraftClick()
    {
        if (m_recipeConfig == null || m_state != CraftingRecipeState.Craftable)
            return;
        BigInteger won = 0;
        void Count(BigInteger delta) => won += delta > 0 ? delta : 0;
        var changes = ResourceManager.instance.eventResourceModifiedCallbacks;
        changes.Add(Count);
        using (var roll = Transaction.TryBegin("Gamble"))
            roll?.Commit(() => GamblingManager.instance.CraftRecipe(m_recipeConfig, 1));
        changes.Remove(Count);
        if (won <= 0)
            return;
        AudioManager.instance.Play("gain_money");
        UIFlyUp.CreateAndAttachBonus("+" + BigIntegerUtil.Abbreviate(won), textFlyUpHolder, SKColors.White, FLY_UP_DELAY, Vector2.Zero, rewardIcon.Sprite);
    }

    void RefreshState(CraftingRecipeConfig recipe)
    {
        m_craftAmount = 0;
        if (!recipe.IsActive())
        {
            m_state = CraftingRecipeState.PrereqsNotMet;
            return;
        }
        var wanted = GamblingManager.instance.craftAmount;
        if (wanted == GamblingManager.CRAFT_MAX)
            wanted = Math.Max(CostHelper.MaxPurchasableFromCosts(recipe.costs), 1);
        m_craftAmount = Math.Max(Math.Min(wanted, RewardHelper.GetRewardsLimit(recipe.rewards)), 0);
        m_state = m_craftAmount < 1 ? CraftingRecipeState.Maxed
            : CostHelper.CanCoverCosts(recipe.costs, m_craftAmount) ? CraftingRecipeState.Craftable
            : CraftingRecipeState.CannotCoverCost;
    }

    /// <summary>Read as the roll reads them.</summary>
    void PopulateOdds(CraftingRecipeConfig recipe)
    {
        var options = GamblingRewardConfig.ReadAll(recipe.rewards.FirstOrDefault()?.parameters);
        for (var i = 0; i < Probability.Length; i++)
        {
            Probability[i].Value = i >= options.Count ? "" : LocalizationManager.instance.GetText("gamble_odds", new()
            {
                ["chance"] = (options[i].probability * 100).ToString("G7", CultureInfo.InvariantCulture) + "%",
                ["amount"] = options[i].resourceAmount.ToString(),
            });
        }
    }
}
