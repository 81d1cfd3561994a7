namespace Quillfen;

/// <summary>
/// The raffle: recipes whose reward is left to chance. An event brings its own; in the campaign they stand among the recipes of the workshop. It opens with
/// the first visit to an event.
/// </summary>
public sealed partial class GamblingManager : RecipeManager<GamblingManager>
{
    /// <summary>A workshop alone is no raffle.</summary>
    public bool HasGames() => craftingRecipeConfigsByName.Values.Any(recipe => recipe.rewards.FirstOrDefault() is { type: RewardType.ResourceGambling });

    protected override CraftingConfig? LoadConfig() =>
        LoadModeConfig("crafting", template => template.GetGamblingConfig(), optionalInCampaign: true);
}
