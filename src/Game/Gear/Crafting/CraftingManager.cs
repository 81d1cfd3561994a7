namespace Quillfen;

/// <summary>The workshop: this becomes that. An event may bring recipes of its own.</summary>
public sealed class CraftingManager : RecipeManager<CraftingManager>
{
    protected override CraftingConfig? LoadConfig() => LoadModeConfig("crafting", template => template.GetCraftingConfig());
}
