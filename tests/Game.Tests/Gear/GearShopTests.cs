/*
 * Plays the clothes shop through its dialogs in a headless game and then checks the purse, the
 * wardrobe and the goods on show. SmallWardrobe starts the game with its tiny gear configs plus
 * the shop config held here. A test usually grants pieces with Own, calls Open, which fills the
 * purse and brings up the popup, picks a purse in the filter and uses Press, which clicks a cell,
 * confirms and clears away the dialogs on top. Cell, Offer and Goods read the cells of the open
 * list, so a shop dialog has to be open before they are used.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The boutique, in the shop's tab and in its dialogs.</summary>
public sealed class GearShopTests : IDisposable
{
    /// <summary>
    /// The box moths holds only a piece that no config defines, so moths and cheat can give
    /// nothing. Swap costs three spare common pieces. Gift waits for a flag, monday for its
    /// weekday, and ball is sold only on the day after the game's first Monday.
    /// </summary>
    const string Shop = """
        {
          "targetOfferResetTime": "2000-01-01T23:59:59Z",
          "targetExchangeValues": [{ "type": "common", "amount": 30 }, { "type": "rare", "amount": 90 }],
          "exchanges": [{ "type": "common", "amount": 3 }],
          "defaultResourceFilter": "Contract",
          "items": [
            { "name": "gift", "isTutorialItem": true, "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "0",
              "prereqs": [{ "type": "flag", "string": "new here", "bool": true }, { "type": "counter", "string": "gift_purchased", "int": 1, "bool": false }],
              "rewards": [{ "type": "GearBox", "parameters": { "boxName": "trunk", "int": 1 } }] },
            { "name": "trunk", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "10", "subGroupPointer": "CostumeBoxesBundle",
              "rewards": [{ "type": "GearBox", "parameters": { "boxName": "trunk", "int": 2 } }] },
            { "name": "favour", "purchaseType": "Resource", "resourceType": "Contract", "resourceCost": "7", "subGroupPointer": "CostumeBoxesBundle",
              "rewards": [{ "type": "GearBox", "parameters": { "boxName": "trunk", "int": 1 } }] },
            { "name": "moths", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "10",
              "rewards": [{ "type": "GearBox", "parameters": { "boxName": "moths", "int": 1 } }] },
            { "name": "monday", "type": "WeeklyTimedShopGridItem", "activeOnDayOfTheWeek": "Monday", "duration": 86400, "purchaseType": "Resource", "resourceType": "Premium",
              "resourceCost": "1", "prereqs": [{ "type": "counter", "string": "monday_purchased", "int": 1, "bool": false }],
              "rewards": [{ "type": "GearBox", "parameters": { "boxName": "trunk", "int": 1 } }] },
            { "name": "ball", "type": "ShopFixedDateGridItem", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "1",
              "prereqs": [{ "type": "start", "date": "2027-03-02T00:00:00Z" }, { "type": "end", "date": "2027-03-03T00:00:00Z" }],
              "rewards": [{ "type": "GearBox", "parameters": { "boxName": "trunk", "int": 1 } }] },
            { "name": "swap", "type": "NewGearVerticalShopGridItem_Exchange", "purchaseType": "GearExchange", "rarityExchange": "common", "subGroupPointer": "GearExchangeBundle",
              "rewards": [{ "type": "GearBox", "parameters": { "boxName": "trunk", "int": 1 } }] },
            { "name": "cheat", "type": "NewGearVerticalShopGridItem_Exchange", "purchaseType": "GearExchange", "rarityExchange": "common", "subGroupPointer": "GearExchangeBundle",
              "rewards": [{ "type": "GearBox", "parameters": { "boxName": "moths", "int": 1 } }] }
          ]
        }
        """;

    /// <summary>
    /// xUnit builds this class anew for each test case, so every case has a game of its own, which
    /// Dispose ends.
    /// </summary>
    readonly SmallWardrobe m_wardrobe = new(("gearshop", Shop));

    HeadlessGame game => m_wardrobe.game;

    string Purse => $"{game.Amount("Premium")} {game.Amount("Contract")}";

    /// <summary>
    /// Duplicates count too: four toques are four pieces.
    /// </summary>
    static int Pieces => SmallWardrobe.gear.Model!.items!.Values.Sum();

    /// <summary>
    /// Looked up at each use because tests close and reopen the shop; it has to be open by then.
    /// </summary>
    static NewGearGroupPurchaseDialogPopup Popup => World.Current.Find<NewGearGroupPurchaseDialogPopup>()!;

    public void Dispose() => m_wardrobe.Dispose();

    /// <summary>With 50 gold, 50 favours and four pieces, three of them spare: what is pressed in which purse, and what the player has then.</summary>
    [Theory]
    [InlineData("trunk", "Premium", "40 50", 6)]
    [InlineData("favour", "Contract", "50 43", 5)]
    [InlineData("swap", "Contract", "50 50", 2)]
    [InlineData("moths", "Premium", "50 50", 4)] // There is nothing in them, so nothing is taken for them.
    [InlineData("cheat", "Premium", "50 50", 4)]
    public void What_is_bought_is_paid_and_given_once_or_not_at_all(string item, string coin, string purse, int pieces)
    {
        SmallWardrobe.Own("toque", "toque", "toque", "toque");
        Open();
        // The event has to come exactly once for a sale and not at all for a refusal.
        var told = 0;
        NewGearGroupPurchaseDialogPopup.Events.OnPurchaseCallbackComplete.Add(() => told++);
        Popup.filter.Chosen = coin;
        // Read before the press: a row means a sale if its piece count differs from the four owned
        // now. Trunk gives 4 + 2 = 6 and swap 4 - 3 + 1 = 2, while moths and cheat stay at 4.
        var isSold = Pieces != pieces;
        Press(item);
        Assert.Equal((purse, pieces, isSold ? 1 : 0), (Purse, Pieces, told));
        // A box that can give nothing must not be offered, even though the purse would cover it.
        Assert.Equal(isSold, Cell(item).buttonBuy.price.isOffered || item == "swap"); // Then there are too few left.
        // A killed game must come back with the purchase in its save.
        game.Kill().Start();
        if (isSold)
            Assert.Equal((purse, pieces), (Purse, Pieces));
        Assert.Empty(game.Errors);
    }

    /// <summary>A purse at a time, on each weekday; exchanges are there for both.</summary>
    [Theory]
    [InlineData("Premium", 0, "cheat moths swap trunk")]
    [InlineData("Contract", 0, "cheat favour swap")]
    [InlineData("Premium", 1, "ball cheat moths swap trunk")]
    [InlineData("Premium", 7, "cheat monday moths swap trunk")]
    public void Everything_has_its_coin_and_its_day(string coin, int day, string goods)
    {
        Open();
        // Monday costs Premium, while the config names Contract as the default filter, so the
        // purse is chosen first.
        Popup.filter.Chosen = ResourceType.PREMIUM;
        Press("monday"); // Sold out until the next one.
        game.Wait(1);
        Assert.False(Cell("monday").Object.IsActive);
        // Whole days keep the clock near noon: 1 leads to Tuesday, when ball is sold, and 7 to the
        // next Monday, when monday can be bought again.
        game.RunFrame((day * 86400) + 1);
        Popup.filter.Chosen = coin;
        game.Wait(1.1);
        // The day's offer is cut out, since only the shop's own goods matter here. Gift is in no
        // row because its flag is not set.
        Assert.Equal(goods, Goods().Replace("TargetBox ", ""));
    }

    /// <summary>The clock of the day's offer is true, and the next one comes without anybody opening the shop anew.</summary>
    [Fact]
    public void A_missing_piece_is_on_offer_until_midnight()
    {
        SmallWardrobe.Own("toque", "ladle");
        Open();
        // Apron is all that the cook set lacks, whereas tramp and king each lack two pieces, so
        // apron is offered. From noon to 23:59:59 there are 11 hours and 59 full minutes.
        var offer = Offer("Premium");
        Assert.Equal(("apron", "11h 59m", "30"), (offer.config.targetPiece, offer.panelTimer.timeText.Words, offer.buttonBuy.priceText.Words));
        Press(offer.config.name);
        Assert.Equal(("20 50", 3), (Purse, Pieces));
        Popup.filter.Chosen = ResourceType.CONTRACT;
        // The cell was fetched before the purchase, so it must have updated itself, and its twin
        // in the other purse with it.
        Assert.Equal((Price.owned, Price.owned), (offer.buttonBuy.price, Offer("Contract").buttonBuy.price)); // Nobody needs two of them.
        Popup.filter.Chosen = ResourceType.PREMIUM;

        // With crown owned, king lacks only robe, which becomes the next offer. Twelve hours carry
        // the open shop past midnight. The price is shown although 90 is more than the 20 left in
        // the purse.
        SmallWardrobe.Own("crown");
        game.RunFrame(12 * 3600);
        game.Wait(1.1);
        Assert.Equal(("robe", "90"), (Offer("Premium").config.targetPiece, Offer("Premium").buttonBuy.priceText.Words));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The tutorial's events are raised by hand, so the shop's answer to them is checked without
    /// playing the tutorial: OnWaitPurchase locks the tabs and the close button, OnEndTutorial
    /// frees them.
    /// </summary>
    [Fact]
    public void Whoever_is_shown_around_stays_until_something_is_bought()
    {
        TutorialManager.instance.SetSkipAllFlag(false);
        game.SetFlag("new here", true);
        Open();
        // As long as the free gift is to be had, trunk is not offered, though 50 gold would pay
        // for it.
        Assert.Equal((true, false), (Cell("gift").buttonBuy.price.isOffered, Cell("trunk").buttonBuy.price.isOffered));
        GearShopTutorial.Events.OnWaitPurchase.Raise();
        // Called directly and not through the button, so the popup itself has to refuse to close.
        Popup.OnCloseButtonClick();
        game.Wait(0.5);
        Assert.Equal(nameof(NewGearGroupPurchaseDialogPopup), game.Dialogs.FirstOrDefault());
        Assert.All(Popup.filter.Object.GetComponentsInChildren<Tab>(), tab => Assert.False(tab.IsInteractable));
        Assert.False(Popup.closeButton!.Object.IsActive);
        // The gift costs 0, yet it counts as the purchase waited for.
        Press("gift");
        Assert.True(Cell("trunk").buttonBuy.price.isOffered);
        GearShopTutorial.Events.OnEndTutorial.Raise();
        Assert.All(Popup.filter.Object.GetComponentsInChildren<Tab>(), tab => Assert.True(tab.IsInteractable));
        Assert.True(Popup.closeButton!.Object.IsActive);
        Popup.OnCloseButtonClick();
        game.Wait(0.5);
        Assert.Empty(game.Dialogs);

        // Next time there is nothing for nothing, and nobody is held.
        Open();
        // The gift's counter bars a second one, so the same event no longer locks the popup.
        GearShopTutorial.Events.OnWaitPurchase.Raise();
        Popup.OnCloseButtonClick();
        game.Wait(0.5);
        Assert.Empty(game.Dialogs);
    }

    /// <summary>
    /// An item of type GearGroup opens another dialog over the same config. Here exchanges show
    /// only under GEAR_EXCHANGE, unlike in the popup, where they stand beside the goods of both
    /// purses.
    /// </summary>
    [Fact]
    public void The_plain_list_shows_one_way_of_paying_at_a_time()
    {
        SmallWardrobe.Own("bowler", "bowler", "crown");
        ShopManager.instance.PurchaseShopItem(new() { name = "door", purchaseType = ShopItemPurchaseType.GearGroup }, "test", null);
        game.Wait(1);
        var list = World.Current.Find<GearGroupPurchaseDialog>()!;
        // The first entry is taken before Filter is called, so it shows the default, Contract.
        var seen = new List<string> { Goods() };
        foreach (var way in new[] { "Premium", NewGearGroupPurchaseDialog.GEAR_EXCHANGE })
        {
            list.Filter(way);
            game.Wait(0.1);
            seen.Add(Goods());
        }
        Assert.Equal(["TargetBox favour", "TargetBox monday moths trunk", "cheat swap"], seen);
        // Two bowlers leave one spare common piece; the single crown is no spare, so the rare
        // amount is x0.
        Assert.Equal((true, "x1", "x0"), (list.exchangeAmountPanel.IsActive, list.commonAmount.Value, list.rareAmount.Value));
    }

    /// <summary>The poster on the shop's wall: there is a new piece, and nobody has looked yet.</summary>
    [Fact]
    public void A_dot_calls_for_the_new_offer_until_somebody_looks()
    {
        // King is begun, so there is an offer to look at when the shop opens; once seen, it leaves
        // no dot.
        SmallWardrobe.Own("crown");
        Open();
        game.CloseDialogs();
        // Built from its template, so that its dot can be watched while the shop is closed.
        var poster = Template.Get(nameof(ShopGridItem)).Build<ShopGridItem>(World.Current.Find<UIManager>()!.Object);
        poster.Populate(new() { name = "GearShop", purchaseType = ShopItemPurchaseType.GearGroup }, "test", false);
        Assert.False(HasDot());
        game.RunFrame(12 * 3600);
        game.Wait(1.1);
        poster.Refresh();
        Assert.True(HasDot());
        Open();
        // Refresh is not called before this check: opening the shop has to be enough to take the
        // dot off.
        Assert.False(HasDot());

        bool HasDot() => UIUtil.HasVisibleNotificationDot(poster.dotNotificationPlaceholder);
    }

    /// <summary>
    /// Sets both purses back to 50 at every call, so nothing spent earlier carries over. The shop
    /// comes up by buying an item of type NewGearGroup, and the wait gives the popup time to
    /// appear.
    /// </summary>
    void Open()
    {
        game.CloseDialogs();
        game.Set("Premium", 50);
        game.Set("Contract", 50);
        ShopManager.instance.PurchaseShopItem(new() { name = "door", purchaseType = ShopItemPurchaseType.NewGearGroup }, "test", null);
        game.Wait(1);
    }

    /// <summary>Buys, if that is possible, and closes what is shown of it.</summary>
    void Press(string item)
    {
        Cell(item).buttonBuy.Click();
        game.Wait(0.5);
        // Not every press leads to a question, so the type of the dialog is checked before
        // accepting.
        if (DialogManager.instance.TryGetActiveDialog(out var dialog) && dialog is ConfirmDialog question)
            question.OnAcceptButtonClick();
        game.Wait(0.5);
        // Closes from the top down until the popup leads the list, so the popup must be open when
        // Press is called.
        while (game.Dialogs[0] != nameof(NewGearGroupPurchaseDialogPopup))
            DialogManager.instance.CloseActiveDialog();
        game.Wait(0.5);
    }

    /// <summary>
    /// Hidden cells stay in the collection, so sold-out goods can still be asked for by name.
    /// </summary>
    static NewGearGroupGridItem Cell(string item) => (NewGearGroupGridItem)World.Current.Find<NewGearGroupPurchaseDialog>()!.cells[item];

    /// <summary>
    /// Offers are told from other goods by their targetPiece. Each purse has its own cell, and
    /// Single throws unless exactly one matches the coin.
    /// </summary>
    static NewGearGroupGridItem Offer(string coin) =>
        (NewGearGroupGridItem)Popup.shop.cells.Values.Single(cell => cell.config.targetPiece != "" && cell.config.resourceType == coin);

    /// <summary>
    /// Names are cut at the first underscore, which leaves TargetBox of an offer's name; ordinal
    /// order puts that capital ahead of the lower-case goods.
    /// </summary>
    static string Goods() => string.Join(' ', World.Current.Find<NewGearGroupPurchaseDialog>()!.cells.Values
        .Where(cell => cell.Object.ActiveSelf).Select(cell => cell.config.name.Split('_')[0]).Order(StringComparer.Ordinal));
}
