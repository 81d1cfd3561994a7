namespace Quillfen;

/// <summary>A politician whom the player can collect.</summary>
public sealed class Politician
{
    /// <summary>The card that stands for the politician among the items.</summary>
    public ItemConfig? itemConfig;
}
