namespace Quillfen;

public sealed partial class MarravistaManager
{
    public bool initialized => false;

    /// <summary>The gift for signing in still waits for a player who has been here for a while.</summary>
    public bool ShouldShowLoginBonusRedDot() => false;

    public bool IsMButtonVisible() => false;

    public void ShowRegistrationBox()
    {
    }
}
