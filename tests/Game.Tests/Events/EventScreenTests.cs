using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The ways between a picnic and the campaign, as a player takes them.</summary>
public sealed class EventScreenTests : IDisposable
{
    readonly BareEvent m_event = new();

    HeadlessGame game => m_event.game;

    public void Dispose() => m_event.Dispose();

    [Fact]
    public void The_poster_leads_into_the_event_and_its_card_home()
    {
        OpenFromCandidate();
        Assert.Equal(["UserEventPromoDialog"], game.Dialogs);
        game.Tap("goToEventButton");
        game.WaitUntil(() => m_event.IsPlayed && !GameManager.instance.restarting);
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        OpenFromCandidate();
        Assert.Equal(["UserEventInfoDialog"], game.Dialogs);
        game.Tap("backButton");
        game.WaitUntil(() => !m_event.IsPlayed && !GameManager.instance.restarting);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_poster_that_is_left_open_says_when_the_event_is_over()
    {
        game.Now = new DateTime(2027, 3, 7, 23, 59, 0, DateTimeKind.Utc);
        OpenFromCandidate();
        game.Now = new DateTime(2027, 3, 8, 0, 0, 0, DateTimeKind.Utc);
        game.RunFrame();
        var poster = game.Dialog<UserEventPromoDialog>();
        Assert.Equal((true, false), (poster.goToEventButton.Object.ActiveSelf, poster.closeDialogButton.Object.ActiveSelf));
        game.Wait(1.1);
        Assert.Equal((false, true), (poster.goToEventButton.Object.ActiveSelf, poster.closeDialogButton.Object.ActiveSelf));
        Assert.Contains("event_expired_picnic", poster.promoDescription.Value);
        game.Tap("closeDialogButton");
        game.Wait(1);
        Assert.Empty(game.Dialogs);
    }

    [Fact]
    public void Who_is_too_early_for_events_is_told_when_they_begin()
    {
        UserManager.instance.config!.advancedFeaturesUnlockLevel = 11;
        OpenFromCandidate();
        Assert.Equal(["FancyAlertDialog"], game.Dialogs);
    }

    [Fact]
    public void The_poster_of_the_next_event_remembers_how_the_last_one_went()
    {
        m_event.Enter(BareEvent.Picnic);
        game.SetLevel(4);
        CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Raise(4);
        game.Wait(2);
        m_event.Leave();
        game.Now += TimeSpan.FromDays(8);
        game.Away(1);
        OpenFromCandidate();
        game.Tap("showLastEventButton");
        game.Wait(3);
        var poster = game.Dialog<UserEventPromoDialog>();
        var card = Assert.Single(poster.eventRewardsGridItemLayout.Cells<UserEventRewardsGridItem>());
        Assert.Equal((false, true, UserEventRewardsGridItem.DisplayState.Valid), (poster.goToEventButton.Object.ActiveSelf, poster.placePanel.ActiveSelf, card.state));
    }

    [Fact]
    public void Offers_show_what_can_be_bought_and_what_comes_after_it()
    {
        game.Configs["userEventSales"] = """
            {
              "prereqs": [{ "type": "gameMode", "string": "UserEvent" }], "refreshTime": 5,
              "dynamicSales": [
                { "name": "basket", "type": "dynamic", "userEventTemplateName": "picnic", "startAt": 0, "endAt": 172800,
                  "saleItems": [{ "name": "pie", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "5",
                    "rewards": [{ "type": "Item", "parameters": { "name": "basket", "count": 1 } }] }] },
                { "name": "voucher", "type": "dynamic", "userEventTemplateName": "picnic", "startAt": 86400,
                  "saleItems": [{ "name": "lunch", "purchaseType": "IAP", "iapBundleReference": "lunch" }] }
              ],
              "tierSales": [
                { "name": "ladder", "type": "tier", "userEventTemplateName": "picnic",
                  "saleItems": [
                    { "name": "first", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "1",
                      "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Event", "resourceAmount": "5" } }] },
                    { "name": "second", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "2",
                      "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Event", "resourceAmount": "9" } }] },
                    { "name": "third", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "3",
                      "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Event", "resourceAmount": "9" } }] }
                  ] }
              ]
            }
            """;
        game.Away(1);
        m_event.Enter(BareEvent.Picnic);
        game.Set("Premium", 100);
        DialogHelper.Open<UserEventSalesDialog>(dialog => dialog.Populate());
        game.Wait(1);
        Assert.Equal("basket: 5; ladder: 1, -, -", Offers());
        Buy("basket", "pie");
        Buy("ladder", "first");
        Assert.Equal("basket: owned; ladder: owned, 2, -", Offers());
        game.Now += TimeSpan.FromDays(1);
        game.Wait(6);
        Assert.Equal("basket: owned; voucher: $4.99; ladder: owned, 2, -", Offers());
    }

    void OpenFromCandidate()
    {
        game.CloseDialogs();
        game.ShowPage(nameof(CandidateDialog));
        game.Wait(2);
        game.CloseDialogs();
        game.Tap(nameof(UserEventInfoButton));
        game.Wait(1);
    }

    void Buy(string sale, string item)
    {
        UserEventSalesManager.instance.TryGetDailySales(out var sales);
        sales.Find(offer => offer.name == sale)!.PurchaseSaleItem(item);
        game.Wait(0.5);
        game.Dialog<ConfirmDialog>().OnAcceptButtonClick();
        game.Wait(6);
    }

    string Offers()
    {
        var dialog = game.Dialog<UserEventSalesDialog>();
        return string.Join("; ", dialog.salesContainer.Children.Where(cell => cell.ActiveSelf).Select(cell => cell.GetComponent<UserEventSaleGridItem>()!).Select(cell =>
            $"{cell.GetSaleConfig()!.name}: " + (cell is UserEventTierSaleGridItem ladder
                ? string.Join(", ", ladder.saleItemsContainer.Cells<UserEventTierSaleItemGridItem>().Select(step => Read(step.buttonBuy)))
                : Read(((UserEventDynamicSaleGridItem)cell).buttonSale))));
    }

    static string Read(PriceButton button) => !button.Object.ActiveSelf ? "-" : button.price == Price.owned ? "owned" : button.price?.text ?? "?";
}
