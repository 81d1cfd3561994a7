namespace Quillfen;

public sealed partial class RetirementManager
{
    /// <summary>Raised when banked prestige is paid without a retirement.</summary>
    public readonly Callbacks bankedPrestigeAppliedCallbacks = new();

    public bool initialized => false;

    /// <summary>A retirement would be worth it by now.</summary>
    public bool ShowRetireRedDot() => false;
}
