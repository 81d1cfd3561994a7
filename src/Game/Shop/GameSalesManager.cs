namespace Quillfen;

/// <summary>Sales with a date. None is on yet.</summary>
public sealed partial class GameSalesManager : ManagerSingleton<GameSalesManager>
{
    public bool IsSaleActive(string saleName) => false;

    /// <summary>Shows a sale between two scenes, and answers with its dialog; null without one.</summary>
    public BaseDialog? TryShowGameSalesDialogAsInterstitial(string trackingOrigin) => null;
}
