using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Offers during a picnic: a basket for 5 tickets in its first two days, a ladder of two steps for gold, and a voucher for money from the second day on.</summary>
public sealed class EventSaleTests : IDisposable
{
    const int Day = 86400;

    readonly BareEvent m_event = new();

    public EventSaleTests()
    {
        game.Configs["userEventSales"] = """
            {
              "prereqs": [{ "type": "gameMode", "string": "UserEvent" }], "popupTimer": 86400, "refreshTime": 5,
              "dynamicSales": [
                {
                  "name": "basket", "type": "dynamic", "userEventTemplateName": "picnic", "startAt": 0, "endAt": 172800, "priority": 2,
                  "saleItems": [
                    { "name": "cake", "purchaseType": "Resource", "resourceType": "Event", "resourceCost": "5",
                      "prereqs": [{ "type": "flag", "string": "likesCake", "bool": true }] },
                    { "name": "pie", "purchaseType": "Resource", "resourceType": "Event", "resourceCost": "5",
                      "rewards": [{ "type": "Item", "parameters": { "name": "basket", "count": 1 } }] }
                  ]
                },
                {
                  "name": "voucher", "type": "dynamic", "userEventTemplateName": "picnic", "startAt": 86400, "priority": 1,
                  "saleItems": [{ "name": "lunch", "purchaseType": "IAP", "iapBundleReference": "lunch" }]
                }
              ],
              "tierSales": [
                {
                  "name": "ladder", "type": "tier", "userEventTemplateName": "picnic", "priority": 3,
                  "saleItems": [
                    { "name": "first", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "1",
                      "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Event", "resourceAmount": "5" } }] },
                    { "name": "second", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "2",
                      "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Event", "resourceAmount": "9" } }] }
                  ]
                },
                { "name": "old", "type": "tier", "userEventTemplateName": "picnic", "saleItems": [] }
              ],
              "expiredSales": ["old"]
            }
            """;
        game.Configs["usereventsalesbutton"] = """{ "levelToShow": 1, "levelToUnlock": 3, "gameMode": "Default" }""";
        game.Away(1);
        m_event.Enter(BareEvent.Picnic);
        game.Give("Event", 100);
        game.Give("Premium", 100);
    }

    static UserEventSalesManager manager => UserEventSalesManager.instance;

    HeadlessGame game => m_event.game;

    public void Dispose() => m_event.Dispose();

