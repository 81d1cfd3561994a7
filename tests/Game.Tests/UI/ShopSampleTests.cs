/*
 * Plays the gallery shop dialog in a headless game: one test buys through a button and reads
 * states and prices, the other calls the buy handler three times within one frame. xUnit makes a
 * new instance of the class for each test, so each has a started game of its own, disposed
 * afterwards. Both tests stack the dialog, call Populate and wait before they read or buy
 * anything.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The dialog that others are copied from, in the running game: tabs, a list that scrolls, and prices.</summary>
public sealed class ShopSampleTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void One_class_and_one_template_each_make_a_shop_that_sells()
    {
        ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, 300);
        var dialog = DialogManager.instance.StackDialog<GalleryShopDialog>()!;
        dialog.Populate();
        m_game.Wait(1);
        PriceButton Button(string item) => dialog.goods.CellOf<GalleryShopGridItem>(ItemManager.instance.GetItemConfig(item)!)!.buyButton;
        bool[] Open() => [Button("ChiefOfStaff").IsInteractable, Button("DiamondSponsor").IsInteractable, Button("PermanentCandidateAutoElect").IsInteractable];
        Assert.Equal([true, true, false], Open());

        // The window ends where the stage does, and the list in it scrolls.
        var (window, list) = (dialog.frame!.Object.Find("window")!, dialog.goods.Object);
        Assert.InRange(window.StageRect.Bottom, 900, 950);
        Assert.True(list.Height < list.Find("content")!.Height);

        var bought = Button("ChiefOfStaff");
        bought.Click();
        m_game.Wait(0.1);
        // DiamondSponsor closes as well, although only ChiefOfStaff was bought.
        Assert.Equal([false, false, false], Open());
        Assert.Equal((Price.owned, 1), (bought.price, ItemManager.instance.GetItemCount("ChiefOfStaff")));

        dialog.tabs.Chosen = ResourceType.POINTS;
        // Choosing another tab keeps the cell and its button for an item; only the price on it is
        // now in points.
        Assert.Same(bought, Button("ChiefOfStaff"));
        Assert.Equal("$700,000", Button("DiamondSponsor").priceText.Value);
        Assert.Empty(m_game.Errors);
    }

    /// <summary>Buttons change only with the next frame, and there may be two fingers.</summary>
    [Fact]
    public void What_is_tapped_twice_at_once_is_given_and_paid_once()
    {
        var dialog = DialogManager.instance.StackDialog<GalleryShopDialog>()!;
        dialog.Populate();
        m_game.Give("Premium", 200);
        m_game.Wait(1);
        GalleryShopGridItem Cell(string item) => dialog.goods.CellOf<GalleryShopGridItem>(ItemManager.instance.GetItemConfig(item)!)!;
        Cell("ChiefOfStaff").OnBuyClick();
        Cell("ChiefOfStaff").OnBuyClick();
        Cell("DiamondSponsor").OnBuyClick();
        // The second call for ChiefOfStaff adds no second item, and the call for DiamondSponsor is
        // refused too, though no frame has passed in which a button could have been locked.
        Assert.Equal((1, 0, 56), (m_game.Amount("ChiefOfStaff"), m_game.Amount("DiamondSponsor"), m_game.Amount("Premium")));
    }
}
