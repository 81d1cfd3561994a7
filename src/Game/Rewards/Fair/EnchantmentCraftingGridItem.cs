/*
 * Shows the worn event item with its level, costs and reward, and lets the player pay to raise it;
 * with nothing worn, another panel leads to the box. Refresh does the work in a fixed order:
 * panels, then m_costs, then m_state, which decides the texts and the button. It runs when the
 * card is enabled, after a click on the craft button and, once Populate has subscribed, on each
 * exchange.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>The first card of the workshop in an event: raises what the candidate wears, or leads to the wardrobe.</summary>
public sealed class EnchantmentCraftingGridItem : Component
{
    const string MAXLELVEL_LABEL_ENCHANTMENT = "enchantment_maxlevelitem_crafting";

    /// <summary>Holds the text of the level, which bounces with each new one.</summary>
    public SceneObject equipedItemLevel = null!;
    [Missing("Text Components is null")]
    public Text levelText = null!;
    public Animator TextLevelAnimator = null!;

    /// <summary>Flashes when it is switched on.</summary>
    [Missing("DianmicBackground gameobject its not referenced")]
    public SceneObject DinamicBackground = null!;

    public SceneObject componentsPanel = null!;
    public SceneObject infoPanel = null!;
    public SceneObject noEquippedPanel = null!;

    public CellList costGridItemLayout = null!;
    public EnchantmentRewardGridItem rewardGridItem = null!;

    public Text titleLabel = null!;
    public Text descriptionLabel = null!;
    public Text craftAmountLabel = null!;
    public Button craftButton = null!;
    public Text notEquippeddLabel = null!;
    public Text notEquippedButtonLabel = null!;

    CraftingRecipeState m_state;
    /// <summary>
    /// As of the last Refresh with an item worn. The click passes this same list to LevelUpItem, so
    /// the player pays what the card shows.
    /// </summary>
    List<CostConfig> m_costs = [];

    static EnchantmentManager enchantment => EnchantmentManager.instance;

    public void Populate()
    {
        // An exchange elsewhere can change what the player can afford here.
        CraftingGridItem.Events.OnExchange.Add(Refresh);
        Refresh();
    }

    public void Refresh()
    {
        var item = enchantment.equipedItem;
        componentsPanel.SetActive(item != null);
        infoPanel.SetActive(item != null);
        equipedItemLevel.SetActive(item != null);
        noEquippedPanel.SetActive(item == null);
        notEquippeddLabel.Value = LocalizationManager.instance.GetText("notequipped_label");
        notEquippedButtonLabel.Value = LocalizationManager.instance.GetText("notequipped_button");
        // The old costs and state stay, but the panels that show them are hidden.
        if (item == null)
            return;
        // Must come before GetState, which checks whether these costs can be covered.
        m_costs = enchantment.CalculateCost();
        m_state = GetState(item);
        costGridItemLayout.Fill(m_costs, (CostGridItem cell, CostConfig cost) => cell.Populate(cost, 1), cost => cost.parameters.Written("resourceType") ?? "");
        rewardGridItem.Populate();
        RefreshInfoPanel();
    }

    public void OnCraftClick()
    {
        if (enchantment.LevelUpItem(m_costs))
        {
            AudioManager.instance.Play("rank_up");
            // It flashes on being switched on, so it has to go off first to flash again.
            DinamicBackground.SetActive(false);
            DinamicBackground.SetActive(true);
            TextLevelAnimator.Play("EnchantmentCraftingLevelText");
        }
        // Also after a failed attempt, so that the button and the costs match what the player has
        // now.
        Refresh();
    }

    public void OpenEnchantmentWindow()
    {
        if (GachaBoxManager.instance.GetGachaBoxConfig(0) is { } box)
            GachaBoxInfoDialog.Open(box.name, null);
    }

    protected override void OnEnable() => Refresh();

    /// <summary>What an empty box gives has no highest level.</summary>
    CraftingRecipeState GetState(GachaBoxItemConfig item)
    {
        // The highest level is checked before the costs: with a max_level of 10, an item at level
        // 10 is Maxed however rich the player is, and at level 9 the costs decide. An item that
        // the first box doesn't list skips this check.
        if (GachaBoxManager.instance.GetGachaBoxConfig(0)?.GetBoxItemConfig(item.name) is { } boxItem && enchantment.GetLevelForEquippedItem() >= boxItem.max_level)
            return CraftingRecipeState.Maxed;
        return CostHelper.CanCoverCosts(m_costs, 1) ? CraftingRecipeState.Craftable : CraftingRecipeState.CannotCoverCost;
    }

    void RefreshInfoPanel()
    {
        var texts = LocalizationManager.instance;
        titleLabel.Value = texts.GetItemName(enchantment.GetItemName());
        descriptionLabel.Value = texts.GetText("enchantment_recipe_description");
        craftAmountLabel.Value = texts.GetText("level_up");
        // Off both at the highest level and when the costs can't be covered.
        craftButton.Interactable = m_state == CraftingRecipeState.Craftable;
        levelText.Value = m_state == CraftingRecipeState.Maxed
            ? texts.GetText(MAXLELVEL_LABEL_ENCHANTMENT)
            : texts.GetText("enchantment_level", new() { ["level"] = enchantment.GetLevelForEquippedItem().ToString(CultureInfo.InvariantCulture) }).ToUpperInvariant();
    }
}
