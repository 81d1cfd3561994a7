/*
 * Decides from its prereqs, anew at each call, whether a recipe is active.
 */
namespace Quillfen;

public sealed partial class CraftingRecipeConfig
{
    public bool IsActive() => PrerequisiteHelper.CheckPrerequisites(prereqs);
}
