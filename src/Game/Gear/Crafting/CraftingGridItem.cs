/*
 * Shows one workshop recipe as a card and lets the player make it. Populate fills the texts that
 * depend on the recipe alone, then the base class stores the recipe and calls Refresh, which
 * settles m_state and m_craftAmount before this class reads them. A click enters OnCraftClick,
 * which either crafts at once or puts a question through Ask. Both ways end in Craft, which leaves
 * the checks and the payment to CraftingManager and adds only sound and sparkle.
 */
namespace Quillfen;

/// <summary>A recipe of the workshop: this becomes that. One that isn't open yet says what it waits for.</summary>
public sealed class CraftingGridItem : RecipeGridItem
{
    const float PRESSED_SCALE = 0.95f;
    const float PRESS_TIME = 0.2f;

    public static class Events
    {
        /// <summary>Something was made, and what it was made of is gone.</summary>
        public static readonly Callbacks OnExchange = new();
    }

    public Text descriptionLabel = null!;
    public CellList rewardGridItemLayout = null!;

    /// <summary>In place of all else while nothing can be made.</summary>
    public SceneObject lockedPanel = null!;
    public Text lockedTitleLabel = null!;
    public Text lockedLabel = null!;

    /// <summary>What one could have.</summary>
    public Image lockedIcon = null!;

    /// <summary>
    /// May be CRAFT_MAX, which is -1 and no real count; the base class turns it into m_craftAmount.
    /// </summary>
    protected override int chosenAmount => CraftingManager.instance.craftAmount;

    protected override string amountKey => "crafting_recipe_amount";

    public override void Populate(CraftingRecipeConfig recipeConfig)
    {
        titleLabel.Value = lockedTitleLabel.Value = LocalizationManager.instance.GetCraftingRecipeName(recipeConfig.name);
        lockedIcon.Sprite = RewardHelper.GetRewardIcon(recipeConfig.rewards.FirstOrDefault()) ?? "";
        descriptionLabel.Value = Describe(recipeConfig);
        // Stores the recipe in m_recipeConfig and runs Refresh, so nothing that reads
        // m_recipeConfig may come before it.
        base.Populate(recipeConfig);
    }

    public override void Refresh()
    {
        // Has to run first, since it recalculates the state and amount used below. A locked or
        // maxed recipe comes out with an amount of 0.
        base.Refresh();
        rewardGridItemLayout.Fill(m_recipeConfig.rewards, (RewardGridItem cell, RewardConfig reward) => cell.Populate(reward, m_craftAmount));
        lockedPanel.SetActive(IsLockedPanelVisible());
        lockedLabel.Value = m_state switch
        {
            CraftingRecipeState.PrereqsNotMet => string.Join('\n', (m_recipeConfig.prereqs ?? []).Select(DescribePrereq)),
            CraftingRecipeState.Maxed => LocalizationManager.instance.GetText("crafting_recipe_maxed_out").ToUpperInvariant(),
            _ => "",
        };
    }

    /// <summary>Gold isn't spent, and nobody's whole store used up, without a question.</summary>
    public void OnCraftClick()
    {
        // The state is as old as the last Refresh, so this only stops obvious cases; CraftRecipe
        // checks everything again.
        if (m_state != CraftingRecipeState.Craftable)
            return;
        craftButton.Object.Scale = new(PRESSED_SCALE);
        craftButton.Object.ScaleTo(1, PRESS_TIME);
        var texts = LocalizationManager.instance;
        // Tested before the maximum, so a recipe that costs premium asks just the premium question
        // even when as many as possible are chosen.
        if (CostHelper.ContainsResourceCostType(m_recipeConfig.costs, ResourceType.PREMIUM))
        {
            Ask(texts.GetPrefixedText("CraftWithPremium", LocalizationPrefix.CONFIRM_MESSAGE));
        }
        else if (chosenAmount == CraftingManager.CRAFT_MAX)
        {
            // Names m_craftAmount because chosenAmount is only the marker -1 here.
            Ask(texts.GetPrefixedText("CraftMax", LocalizationPrefix.CONFIRM_MESSAGE, new()
            {
                ["recipe"] = titleLabel.Value,
                ["amount"] = StringUtil.AddCommasAtThousands(m_craftAmount),
            }));
        }
        else
        {
            Craft(m_craftAmount);
        }
    }

    void Ask(string question)
    {
        // Copied because Refresh can change m_craftAmount while the question is open. If 12 was
        // asked about and the card has since dropped to 9, accepting still tries 12, and
        // CraftRecipe refuses if that can't be paid.
        var count = m_craftAmount;
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = question,
            acceptButtonCallback = () =>
            {
                if (Craft(count))
                    Events.OnExchange.Raise();
            },
        }, ZararOdaState.CTA_Idle);
    }

    bool Craft(int count)
    {
        // A refusal returns before the sound and the effect, so these follow only a craft that
        // went through.
        if (!CraftingManager.instance.CraftRecipe(m_recipeConfig, count))
            return false;
        AudioManager.instance.Play("purchase_upgrade");
        // The effect needs the dialog's layer; a card outside a CraftingDialog crafts without it.
        if (Object.GetComponentInParent<CraftingDialog>() is { } dialog)
            PFXManager.instance.PlayOver(rewardGridItemLayout.Object, "star_burst", dialog.pfxLayer);
        return true;
    }

    /// <summary>What one of it takes and gives. A recipe may have words of its own.</summary>
    static string Describe(CraftingRecipeConfig recipe)
    {
        const string key = "crafting_recipe_description";
        var texts = LocalizationManager.instance;
        var ownKey = $"{key}_{recipe.name}";
        // For a recipe named "pin" the key crafting_recipe_description_pin wins if it has a text,
        // otherwise the general one serves.
        return texts.GetText(texts.HasText(ownKey) ? ownKey : key, new()
        {
            ["costs"] = CostHelper.LocalizeCosts(recipe.costs),
            ["rewards"] = RewardHelper.LocalizeRewards(recipe.rewards),
        });
    }

    /// <summary>
    /// Prerequisites already met stay in the list under another text, so the player sees what is
    /// left.
    /// </summary>
    static string DescribePrereq(Parameters prereq) => LocalizationManager.instance.GetText(
        PrerequisiteHelper.CheckPrerequisite(prereq) ? "crafting_recipe_prereq_met" : "crafting_recipe_prereq_not_met",
        new() { ["prereq"] = PrerequisiteHelper.LocalizePrerequisite(prereq).ToUpperInvariant() });
}
