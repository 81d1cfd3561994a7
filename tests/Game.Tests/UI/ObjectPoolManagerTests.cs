using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class ObjectPoolManagerTests : IDisposable
{
    const string Coin = "MoneyFly";

    readonly HeadlessGame m_game = new HeadlessGame().Start();
    readonly SceneObject m_screen = new("screen");

    static ObjectPoolManager Pool => ObjectPoolManager.instance;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void What_rests_is_handed_out_before_anything_new_is_made()
    {
        var first = Pool.Get(Coin, m_screen)!;
        var second = Pool.Get(Coin, m_screen)!;
        Assert.NotSame(first, second);
        Pool.Release(second);
        Pool.Release(first);
        Assert.False(first.IsActive);
        Assert.Empty(m_screen.Children);

        Assert.Same(first, Pool.Get(Coin, m_screen));
        Assert.True(first.IsActive);
        Assert.Equal(1, Pool.cacheHits);

        second.Destroy(); // as it happens with a screen that it was lent to
        m_game.Wait(0.1);
        Assert.NotSame(second, Pool.Get(Coin));
        Assert.Equal(2, Pool.objectPool[Coin].Count);
    }

    [Fact]
    public void A_late_release_ends_only_its_own_use()
    {
        var coin = Pool.Get(Coin, m_screen)!;
        Pool.Release(coin, 1);
        m_game.Wait(0.5);
        Assert.True(coin.IsActive);
        Pool.Release(coin);
        Assert.Same(coin, Pool.Get(Coin, m_screen));
        m_game.Wait(1);
        Assert.True(coin.IsActive);

        Pool.Release(coin, 1);
        m_game.Wait(1.1);
        Assert.False(coin.IsActive);
    }

    [Fact]
    public void Objects_can_be_made_ready()
    {
        Pool.PreWarm(Coin, 3);
        Assert.Equal(3, Pool.objectPool[Coin].Count(item => !item.IsActive));
        Assert.Null(Pool.Get("no such template"));
    }
}
