namespace Quillfen;

public sealed partial class AscensionManager
{
    public bool initialized => false;

    /// <summary>The next great new beginning is open to the player now.</summary>
    public bool CanAscend() => false;
}
