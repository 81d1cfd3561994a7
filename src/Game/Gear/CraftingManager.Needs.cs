namespace Quillfen;

/// <summary>Makes things of other things. There are no recipes yet.</summary>
public sealed partial class CraftingManager : ManagerSingleton<CraftingManager>
{
    public Dictionary<string, CraftingRecipeConfig>? craftingRecipeConfigsByName => null;

    public bool IsEnabled() => false;

    public bool CraftRecipe(CraftingRecipeConfig recipe, int count) => false;
}

public sealed partial class CraftingRecipeConfig
{
    public bool IsActive() => PrerequisiteHelper.CheckPrerequisites(prereqs);
}
