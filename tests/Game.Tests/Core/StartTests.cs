/*
 * Starts a fresh headless game, which must log no error and load as a new user.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class StartTests
{
    [Fact]
    public void A_new_player_starts_without_an_error()
    {
        using var game = new HeadlessGame();
        game.Start();
        Assert.Empty(game.Errors);
        Assert.Equal(LoadContext.NewUser, SessionManager.instance.loadContext);
    }
}
