namespace Quillfen;

public sealed partial class MarravistaManager
{
    /// <summary>The game's number at the publisher.</summary>
    public long gameId => 0;

    /// <summary>Nobody has signed in.</summary>
    public bool isGuest => true;
    public long userId => 0;
    public string? authToken => null;

    /// <summary>The gift for signing in still waits for a player who has been here for a while.</summary>
    public bool ShouldShowLoginBonusRedDot() => false;

    public bool IsMButtonVisible() => false;

    public void ShowRegistrationBox()
    {
    }
}
