namespace Quillfen;

/// <summary>The bar at the top with what the player has. It isn't on the screen yet.</summary>
public sealed class PointsPanel : Component
{
    /// <summary>Equal to null while there is no bar.</summary>
    public static PointsPanel instance { get; private set; } = null!;

    public void AnimatePremiumCurrency()
    {
    }

    public void ReinitializeAdButton()
    {
    }
}
