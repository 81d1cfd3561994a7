namespace Quillfen;

/// <summary>Offers a sponsor's film.</summary>
public sealed partial class AdButton : Component
{
    /// <summary>The offers have changed: it looks for its own anew.</summary>
    public void ReinitializeOnNextUpdate()
    {
    }
}
