using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>What reaches the player from outside: gifts, the newspaper, posters, and a question.</summary>
public sealed class PostTests : IDisposable
{
    const string GIFTS = """
        { "items": {
          "1803902400": { "type": "AdminResource", "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "100" } }] },
          "1803902500": { "type": "AdminResourceUserEvent", "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "7" } }] },
          "abc": { "type": "AdminItem", "rewards": [
            { "type": 2, "parameters": { "name": "Desk", "count": 1 } },
            { "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "5" } }
          ] },
          "5": null, "": { "type": "AdminItem" }, "6": { "type": "Telegram" }
        } }
        """;

    readonly HeadlessGame m_game = new();

    static InboxManager Inbox => InboxManager.instance;

    static int Gold => BigInteger.ToInt32(ResourceManager.instance.GetResourceAmount(ResourceType.PREMIUM));

    static string Waiting => string.Join(" ", Inbox.GetInboxItems(GameMode.Default)?.Keys.ToArray() ?? []);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_gift_is_claimed_once_however_often_the_game_dies_and_the_record_comes_back()
    {
        m_game.Start().Buy("investment_default_1");
        SessionManager.instance.SetRecord("inbox", GIFTS);
        m_game.Save();
        m_game.Kill().Start();
        Assert.Equal("1803902400 abc", Waiting);
        Open();
        m_game.Tap("InboxGridItem[1]/claimButton");
        m_game.Kill().Start();
        Assert.Equal((100, "abc"), (Gold, Waiting));

        SessionManager.instance.SetRecord("inbox", GIFTS); // An old copy, as from a backend.
        Assert.Equal("abc", Waiting);
        Inbox.ClaimInboxItem("1803902400");
        Assert.Equal(100, Gold);
        Assert.True(Inbox.ClaimInboxItem("5"));
        Assert.Contains("\"type\":2", SessionManager.instance.GetRecord("inbox"));
    }

