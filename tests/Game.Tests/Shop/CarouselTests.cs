using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The wall of posters on top of the shop.</summary>
public sealed class CarouselTests : IDisposable
{
    /// <summary>Three posters; a turn from one to the next takes five frames, and the wall would turn by itself every ten seconds.</summary>
    const string CONFIG = """{ "scrollSpeed": 0.1, "interactionDelay": 30, "scrollDelay": 10, "itemWidth": 442, "items": ["crumb", "mug", "nobody", "rotating"] }""";

    const double FRAME = 1 / 60.0;

    readonly SmallShop m_shop = new(("carousel", CONFIG), ("shopscalableboxes", """{ "boxes": [{ "boxName": "rotating", "loopTime": 3600 }] }"""));
    readonly List<string> m_seen = [];

    public CarouselTests()
    {
        AnalyticsHelper.OnEvent.Add(Note);
        m_shop.Hold(100);
        m_shop.game.ShowPage("shop");
    }

    static Carousel Wall => ShopDialog.instance.carousel;

    static float Offset => -Wall.Content.Position.X / 442;

    public void Dispose()
    {
        AnalyticsHelper.OnEvent.Remove(Note);
        m_shop.Dispose();
    }

    [Fact]
    public void It_turns_from_poster_to_poster_and_on_to_the_first()
    {
        Assert.Equal((0, false), (Wall.currPosition, Wall.leftArrow.Interactable));
        Wall.OnRightClick();
        var way = Enumerable.Range(0, 5).Select(_ =>
        {
            m_shop.game.RunFrame(FRAME);
            return MathF.Round(Offset, 2);
        });
        Assert.Equal([0.2f, 0.4f, 0.6f, 0.8f, 1], way);
        Assert.Equal((1, true), (Wall.currPosition, Wall.leftArrow.Interactable));

        m_shop["crumb"].resourceCost = 12;
        Turn(Wall.OnRightClick);
        Assert.Equal("12", Wall.gridLayout.Object.Children[^1].GetComponent<ShopGridItem>()!.buyButton.price.text); // The first one, which comes next.
        Turn(Wall.OnRightClick);
        Assert.Equal((0, 0f), (Wall.currPosition, Offset));
        Turn(Wall.OnLeftClick);
        Assert.Equal(0, Wall.currPosition);
        Assert.Equal(["crumb", "mug", "rotating"], m_seen); // Each is told of once.

        m_shop.game.ShowPage("lobbies");
        m_shop.game.ShowPage("shop");
        Assert.Equal("crumb", m_seen[3]);
    }

    /// <summary>The first one hangs there twice. Its copy is made anew with each round, and would take the mark with it.</summary>
    [Fact]
    public void Tab_goes_along_the_posters_and_on_to_the_shelves()
    {
        var passed = new List<SceneObject?>();
        while (passed.Count < 30 && passed.LastOrDefault()?.Name != "buttonEnter")
        {
            m_shop.game.Press(Key.Tab);
            m_shop.game.Wait(0.5);
            passed.Add(m_shop.game.World.Input.Selected);
        }
        Assert.Equal("buttonEnter", passed[^1]?.Name);
        Assert.Equal(Wall.gridItems.Where(poster => poster.IsOnOffer()).Select(poster => poster.buyButton.Object),
            passed.Where(button => button?.Name == "buyButton" && Wall.Object.Holds(button)));
    }

    [Fact]
    public void It_rests_while_somebody_touches_it_and_for_a_while_after()
    {
        m_shop.game.WaitUntil(() => Wall.currPosition == 1);
        var middle = new System.Numerics.Vector2(Wall.Object.StageRect.MidX, Wall.Object.StageRect.MidY + 10);
        m_shop.game.PointerDown(middle);
        m_shop.game.Wait(25);
        Assert.Equal(1, Wall.currPosition);

        m_shop.game.PointerMove(middle with { X = middle.X - 20 });
        m_shop.game.PointerMove(middle with { X = middle.X - 200 });
        Assert.InRange(Offset, 1.3f, 1.6f); // It follows the finger.
        m_shop.game.PointerUp(middle with { X = middle.X - 200 });
        m_shop.game.Wait(1);
        Assert.Equal((2, nameof(ShopDialog)), (Wall.currPosition, m_shop.game.Page));
        m_shop.game.Wait(25);
        Assert.Equal(2, Wall.currPosition);
        m_shop.game.WaitUntil(() => Wall.currPosition == 0);

        m_shop.game.ShowPage("lobbies");
        m_shop.game.Wait(60);
        Assert.Equal(0, Wall.currPosition); // Nobody sees it there.
    }

    [Fact]
    public void What_is_over_is_taken_down_and_one_alone_doesnt_turn()
    {
        Turn(Wall.OnRightClick);
        ItemManager.instance.SetItemCount(ItemManager.instance.GetItemConfig("mug"), 2, applyEffect: true);
        m_shop.game.Wait(1.5);
        Assert.Equal((0, 2), (Wall.currPosition, Wall.dotsGridParent.Children.Count));

        m_shop["rotating"].hideInStore = m_shop["crumb"].alwaysVisible = true;
        m_shop["rotating"].prereqs = [new() { ["type"] = "disabled" }];
        m_shop.game.Wait(1.5);
        Assert.False(Wall.rightArrow.Object.ActiveSelf || Wall.dotsGridParent.ActiveSelf);
        m_shop.game.Wait(40);
        Assert.Equal(0f, Offset);

        foreach (var isOver in new[] { true, false })
        {
            m_shop["crumb"].prereqs = isOver ? m_shop["rotating"].prereqs : null;
            m_shop.game.Wait(1.5);
            Assert.Equal(!isOver, ShopDialog.instance.stall.IsActive);
        }
        Assert.Empty(m_shop.game.Errors);
    }

    [Fact]
    public void A_poster_sells()
    {
        m_shop.game.Tap("ShopGridItem/buyButton");
        Assert.True(m_shop.Answer(false));
        m_shop.game.Tap("ShopGridItem/buyButton");
        Assert.True(m_shop.Answer(true));
        Assert.Equal("90 0 3 0 0 0", m_shop.Purse);

        m_shop["crumb"].purchaseType = ShopItemPurchaseType.ContractGroup; // Another dialog sells, and one may look in as often as one likes.
        for (var visit = 0; visit < 2; visit++)
        {
            m_shop.game.Tap("ShopGridItem/buyButton");
            m_shop.game.Wait(0.5);
            Assert.Equal([nameof(ContractGroupPurchaseDialog)], m_shop.game.Dialogs);
            m_shop.game.CloseDialogs();
            m_shop.game.Wait(0.5);
        }
    }

    void Turn(Action click)
    {
        click();
        m_shop.game.Wait(0.5);
    }

    void Note(string table, Dictionary<string, object> values)
    {
        if (values.GetValueOrDefault("result") is "impression" && values["nav_element_name"] is "Featured Shop Item")
            m_seen.Add((string)values["sub_nav_element_name"]);
    }
}