    [Fact]
    public void Each_offer_has_its_time_and_what_was_bought_out_stays_so()
    {
        Assert.Equal("voucher Cooldown, basket Active, ladder Active", Offers());
        Assert.True(manager.TryGetTimeUntilNextOfferAvailable(out var seconds));
        Assert.InRange(seconds, Day / 2 - 100, Day / 2);
        Buy("basket", "pie");
        Assert.Equal("voucher Cooldown, basket Complete, ladder Active", Offers());
        Assert.Equal((95, 1), (game.Amount("Event"), game.Amount("basket")));
        game.Now += TimeSpan.FromDays(2);
        Assert.Equal("voucher Active, basket Complete, ladder Active", Offers());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_offer_that_nobody_took_ends()
    {
        Offers();
        game.Now += TimeSpan.FromDays(2);
        Assert.Equal("voucher Active, basket Expired, ladder Active", Offers());
        game.SetFlag("likesCake");
        Assert.True(((UserEventDynamicSaleConfig)Find("basket")).TryGetActiveItem(out var item) && item.name == "cake");
    }

    /// <summary>Each run has purchases of its own, and each step is sold once.</summary>
    [Fact]
    public void A_ladder_is_climbed_step_by_step_and_anew_in_the_next_run()
    {
        Buy("ladder", "first");
        Assert.Contains("ladder Active", Offers());
        Buy("ladder", "second");
        game.Kill().Start();
        m_event.Enter(BareEvent.Picnic);
        Assert.Contains("ladder Complete", Offers());
        m_event.Leave();
        game.Now += TimeSpan.FromDays(10);
        game.RunFrame();
        m_event.Enter(BareEvent.NextPicnic);
        Assert.Contains("ladder Active", Offers());
    }

    /// <summary>Whatever becomes of a purchase, the offer hears of it; also of one that the store refuses at once.</summary>
    [Theory]
    [InlineData("buy", "Complete", 1000)]
    [InlineData("cancel", "Active", 100)]
    [InlineData("busy", "Active", 100)]
    public void A_purchase_for_money_ends_one_way_or_the_other(string answer, string state, int tickets)
    {
        game.Now += TimeSpan.FromDays(1);
        Offers();
        using (answer == "busy" ? Transaction.TryBegin("Something else") : null)
            Find("voucher").PurchaseSaleItem("lunch");
        game.Wait(0.5);
        if (answer == "buy")
            StoreSheet.instance.OnBuyClick();
        else if (answer == "cancel")
            StoreSheet.instance.OnCancelClick();
        game.Wait(1);
        Assert.Contains("voucher " + state, Offers());
        Assert.Equal(tickets, game.Amount("Event"));
    }

    [Fact]
    public void Who_was_killed_while_paying_has_taken_the_offer_all_the_same()
    {
        game.Now += TimeSpan.FromDays(1);
        Offers();
        var mark = TimeManager.instance.GetGlobalCreatedAtTime();
        game.Save();
        game.Kill();
        File.WriteAllText(Path.Combine(game.Folder, "store"), $"t1 {IAPManager.GetFullBundleName("lunch")} 0 {mark} {BareEvent.Picnic}\n");
        game.Start();
        m_event.Enter(BareEvent.Picnic);
        game.Wait(3);
        Assert.Contains("voucher Complete", Offers());
        Assert.Equal(1000, game.Amount("Event"));
    }

    [Fact]
    public void A_sale_that_has_grown_sells_its_new_things_once_too()
    {
        game.Save();
        game.Configs["userEventSales"] = game.Configs["userEventSales"]!.Replace("{ \"name\": \"first\"",
            """
            { "name": "third", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "1",
              "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Event", "resourceAmount": "5" } }] },
            { "name": "first"
            """);
        game.Away(1);
        m_event.Enter(BareEvent.Picnic);
        foreach (var step in new[] { "first", "second", "third" })
        {
            Assert.Contains("ladder Active", Offers());
            Buy("ladder", step);
        }
        Assert.Contains("ladder Complete", Offers());
    }

    [Fact]
    public void A_new_offer_shows_a_dot_and_comes_by_itself_once_a_day()
    {
        Offers();
        Assert.True(manager.ShouldShowNotificationDot());
        Assert.Equal((false, false, true), (manager.IsButtonHide(), manager.IsButtonLocked(), manager.IsButtonActive()));
        Assert.True(manager.TryShowDialogAutomatically());
        Assert.False(manager.ShouldShowNotificationDot());
        Assert.False(manager.TryShowDialogAutomatically());
        Offers();
        Assert.False(manager.ShouldShowNotificationDot());
        m_event.Leave();
        Assert.Equal((false, true, false), (manager.active, manager.IsButtonHide(), manager.TryShowDialogAutomatically()));
    }

    static UserEventSaleConfig Find(string name)
    {
        Assert.True(manager.TryGetDailySales(out var sales));
        return sales.Find(sale => sale.name == name)!;
    }

    /// <summary>After the next look at them.</summary>
    string Offers()
    {
        game.Wait(6);
        Assert.True(manager.TryGetDailySales(out var sales));
        return string.Join(", ", sales.Select(sale => $"{sale.name} {sale.currentState?.GetType().Name.Replace("UserEventSale", "")}"));
    }

    void Buy(string sale, string item)
    {
        game.CloseDialogs();
        Find(sale).PurchaseSaleItem(item);
        game.Wait(0.5);
        Assert.True(DialogManager.instance.TryGetActiveDialog(out var dialog));
        ((ConfirmDialog)dialog).OnAcceptButtonClick();
        game.Wait(0.5);
    }
}
