using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class PriceButtonTests : IDisposable
{
    readonly SmallStore m_store = new();

    public void Dispose() => m_store.Dispose();

    [Theory]
    [InlineData("Points 100", "Points", 100, "$100 button-green open")]
    [InlineData("Points 99", "Points", 100, "$100 button-disabled closed")]
    [InlineData("Premium 60", "Premium", 60, "60 button-gold open")]
    [InlineData("Premium 59", "Premium", 60, "60 button-disabled closed")]
    [InlineData("", "Premium", 0, "$Free button-green open")]
    public void A_price_button_shows_what_is_asked_and_opens_for_who_can_pay(string purse, string resource, int amount, string look)
    {
        m_store.Hold(purse);
        var button = Make();
        button.price = Price.Of(resource, amount);
        Assert.Equal(look, Look(button));
    }

    [Fact]
    public void A_price_button_hears_of_every_change_of_the_purse_but_opens_nothing_that_was_locked()
    {
        m_store.Hold("Points 10, medal 1");
        var money = Make();
        var medals = Make();
        money.price = Price.Of(ResourceType.POINTS, 100);
        medals.price = Price.Of([new() { type = CostType.Item, parameters = new() { ["name"] = "medal", ["count"] = 2 } }], 1);
        Assert.Equal(("$100 button-disabled closed", "2 button-disabled closed"), (Look(money), Look(medals)));

        ResourceManager.instance.ModifyResource(ResourceType.POINTS, 90);
        ItemManager.instance.AddItem("medal", 1, false);
        m_store.game.RunFrame(0.01);
        Assert.Equal(("$100 button-green open", "2 button-green open"), (Look(money), Look(medals)));

        // Another profile, without a word from anybody.
        m_store.user.resources![ResourceType.POINTS] = 5;
        m_store.game.RunFrame(0.01);
        Assert.Equal("$100 button-disabled closed", Look(money));

        money.Interactable = false;
        m_store.Hold("Points 100");
        m_store.game.RunFrame(0.01);
        Assert.Equal("$100 button-green closed", Look(money));
        money.Interactable = true;
        money.isBusy = true;
        Assert.Equal("$100 button-green closed", Look(money));
        money.isBusy = false;
        Assert.Equal("$100 button-green open", Look(money));
    }

    static PriceButton Make() => Template.Build("PriceButton", UIManager.instance.Object).GetComponent<PriceButton>()!;

    static string Look(PriceButton button) => $"{button.priceText.Value} {button.Target!.Sprite} {(button.IsInteractable ? "open" : "closed")}";
}
