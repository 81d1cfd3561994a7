namespace Quillfen;

public sealed partial class EnchantmentManager
{
    /// <summary>What a retirement does to the item that is worn.</summary>
    public Action? OnRetire => null;
}
