namespace Quillfen;

/// <summary>Recipes, and for how many at once they are shown: what <see cref="RecipeDialog"/> needs of a <see cref="RecipeManager{T}"/>.</summary>
public interface IRecipeBook
{
    /// <summary>In the order of the config.</summary>
    Dictionary<string, CraftingRecipeConfig> craftingRecipeConfigsByName { get; }

    int craftAmount { get; }

    Callbacks craftAmountUpdatedCallbacks { get; }

    Callbacks recipeCraftedCallbacks { get; }

    void IncrementCraftAmount();
}
