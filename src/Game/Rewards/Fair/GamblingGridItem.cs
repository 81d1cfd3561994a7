using System.Globalization;

namespace Quillfen;

/// <summary>
/// One game of the stall: its three best prizes with their odds, what it costs, and a button that rolls once. The chosen amount only says for how many rolls
/// the price is shown.
/// </summary>
public sealed class GamblingGridItem : RecipeGridItem
{
    const float FLY_UP_DELAY = 0.2f;

    public Image Icon = null!;

    /// <summary>What it pays in.</summary>
    public Image rewardIcon = null!;

    /// <summary>From the rarest prize on; what a game doesn't have stays blank.</summary>
    public Text[] Probability = [];
    public SceneObject textFlyUpHolder = null!;

    protected override int chosenAmount => GamblingManager.instance.craftAmount;

    protected override string amountKey => "gamble_recipe_amount";

    public override void Populate(CraftingRecipeConfig recipeConfig)
    {
        base.Populate(recipeConfig);
        titleLabel.Value = LocalizationManager.instance.GetText(recipeConfig.name);
        Icon.Sprite = SpriteManager.instance.GetSprite(SpriteManager.instance.GetSpriteName(recipeConfig.name));
        rewardIcon.Sprite = RewardHelper.GetRewardIcon(recipeConfig.rewards.FirstOrDefault()) ?? "";
        PopulateOdds(recipeConfig);
    }

    /// <summary>Rolls once. What an event's resource brings in that moment is what was won.</summary>
    public void OnCraftClick()
    {
        if (m_state != CraftingRecipeState.Craftable)
            return;
        BigInteger won = 0;
        void Count(BigInteger delta) => won += delta > 0 ? delta : 0;
        var changes = ResourceManager.instance.eventResourceModifiedCallbacks;
        changes.Add(Count);
        GamblingManager.instance.CraftRecipe(m_recipeConfig, 1);
        changes.Remove(Count);
        if (won <= 0)
            return;
        AudioManager.instance.Play("gain_money");
        UIFlyUp.CreateAndAttachBonus("+" + BigIntegerUtil.Abbreviate(won), textFlyUpHolder, SKColors.White, FLY_UP_DELAY, Vector2.Zero, rewardIcon.Sprite);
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
