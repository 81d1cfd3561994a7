using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class StartTests
{
    [Fact]
    public void A_new_player_starts_without_an_error()
    {
        using var game = new TestGame();
        game.Start();
        Assert.Empty(TestGame.Errors);
        Assert.Equal(LoadContext.NewUser, SessionManager.instance.loadContext);
    }
}
