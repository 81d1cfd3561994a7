namespace Quillfen;

public sealed partial class GachaBoxManager
{
    public bool IsEnabled() => false;

    /// <summary>The player can draw from the box now.</summary>
    public bool ShouldRedDot(GachaBoxConfig boxConfig) => false;
}
