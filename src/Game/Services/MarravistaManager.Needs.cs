namespace Quillfen;

public sealed partial class MarravistaManager
{
    /// <summary>The gift for signing in still waits for a player who has been here for a while.</summary>
    public bool ShouldShowLoginBonusRedDot() => false;
}
