/*
 * Names how a recipe can stand; an unset value reads None.
 */
namespace Quillfen;

public enum CraftingRecipeState
{
    None = 0,
    Craftable = 1,
    PrereqsNotMet = 2,
    CannotCoverCost = 3,
    Maxed = 4,
}
