namespace Quillfen;

/// <summary>How a recipe stands for the player.</summary>
public enum CraftingRecipeState
{
    None = 0,
    Craftable = 1,
    PrereqsNotMet = 2,
    CannotCoverCost = 3,

    /// <summary>There is no room for any more of it.</summary>
    Maxed = 4,
}