    [Fact]
    public void What_there_is_no_room_for_waits_until_there_is()
    {
        m_game.Start().Buy("investment_default_1");
        SessionManager.instance.SetRecord("inbox", GIFTS);
        m_game.Give("Desk", 1);
        Open();
        m_game.Tap("InboxGridItem[2]/claimButton");
        Assert.Equal((5, "1803902400 abc"), (Gold, Waiting));
        m_game.Answer("OK");
        ItemManager.instance.SetItemCount("Desk", 0);
        m_game.Tap("InboxGridItem[2]/claimButton");
        Assert.Equal((5, 1, "1803902400"), (Gold, ItemManager.instance.GetItemCount("Desk"), Waiting));
        m_game.Tap("claimButton");
        Assert.Equal((105, "All caught up"), (Gold, m_game.Read("inboxEmpty/All caught up")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{}")]
    [InlineData("""{ "items": 5 }""")]
    public void An_inbox_that_cant_be_read_is_empty_and_left_as_it_is(string record)
    {
        m_game.StartOnly();
        if (record != "")
            SessionManager.instance.SetRecord("inbox", record);
        Assert.False(Inbox.HasUnclaimedInboxItems(GameMode.Default) || Inbox.ClaimInboxItem("5"));
        Assert.Equal(record == "" ? null : record, SessionManager.instance.GetRecord("inbox"));
    }

    [Fact]
    public void News_are_new_until_the_paper_was_opened_and_never_to_a_newcomer()
    {
        m_game.Configs["game_news"] = """{ "forumLink": "file:///etc/passwd", "articles": ["room", "nights"] }""";
        m_game.Start().Buy("investment_default_1");
        Assert.False(GameNewsManager.instance.HasUnseenNews());
        m_game.Configs["game_news"] = """{ "forumLink": "file:///etc/passwd", "articles": ["room", "nights", "button"] }""";
        m_game.Away(5);
        Assert.True(GameNewsManager.instance.HasUnseenNews());
        m_game.ShowPage("more");
        m_game.Tap("News");
        m_game.Wait(0.5);
        Assert.Equal("Both sides get the same button", m_game.Read("latestItem/articleTitle"));
        Assert.Equal("Lobbies now work nights", m_game.Read("GameNewsGridItem[1]/articleTitle"));
        Assert.False(GameNewsManager.instance.HasUnseenNews());
        m_game.Tap("LETTERS TO US");
        Assert.Equal("", Desktop.LastPage);
    }

    [Fact]
    public void The_question_for_an_opinion_comes_twice_at_most_and_not_after_an_answer()
    {
        m_game.Configs["ratings"] = """{ "positiveUrlAndroid": "https://example.org/%%bundleId%%" }""";
        m_game.Start().Buy("investment_default_1");
        Assert.Equal([true, false], Ask(2));
        m_game.Away(6 * 86400 + 80000);
        m_game.CloseDialogs();
        Assert.Equal([false], Ask(1));
        m_game.Away(6400);
        m_game.CloseDialogs();
        Assert.Equal([true, false], Ask(2));

        Preferences.DeleteAll();
        RatingsManager.instance.RequestRatingFlow("StartNextElection");
        m_game.Wait(0.5);
        m_game.Tap("acceptButton");
        Assert.Equal("https://example.org/com.bandwagon.game", Desktop.LastPage);
        m_game.Away(8 * 86400);
        m_game.CloseDialogs();
        Assert.Equal([false], Ask(1));
    }

    [Fact]
    public void One_poster_greets_who_comes_back_the_most_important_first()
    {
        m_game.Configs["importantannouncement"] = """
            { "announcements": [
              { "name": "later", "type": "ImportantAnnouncementNewGearSet", "priority": 2, "prereqs": [{ "type": "flag", "string": "packed", "bool": true }] },
              { "name": "new_gear", "type": "ImportantAnnouncementNewGearSet", "priority": 1, "prereqs": [
                { "type": "flag", "string": "packed", "bool": true },
                { "type": "announcementExecutionAmount", "string": "new_gear", "int": 1, "comparisonType": "lt" }] },
              { "name": "nobody", "type": "Nobody", "priority": 0, "prereqs": [{ "type": "flag", "string": "curious", "bool": true }] }
            ] }
            """;
        m_game.Start().Buy("investment_default_1");
        UserManager.instance.SetFlag("packed", true, GameMode.Default);
        m_game.Away(60).Wait(1);
        Assert.Empty(m_game.Dialogs); // That was hardly an absence.
        Return();
        m_game.CloseDialogs(); // A gift.
        Return();
        Assert.Equal("ImportantAnnouncementDialog", LookAround());
        Assert.Equal("NEW IN THE WINDOW", m_game.Read("ImportantAnnouncementDialog/titleText"));
        m_game.CloseDialogs();
        UserManager.instance.SetFlag("curious", true, GameMode.Default);

        // There is no such panel: the poster goes, and whatever was open stays.
        DialogHelper.DisplayAlert("SaveFailed", null, null);
        ImportantAnnouncementManager.instance.Execute();
        m_game.Wait(0.2);
        Assert.Equal(["AlertDialog"], m_game.Dialogs);
        Assert.Equal((1, 1), (Shown("new_gear"), Shown("nobody")));
    }

    [Fact]
    public void The_poster_of_an_event_greets_who_may_enter_it_until_he_runs_there()
    {
        const string EVERYBODY = """{ "type": "flag", "string": "ftue_skip_all", "bool": false }""";
        m_game.Configs["importantannouncement"] = AssetFiles.ReadText("data/config/importantannouncement.json")!.Replace(EVERYBODY, "", StringComparison.Ordinal);
        m_game.Start().Buy("investment_default_1");
        m_game.SetLevel(12);
        Return();
        m_game.CloseDialogs(); // A gift.
        Return();
        Assert.Equal("ImportantAnnouncementDialog", LookAround());
        m_game.Answer("ImportantAnnouncementNewActiveEvent/button");
        m_game.Wait(1);
        Assert.Equal(["UserEventPromoDialog"], m_game.Dialogs);
        Assert.NotEqual("", m_game.WhyNotTap("showLastEventButton")); // There was no last time.
        UserEventManager.instance.GetEligibleEventUserModel()!.selectedCandidate!.alignment = "liberal";
        ImportantAnnouncementManager.instance.TryGetAnnouncementWithPriority(ImportantAnnouncementManager.instance.GetAnnouncementConfig()!.announcements, out var next);
        Assert.NotEqual("new_event", next?.name);
    }

    [Fact]
    public void After_the_welcome_comes_a_gift_or_else_a_poster_once_the_player_has_settled_in()
    {
        m_game.Configs["importantannouncement"] = """
            { "announcements": [{ "name": "new_gear", "type": "ImportantAnnouncementNewGearSet", "prereqs": [
              { "type": "alignmentInvestmentAmount", "string": "all", "int": 25 },
              { "type": "announcementExecutionAmount", "string": "new_gear", "int": 1, "comparisonType": "lt" }] }] }
            """;
        m_game.Start().Give("Points", 2000);
        m_game.Buy("investment_default_1", 30);
        Return();
        Assert.Contains("25 gold", m_game.Dialog<FancyAlertDialog>().alertMessage.Value, StringComparison.Ordinal);
        m_game.CloseDialogs();
        Assert.Equal("", LookAround());

        Return();
        Assert.Equal("ImportantAnnouncementDialog", LookAround());
        m_game.CloseDialogs();
        Assert.Equal("", LookAround());
    }

    void Return()
    {
        m_game.Away(1000).Wait(1);
        Assert.Equal(["FancyAlertDialog"], m_game.Dialogs);
        m_game.Answer("COLLECT");
        m_game.Wait(2);
    }

    /// <summary>What came up while the player turned some pages.</summary>
    string LookAround()
    {
        m_game.Wait(10);
        Assert.Empty(m_game.Dialogs);
        m_game.Wait(10);
        m_game.ShowPage(m_game.Page == "UpgradesDialog" ? "lobbies" : "upgrades");
        m_game.Wait(2);
        return string.Join(' ', m_game.Dialogs);
    }

    static int Shown(string name) => UserManager.instance.GetDefaultGameModeUser()!.ImportantAnnouncements![name].executionAmount;

    /// <summary>Asks so often, closes the question, and tells whether it came.</summary>
    bool[] Ask(int times) => [.. Enumerable.Range(0, times).Select(_ =>
    {
        RatingsManager.instance.RequestRatingFlow("StartNextElection");
        m_game.Wait(0.5);
        var came = m_game.Dialogs.Contains("FancyConfirmRatingsDialog");
        m_game.CloseDialogs();
        return came;
    })];

    void Open()
    {
        m_game.CloseDialogs();
        m_game.ShowPage("more");
        m_game.Tap("Inbox");
        m_game.Wait(0.5);
    }
}
