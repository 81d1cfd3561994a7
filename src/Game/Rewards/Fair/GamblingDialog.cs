namespace Quillfen;

/// <summary>The raffle stall of a fair: what can be won, how likely, and for how much.</summary>
public sealed class GamblingDialog : RecipeDialog
{
    protected override IRecipeBook recipes => GamblingManager.instance;
}
