using System.Numerics;
using Bandwagon.Engine;
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>A shopping trip, tap by tap.</summary>
[Collection("World")]
public sealed class ShopTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    private static int Gold => int.Parse(ResourceManager.instance.GetResourceAmount(ResourceType.PREMIUM).ToString());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_player_buys_gold_spends_it_and_thinks_better_of_things()
    {
        Enter();
        Open("HardCurrencyGroupPanel");
        foreach (var (answer, gold) in new[] { ("failButton", 0), ("cancelButton", 0), ("storeBuyButton", 75) })
        {
            TapPrice("piggy_bank");
            Tap("StoreSheet/" + answer);
            Assert.Equal(gold, Gold);
        }
        TapPrice("piggy_bank"); // It rests.
        Assert.True(StoreSheet.instance == null);

        Open("PermanentGroupPanel");
        foreach (var (answer, gold) in new[] { ("cancelButton", 75), ("acceptButton", 15) })
        {
            TapPrice("Desk");
            Tap("FancyConfirmDialog/" + answer);
            Assert.Equal((gold, gold == 15), (Gold, ItemManager.instance.HasItem("Desk")));
        }

        Open("HardCurrencyGroupPanel");
        TapPrice("pocket_money");
        _game.Quit().Wait(60);
        Enter();
        Assert.Equal((15, true), (Gold, ItemManager.instance.HasItem("Desk")));
        Assert.Empty(_game.Errors);
    }

    private void Enter()
    {
        _game.Start();
        Tap("shopNav");
    }

    private void Tap(string name)
    {
        _game.Tap(name);
        _game.Wait(1.5);
    }

    private void Open(string banner)
    {
        var button = ShopDialog.instance.GetShopGroupGridItemByName(banner)!;
        if (button.IsOpen())
            Tap(button.buttonEnter.Object);
        Tap(button.buttonEnter.Object);
    }

    private void TapPrice(string item) => Tap(_game.World.FindAll<ShopOfferGridItem>().Single(cell => cell.config.name == item).buttonBuy.Object);

    private void Tap(SceneObject target)
    {
        _game.Tap(new Vector2((target.StageRect.Left + target.StageRect.Right) / 2, (target.StageRect.Top + target.StageRect.Bottom) / 2));
        _game.Wait(1.5);
    }
}
